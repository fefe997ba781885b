import { environment } from '../../../environments/environment';
import { documentAddress } from './privacy-page';

it.each([
  ['https://gateway.cn', '/doc/1', 'https://gateway.cn/doc/1?updateDate=2026-06-01%26x'],
  ['https://gateway.cn', '.evil.cn/doc', undefined],
  ['https://gateway.cn', '@evil.cn/doc', undefined],
  ['', '//evil.cn/doc', undefined],
  ['', '/\\evil.cn/doc', undefined],
  ['', 'javascript:alert(1)', undefined],
])('behind "%s" the protocol "%s" is at %s', (server_url, url, address) => {
  Object.assign(environment, { server_url });
  expect(documentAddress(url, '2026-06-01&x')).toBe(address);
});
