import type {
  MediaCase,
  OrvbMedia,
} from '../../src/app/ops/case-registers/orvb-media/orvb-media.ts';
import { hasArrived } from '../../src/app/ops/frame/case-record.ts';
import { klGet, klPost } from '../kl-router.ts';
import { refuse, type Session } from '../router.ts';
import { prepareCaseStep } from '../world/kl-case-steps.ts';
import type { Case } from '../world/kl-cases.ts';
import { modelOf } from '../world/kl-machines.ts';
import { media, mediaRow, nextId, type StoredMedia } from '../world/kl-orvb-registers.ts';
import { readCase } from '../world/kl-search.ts';

const root = 'orvb/media';

klPost<{ workCode: string }>(`${root}/list`, ({ session, body }) => {
  const { workCode } = readCase(session, body.workCode);
  return { orvbMediaDtoList: media.filter(({ caseId }) => caseId === workCode).map(mediaRow) };
});

klPost<{ workCode: string }>(`${root}/addMediaReplace`, ({ session, body }): MediaCase => {
  const { workCode, signTime, serial, modelId } = readCase(session, body.workCode);
  return {
    ycaseid: workCode,
    sddatetime: signTime,
    code: serial,
    type1: modelId,
    tname: modelOf(modelId)?.modelName,
  };
});

/** The CASE, when its media may be handed over now. */
function openCase(session: Session, workCode?: string): Case {
  const one = readCase(session, workCode);
  prepareCaseStep(session, one, 'handOverMedia');
  return hasArrived(one) && one.faces.length ? one : refuse('请先做人脸识别签到！');
}

function readMedia(session: Session, replaceId: unknown): StoredMedia {
  const row = media.find((one) => `${one.replaceId}` === `${replaceId}`);
  if (!row) return refuse('介质交接记录不存在！');
  readCase(session, row.caseId);
  return row;
}

/** The entry as it is kept, or the reason why it can't be. */
function enteredIn(body: Partial<OrvbMedia>): Partial<StoredMedia> | string {
  // An empty field comes as null.
  const [medName, medSN, handoverUser] = [body.medName, body.medSN, body.handoverUser].map(
    (text) => text ?? '',
  );
  const isReplaceMedia = Number(body.isReplaceMedia ?? 0);
  if (isReplaceMedia && (!medName || !medSN || !handoverUser)) return '存储介质信息不完整！';
  if (handoverUser.length > 12) return '交接人员认证号不能超过12位！';
  return { isReplaceMedia, medName, medSN, handoverUser };
}

type Entered = OrvbMedia & { ycaseId: string };

klPost<Entered>(`${root}/addMediaReplaceSubmit`, ({ session, body }) => {
  const { workCode, serial, modelId } = openCase(session, body.ycaseId);
  const { deviceCode = '' } = body;
  const entered = enteredIn(body);
  if (typeof entered === 'string') return { message: entered };
  if (!serial.split(',').includes(deviceCode)) return { message: '机器制造号不属于该CASE！' };
  const about = { caseId: workCode, deviceType: modelId, deviceCode };
  media.push({ ...entered, ...about, replaceId: nextId(media), confirmed: false });
  return 1;
});

klGet(`${root}/modMediaReplace/:replaceId`, ({ session, path }) =>
  mediaRow(readMedia(session, path['replaceId'])),
);

const confirmed = '行方已确认，不能修改或删除！';

klPost<Entered>(`${root}/modMediaReplaceSubmit`, ({ session, body }) => {
  const row = readMedia(session, body.replaceId);
  openCase(session, row.caseId);
  const entered = enteredIn(body);
  if (row.confirmed) return { message: confirmed };
  if (typeof entered === 'string') return { message: entered };
  Object.assign(row, entered);
  return 1;
});

klPost<{ replaceId: number }>(`${root}/delOrvbReplaceSubmit`, ({ session, body }) => {
  const row = readMedia(session, body.replaceId);
  openCase(session, row.caseId);
  if (row.confirmed) refuse(confirmed);
  media.splice(media.indexOf(row), 1);
  return 1;
});
