import { get } from '../router.ts';
import { drawQrCode } from '../world/qr-code.ts';

/** Names the account, and nothing else that whoever scans it could use. */
get('/api/uas/account/qrcode', ({ session }) =>
  drawQrCode(`qorra:friend:${session.user.userId}`).toString('base64'),
);
