import { constants, generateKeyPairSync, privateDecrypt } from 'node:crypto';
import { checkPassword, setPassword } from '../passwords.ts';
import { post, publicGet, refuse } from '../router.ts';
import { corpUnder } from '../world/corps.ts';

let keys: { publicKey: string; privateKey: string } | undefined;

/** Made when the first password is to come: that takes a moment. */
function keyPair() {
  return (keys ??= generateKeyPairSync('rsa', {
    modulusLength: 2048,
    publicKeyEncoding: { type: 'spki', format: 'pem' },
    privateKeyEncoding: { type: 'pkcs8', format: 'pem' },
  }));
}

publicGet('/api/uas/register/getPublicKey', () => ({ publicKey: keyPair().publicKey }));

interface PasswordChange {
  corpId: string;
  passwd: string;
  newPasswd: string;
  publicKey: string;
}

post<PasswordChange>('/api/uas/corp-registry/password/change', ({ session, body }) => {
  const corp = corpUnder(session, body.corpId);
  if (body.publicKey !== keyPair().publicKey) refuse('密钥已失效，请重试！');
  const [passwd, newPasswd] = [body.passwd, body.newPasswd].map(decrypt);
  if (newPasswd.length < 6) refuse('密码长度不能少于6位！');
  // The new one is right too: the answer to the first try may have got lost.
  checkPassword(corp, [passwd, newPasswd], '旧密码错误！');
  setPassword(corp, newPasswd);
});

function decrypt(secret: unknown): string {
  const key = { key: keyPair().privateKey, padding: constants.RSA_PKCS1_PADDING };
  try {
    return privateDecrypt(key, Buffer.from(`${secret}`, 'base64')).toString();
  } catch {
    return refuse('密码无法解密！');
  }
}
