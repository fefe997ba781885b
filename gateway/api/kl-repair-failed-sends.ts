import type { Pager } from '../../src/app/core/server/server-reply.ts';
import { toMinute } from '../../src/app/core/texts/utils.ts';
import type { FailedSend } from '../../src/app/ops/repair-lists/failed-send.ts';
import { klPost } from '../kl-router.ts';
import { pageOf } from '../records.ts';
import { refuse, type Session } from '../router.ts';
import { dealWays, failedSends, smallClasses, type StoredSend } from '../world/kl-failed-sends.ts';
import { machines, numbersIn } from '../world/kl-machines.ts';

function visible({ corpId }: Session): StoredSend[] {
  return failedSends.filter((one) => one.corpId === corpId);
}

function read(session: Session, tranId?: string): StoredSend {
  const found = visible(session).find(({ tranID }) => tranID === tranId);
  return found ?? refuse('该记录不存在，或已重新发送！');
}

function dto({ corpId: _corp, modTime: _stamp, ...shown }: StoredSend): FailedSend {
  return shown;
}

klPost<Pager>('repair/listBxSendCreateFail', ({ session, body }) => {
  const { list, total } = pageOf(visible(session), body);
  return { list: list.map(dto), total };
});

klPost<{ tranId: string }>('repair/modBxSendCreateFail', ({ session, body }) => {
  const send = read(session, body.tranId);
  return {
    bxSendCreateFailDto: dto(send),
    mapBxCfgSmall: smallClasses,
    mapDealWay: dealWays,
    modTime: send.modTime,
  };
});

interface Correction {
  tranID: string;
  modTime: string;
  devID: string;
  smallClass: string;
  startWorkDateTime: string;
  endWorkDateTime: string;
}

/** The bank takes what names one of its machines; then nothing remains to be corrected. */
klPost<Correction>('repair/modBxSendCreateFailSubmit', ({ session, body }) => {
  const send = read(session, body.tranID);
  if (body.modTime !== send.modTime) refuse('该记录已有变化，请核对后重新提交！');
  const devID = numbersIn(body.devID);
  const { smallClass = '', startWorkDateTime = '', endWorkDateTime = '' } = body;
  if (!smallClasses[smallClass]) refuse('请选择设备小类！');
  if (!startWorkDateTime || toMinute(endWorkDateTime) < toMinute(startWorkDateTime)) {
    refuse('工单结束时间不能早于工单开始时间');
  }
  if (!machines.some(({ deviceCode }) => deviceCode === devID)) refuse('银行系统：终端号不存在');
  failedSends.splice(failedSends.indexOf(send), 1);
});
