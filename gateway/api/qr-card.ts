import { generate } from 'lean-qr';
import { toPngBuffer } from 'lean-qr/extras/node_export';
import { get } from '../router.ts';

/** Names the account, and nothing else that whoever scans it could use. */
get('/api/uas/account/qrcode', ({ session }) => {
  const code = generate(`qorra:friend:${session.user.userId}`);
  const picture = toPngBuffer(code, { off: [255, 255, 255], scale: 10 });
  return Buffer.from(picture).toString('base64');
});
