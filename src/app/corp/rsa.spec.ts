import { encrypt } from './rsa';

const key = `-----BEGIN PUBLIC KEY-----
MFwwDQYJKoZIhvcNAQEBBQADSwAwSAJBANOBemZXiWPJWyne3yFoAu1Jav45jDvf
/qNrXuc3ZINmpKXvP8tJgRGODu2WX9v1wr7UdiMom3TpN8cA7ZaqXRUCAwEAAQ==
-----END PUBLIC KEY-----
`;
/** The same key in the shorter form that some servers give, as bare Base64. */
const shortKey =
  'MEgCQQDTgXpmV4ljyVsp3t8haALtSWr+OYw73/6ja17nN2SDZqSl7z/LSYERjg7tll/b9cK+1HYjKJt06TfHAO2Wql0VAgMBAAE=';
const modulus = BigInt(
  '0xd3817a66578963c95b29dedf216802ed496afe398c3bdffea36b5ee737648366a4a5ef3fcb4981118e0eed965fdbf5c2bed47623289b74e937c700ed96aa5d15',
);
const secretExponent = BigInt(
  '0x5a479c3d6f04000a04d5bc8235ba35f59f2f02510220d49dd697902cd5a21bcbbf51938b1fbec9dcbbe6d79bf5fb34bda90646fbe317f3633821c2a848d39149',
);

/** What the owner of the secret key reads, with the padding. */
function decrypt(secret = ''): string {
  const number = BigInt(`0x${hexOf([...atob(secret)].map((char) => char.charCodeAt(0)))}`);
  let [block, base] = [1n, number];
  for (let exponent = secretExponent; exponent; exponent >>= 1n) {
    if (exponent & 1n) block = (block * base) % modulus;
    base = (base * base) % modulus;
  }
  return block.toString(16).padStart(128, '0');
}

function hexOf(bytes: Iterable<number>): string {
  return Array.from(bytes, (byte) => byte.toString(16).padStart(2, '0')).join('');
}

it('only the owner of the key reads a password, and never sees the same block twice', () => {
  for (const text of ['', 'qorra123', '密码é~!', 'x'.repeat(53)]) {
    const blocks = [key, shortKey, key].map((one) => decrypt(encrypt(text, one)));
    expect(new Set(blocks).size).toBe(3);
    const message = hexOf(new TextEncoder().encode(text));
    // At least eight bytes of padding, none of them zero.
    const padded = new RegExp(`^0002((?!00)..){8,}?00${message}$`);
    for (const block of blocks) expect(block).toMatch(padded);
  }
});

it('gives nothing for a text that is too long, or a key that is none', () => {
  expect(encrypt('x'.repeat(54), key)).toBeUndefined();
  for (const none of ['', 'no key', btoa('no key at all'), key.slice(0, 90)]) {
    expect(encrypt('qorra123', none)).toBeUndefined();
  }
});
