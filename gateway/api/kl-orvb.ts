import { klGet, klPost } from '../kl-router.ts';
import { readCase } from '../world/kl-search.ts';

klPost<{ workCode: string }>('orvb/media/list', ({ session, body }) => {
  readCase(session, body.workCode);
  return { orvbMediaDtoList: [] };
});

klPost<{ workCode: string }>('orvb/media/checkMediaByClose', ({ session, body }) => {
  readCase(session, body.workCode);
  return { returnCode: 1, message: '' };
});

klGet('orvb/replace/list/:workCode', ({ session, path }) => {
  readCase(session, path['workCode']);
  return { orvbPartReplaceDtoList: [] };
});
