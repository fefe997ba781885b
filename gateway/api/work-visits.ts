import { TrafficType } from '../../src/app/core/orders/work-order.ts';
import { ConfigItem, ConfigItemValue } from '../../src/app/work/config/config-items.ts';
import { get, post, refuse } from '../router.ts';
import { timeOf } from '../world/days.ts';
import { calls, screenshotOf, ways } from '../world/screenshots.ts';
import { configValue } from '../world/service-config.ts';
import { allowStep, readWork } from '../world/work-steps.ts';
import type { Work } from '../world/works.ts';

get('/api/wendro/work-deal/:workId', ({ session, path }) => {
  const { workId, phoneConfirmTime } = readWork(session, path['workId']);
  const call = calls.filter((one) => one.workId === workId).at(-1);
  // Without the time it is an earlier engineer's: the next one has a call of his own to prove.
  return { phoneConfirmTime, phoneRecordFileInfo: (phoneConfirmTime && call?.screenshot) || null };
});

post<{ workId: string; phoneConfirmTime: string; phoneRecordFile: string }>(
  '/api/wendro/work-deal/engineer/phoneConfirm',
  ({ session, body }) => {
    const call = allowStep(session, body.workId, 'phone');
    const phoneConfirmTime = Date.parse(body.phoneConfirmTime ?? '');
    if (!phoneConfirmTime) refuse('电话确认时间不能为空！');
    if (!body.phoneRecordFile) refuse('请上传通话记录截图！');
    const screenshot = screenshotOf(body.phoneRecordFile);
    calls.push({ workId: call.work.workId, screenshot });
    call.take({ phoneConfirmTime }, timeOf(phoneConfirmTime));
  },
);

get('/api/wendro/work-engineer-go/lastGo/:workId', ({ session, path }) => {
  const { workId } = readWork(session, path['workId']);
  const { userId } = session.user;
  // Another engineer comes from elsewhere.
  const last = ways.filter((way) => way.workId === workId && way.userId === userId).at(-1);
  return last && { kilometers: last.kilometers, fileInfo: last.screenshot };
});

interface SettingOut {
  workId: string;
  goTime: string;
  goAddress: string;
  kilometers: number;
  fileId: string | null;
}

post<SettingOut>('/api/wendro/work-engineer-go/engineer/go', ({ session, body }) => {
  const { goAddress, kilometers = 0, fileId } = body;
  const { work, take } = allowStep(session, body.workId, 'setOut');
  const goTime = Date.parse(body.goTime ?? '');
  if (work.goTime) refuse('已提交出发信息！');
  if (!work.phoneConfirmTime && isOn(work, 'WORK_REQUIRE_PHONE_CONFIRM')) refuse('请先电话确认！');
  if (!goTime) refuse('请选择出发时间！');
  if (!goAddress && isOn(work, 'GO_REQUIRE_GO_ADDRESS')) refuse('未定位到出发地址！');
  if (!kilometers && isOn(work, 'GO_REQUIRE_KMS')) refuse('请填写单程公里数！');
  if (!fileId && isOn(work, 'GO_NEED_NAVIGATION_ROUTE')) refuse('请上传导航路线截图！');
  const screenshot = fileId ? screenshotOf(fileId) : null;
  const { userId } = session.user;
  ways.push({ workId: work.workId, userId, kilometers, screenshot });
  const goList = [...(work.goList ?? []), { goTime, kilometers }];
  const totalKilometers = goList.reduce((sum, way) => sum + way.kilometers, 0);
  take({ goTime, goAddress, kilometers, goList, totalKilometers }, goAddress ?? '');
});

interface Arrival {
  workId: string;
  traffic: number;
  trafficNote: string;
  goTime: string;
  signTime: string;
  signAddress: string;
  lon: string;
  lat: string;
}

/** With the engineer's own arrival the service begins; that of a helper is only noted. */
post<Arrival>('/api/wendro/work-sign/engineer/sign', ({ session, body }) => {
  const { traffic = 0, trafficNote, signAddress, lon = '', lat = '' } = body;
  const { work, take } = allowStep(session, body.workId, 'sign');
  const signTime = Date.parse(body.signTime ?? '');
  if (!TrafficType[traffic]) refuse('请选择交通工具！');
  if (!signTime || !Date.parse(body.goTime ?? '')) refuse('请填写出发时间和到达时间！');
  if (!signAddress && isOn(work, 'SIGN_REQUIRE_SIGN_ADDRESS')) refuse('签到地址为必填项');

  const { userId: operator, userName: signerName } = session.user;
  const { workId, workSignList = [], engineer } = work;
  const signId = Number(workId) * 10 + workSignList.length;
  const sign = { signId, operator, signerName, signTime, lon, lat };
  const own = { traffic, trafficNote, signAddress, startTime: signTime };
  const entry = take(
    { workSignList: [...workSignList, sign], ...(operator === engineer && own) },
    signAddress ?? '',
  );
  entry.referId = signId;
});

function isOn({ demanderCorp }: Work, item: keyof typeof ConfigItem): boolean {
  return configValue(demanderCorp, ConfigItem[item]) === ConfigItemValue.ALLOW;
}
