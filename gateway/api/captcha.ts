import { randomInt, randomUUID } from 'node:crypto';
import { records } from '../records.ts';
import { publicGet, refuse } from '../router.ts';

interface Captcha {
  captchaId: string;
  code: string;
  expires: number;
}

const lifetime = 5 * 60_000;
/** No 0, which the app's form rejects, and nothing that looks like something else. */
const letters = '23456789ACDEFHJKLMNPRTUVWXYabdefhkmnprtuwxy';
const colours = ['#1d5fae', '#0e7a4b', '#b23a08', '#55419a'];

export const captchas = records<Captcha>(() => []);

publicGet('/api/auth/validate/imageCaptcha', () => {
  const code = Array.from({ length: 4 }, () => letters[randomInt(letters.length)]).join('');
  const captchaId = randomUUID();
  captchas.push({ captchaId, code, expires: Date.now() + lifetime });
  return { captchaId, captchaBase64: picture(code) };
});

/** One try uses the captcha up. */
export function useCaptcha(captchaId = '', captchaCode = ''): void {
  const index = captchas.findIndex((one) => one.captchaId === captchaId);
  const [captcha] = index < 0 ? [] : captchas.splice(index, 1);
  const right = captcha?.code.toLowerCase() === captchaCode.toLowerCase();
  if (!right || captcha.expires < Date.now()) refuse('图片验证码错误或已过期！');
}

function picture(code: string): string {
  const drawn = [...code].map((letter, index) => {
    const [x, y, turn] = [17 + index * 21, 26 + randomInt(-2, 3), randomInt(-14, 15)];
    return `<text x="${x}" y="${y}" fill="${colours[index]}" transform="rotate(${turn} ${x} 18)">${letter}</text>`;
  });
  const [start, end] = [randomInt(6, 31), randomInt(6, 31)];
  const svg = `<svg xmlns="http://www.w3.org/2000/svg" width="96" height="36" viewBox="0 0 96 36">
<rect width="96" height="36" rx="6" fill="#e9eeeb"/>
<path d="M4 ${start}C30 ${end} 60 ${start} 92 ${end}" stroke="#99bbbb" fill="none"/>
<g font-family="Arial, sans-serif" font-size="23" font-weight="700" text-anchor="middle">${drawn.join('')}</g>
</svg>`;
  return `data:image/svg+xml;base64,${Buffer.from(svg).toString('base64')}`;
}
