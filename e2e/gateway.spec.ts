// The development server as strangers and broken apps meet it, at all of its addresses.
import { constants, publicEncrypt } from 'node:crypto';
import { readFileSync } from 'node:fs';
import { captchas } from '../gateway/api/captcha.ts';
import { smsCodes } from '../gateway/api/sms.ts';
import { failures } from '../gateway/passwords.ts';
import { router } from '../gateway/router.ts';
import { signIn, tokens } from '../gateway/session.ts';
import { chatMessages } from '../gateway/world/chat.ts';
import { casePhotos, hasParts, photosOf } from '../gateway/world/kl-case-photos.ts';
import { mayStepCase } from '../gateway/world/kl-case-steps.ts';
import { cases } from '../gateway/world/kl-cases.ts';
import { partReplaces } from '../gateway/world/kl-part-replaces.ts';
import { messages } from '../gateway/world/messages.ts';
import { demoPassword, users } from '../gateway/world/users.ts';
import { works } from '../gateway/world/works.ts';
import { WorkStatus } from '../src/app/core/orders/work-order.ts';
import { ReplaceType } from '../src/app/ops/case-registers/kl-part/part-replace.ts';
import settings from '../src/environments/settings.json' with { type: 'json' };
import { expect, headersOf, test } from './app.ts';

interface Answer {
  code: number;
  msg: string;
  data: unknown;
}

/** The address of the worker's own gateway. */
let root = '';
test.beforeEach(({ gateway }) => void (root = `${gateway.url}/api`));

/** With a body it is a POST, without one a GET. */
async function ask(headers: Record<string, string>, path: string, body?: object): Promise<Answer> {
  const reply = await fetch(`${root}/${path}`, {
    method: body ? 'POST' : 'GET',
    headers: { 'Content-Type': 'application/json', ...headers },
    body: body && JSON.stringify(body),
  });
  return (await reply.json()) as Answer;
}

/** What the sign-in needs, the page that plays the office, and pictures, whose ids nobody can guess. */
const open =
  /\/(auth|uas\/register|uas\/protocol|app\/version|dev)\/|changeBySms$|showFile$|:fileId$/;

test('strangers learn nothing, and change nothing', async ({ gateway }) => {
  const [work] = works.filter(
    ({ workStatus, serviceCorp, demanderCorp }) =>
      workStatus === WorkStatus.IN_SERVICE && serviceCorp === '3' && demanderCorp === '1',
  );
  const { workCode, contactName, contactPhone, ...theirs } = work;
  const secrets = [workCode, contactName, contactPhone, '13800000001', '13800000003'];
  const ids: Record<string, unknown> = {
    ...theirs,
    corpId: '3',
    corp: '1',
    userId: '1001',
    friendId: '1001',
    branchId: theirs.deviceBranch,
    id: `${work.workId}0`,
    type: 1,
    reasonId: '0',
    note: 'x',
    address: 'x',
    itemIdList: [1],
    togetherEngineerList: [],
  };
  const before = JSON.stringify([works, chatMessages]);
  const found = new Set<string>();
  const calls = router.routes.filter(({ path }) => path.startsWith('/api/') && !path.includes('*'));
  for (const { method, path } of calls) {
    const url = gateway.url + path.replaceAll(/:(\w+)/g, (_, name) => `${ids[name] ?? 1}`);
    const body = method === 'POST' ? JSON.stringify(ids) : undefined;
    if (!open.test(path)) {
      const { status } = await fetch(url, { method, body });
      if (status !== 401) found.add(`${path} answers ${status} to nobody`);
    }
    // Her own corporation is "2"; she may name another one, or none.
    for (const corpId of ['2', '3', '1', '']) {
      const reply = await fetch(url, { method, body, headers: headersOf('徐丽', corpId) });
      const text = await reply.text();
      if (reply.status >= 500) found.add(`${path} breaks`);
      if (secrets.some((one) => text.includes(one))) found.add(`${path} shows records of others`);
    }
  }
  expect([...found]).toEqual([]);
  expect(JSON.stringify([works, chatMessages]) === before).toBe(true);
});

test('what can not be read is refused as such', async ({ gateway }) => {
  const good = headersOf('李伟', '3');
  const form = { ...good, 'Content-Type': 'multipart/form-data' };
  for (const [name, status, headers, body] of [
    ['a query', 200, good, '{}'],
    ['broken JSON', 400, good, '{"workId":'],
    ['no body', 400, good, ''],
    ['JSON without a record', 400, good, 'null'],
    ['a form without its boundary', 400, form, 'x'],
    ['broken Common-Params', 400, { ...good, 'Common-Params': '{corp' }, '{}'],
    ['Common-Params without a record', 400, { ...good, 'Common-Params': 'null' }, '{}'],
    ['40 megabytes', 413, good, `"${'x'.repeat(40_000_000)}"`],
  ] as const) {
    const url = `${gateway.url}/api/wendro/work-request/query`;
    const reply = await fetch(url, { method: 'POST', headers, body });
    expect(reply.status, name).toBe(status);
    expect(await reply.text(), name).not.toMatch(/ at |node_modules/);
  }
});

test('who is given an order hears of it, and starts afresh', async () => {
  const [dispatcher, engineer] = [headersOf('赵磊', '4'), headersOf('李伟', '3')];
  // The maker serves orders, too.
  const [work] = works;
  const { workId, workCode } = work;
  Object.assign(work, { workStatus: WorkStatus.TO_ASSIGN, serviceCorp: '4', serviceBranch: '33' });
  const offer = await ask(dispatcher, 'wendro/work-assign/engineers', { serviceBranch: '33' });
  expect(offer.data).toMatchObject({ list: [{ userName: '李伟' }, { userName: '赵磊' }] });
  const assign = (userId: string) =>
    ask(dispatcher, 'wendro/work-assign/assign', { workId, assignEngineerList: [{ userId }] });
  // A colleague without a branch could not claim it.
  expect((await assign('1011')).msg).toBe('只能选择本企业的工程师！');
  await assign('1001');
  expect(messages.at(-1)).toMatchObject({ userId: '1001', title: `工单${workCode}待您接单` });

  const gone = works.find(
    ({ workStatus, engineer: userId, goTime }) =>
      workStatus === WorkStatus.TO_SIGN && userId === '1001' && goTime,
  );
  const call = `wendro/work-deal/${gone?.workId}`;
  const way = `wendro/work-engineer-go/lastGo/${gone?.workId}`;
  expect(await ask(engineer, call)).toMatchObject({ data: { phoneRecordFileInfo: {} } });
  const back = { workId: gone?.workId, reasonId: '0', note: '备件未到' };
  await ask(engineer, 'wendro/work-transfer/engineer/assign/return', back);
  expect(await ask(engineer, call)).toMatchObject({ data: { phoneRecordFileInfo: null } });
  // Only he himself would go the same way again.
  expect(await ask(engineer, way)).toMatchObject({ data: { kilometers: gone?.kilometers } });
  expect((await ask(headersOf('陈志强', '3'), way)).data).toBeFalsy();
});

test('a new password ends the sessions on other phones, a long rest any session', async () => {
  const [user] = users;
  const [own, other] = [signIn(user), signIn(user)];
  const isSignedIn = async ({ access_token }: typeof own) => {
    const headers = { Authorization: `Bearer ${access_token}` };
    return (await fetch(`${root}/uas/account/info`, { headers })).ok;
  };
  const refresh = async ({ refresh_token }: typeof own) => {
    const { client_secret } = settings;
    const grant = { client_id: 'tqa-mobile', client_secret, refresh_token };
    return (await ask({}, 'auth/oauth/token', grant)).data as typeof own | null;
  };

  const passwords = { oldPassword: demoPassword, newPassword: 'new-1234' };
  await ask(
    { Authorization: `Bearer ${own.access_token}` },
    'uas/account/password/change',
    passwords,
  );
  expect([await isSignedIn(own), await isSignedIn(other)]).toEqual([true, false]);
  expect(await refresh(other)).toBeNull();
  const renewed = (await refresh(own)) ?? own;
  expect(renewed).not.toBe(own);

  const { mobile } = user;
  await ask({}, 'auth/validate/sms-code', { mobile });
  const reset = { mobile, smsCode: smsCodes[0].code, newPassword: 'new-5678' };
  await ask({}, 'uas/account/password/changeBySms', reset);
  expect([await isSignedIn(own), await isSignedIn(renewed)]).toEqual([false, false]);

  const last = signIn(user);
  tokens[0].refreshExpires = Date.now() - 1;
  expect(await refresh(last)).toBeNull();
});

test('after ten wrong passwords the right one has to wait, and a new code for a minute', async () => {
  const [manager] = users.filter(({ userName }) => userName === '陈建国');
  const headers = headersOf('陈建国');
  const { publicKey } = (await ask({}, 'uas/register/getPublicKey')).data as { publicKey: string };
  const key = { key: publicKey, padding: constants.RSA_PKCS1_PADDING };
  const secret = (text: string) => publicEncrypt(key, Buffer.from(text)).toString('base64');
  const tries: Record<string, (password: string) => Promise<Answer>> = {
    account: (oldPassword) =>
      ask(headers, 'uas/account/password/change', { oldPassword, newPassword: 'new-1234' }),
    corporation: (password) =>
      ask(headers, 'uas/corp-registry/password/change', {
        corpId: '3',
        passwd: secret(password),
        newPasswd: secret('new-1234'),
        publicKey,
      }),
  };
  const tooMany = (minutes: number) => `密码错误次数过多，请${minutes}分钟后再试！`;
  for (const [of, tryOut] of Object.entries(tries)) {
    for (let wrong = 0; wrong < 10; wrong++) {
      expect((await tryOut('wrong')).msg, of).toBe('旧密码错误！');
    }
    expect((await tryOut(demoPassword)).msg, of).toBe(tooMany(15));
  }

  const client = { Authorization: `Basic ${btoa(`tqa-mobile:${settings.client_secret}`)}` };
  await ask({}, 'auth/validate/imageCaptcha');
  const { captchaId, code: captchaCode } = captchas[0];
  const grant = { mobile: manager.mobile, password: demoPassword, captchaId, captchaCode };
  expect((await ask(client, 'auth/oauth/mobile/token', grant)).msg).toBe(tooMany(15));
  for (const [passed, answer] of [
    [12, { msg: tooMany(3) }],
    [3, { code: 0 }],
  ] as const) {
    for (const failed of failures) failed.last -= passed * 60_000;
    for (const tryOut of Object.values(tries)) {
      expect(await tryOut(demoPassword)).toMatchObject(answer);
    }
  }

  const code = { corpId: '3', autoJoin: true, account: 'HX2102' };
  for (const [userName, msg] of [
    ['周敏', '验证码已发送至您的企业账号'],
    ['周敏', '获取验证码过于频繁，请稍后再试！'],
    ['徐丽', '获取验证码过于频繁，请稍后再试！'],
  ]) {
    expect((await ask(headersOf(userName), 'uas/corp-user/join/apply', code)).msg).toBe(msg);
  }
});

test('the ids that a call sends must be those of its corporation, record and role', async () => {
  const [one] = cases;
  const newCase = {
    ...one,
    workType: one.workTypeName,
    deviceBranchName: '新网点',
    planGoTime: one.caseBelongCreateTime,
  };
  const part = partReplaces.find(
    ({ workCode, audited }) =>
      !audited &&
      cases.some((found) => found.workCode === workCode && found.engineers.includes('1001')),
  );
  const fitted = {
    ...part,
    partReplaceId: part?.id,
    replaceType: ReplaceType.FITTED,
    replaceSource: 2,
    status: '1',
    upPartId: partReplaces.find(({ workCode }) => workCode !== part?.workCode)?.id,
  };
  const track = { userId: '1002' };
  const order = works.find(
    ({ workStatus, engineer, serviceCorp }) =>
      workStatus === WorkStatus.IN_SERVICE && engineer === '1001' && serviceCorp === '3',
  );
  const help = (engineerId: string) => ({
    workId: order?.workId,
    togetherEngineerList: [{ engineerId }],
  });
  for (const [userName, corpId, path, body, answer] of [
    ['陈建国', '3', 'pos/position/listPosTrack', track, { code: 0 }],
    ['陈建国', '5', 'pos/position/listPosTrack', track, { msg: '只能查看本企业员工的轨迹！' }],
    ['徐丽', '2', 'wms/define-demander-corp/list', {}, { data: [] }],
    ['徐丽', '2', 'wendro/service-config/corp/getConfig', { corpId: '1' }, { code: 1 }],
    ['李伟', '3', 'wms/define-demander-corp/list', {}, { data: [{ demanderCorp: '1' }] }],
    [
      '李伟',
      '4',
      'wendro/kl/atmcase/addCaseSubmit',
      { ...newCase, engineers: '1001,1007' },
      { msg: '工程师不存在！' },
    ],
    [
      '李伟',
      '4',
      'wendro/kl/atmcase/addCaseSubmit',
      { ...newCase, engineers: '1001' },
      { code: 0 },
    ],
    [
      '李伟',
      '4',
      'wendro/kl/atmcase-part/modPartReplaceSubmit',
      fitted,
      { data: { message: '对应的换下备件不属于该CASE！' } },
    ],
    ['李伟', '3', 'wendro/work-deal/update/togetherEngineers', help('1006'), { code: 1 }],
    ['李伟', '3', 'wendro/work-deal/update/togetherEngineers', help('1002'), { code: 0 }],
  ] as const) {
    const reply = await ask(headersOf(userName, corpId), path, body);
    expect(reply, `${userName} ${path}`).toMatchObject(answer);
  }
  // A manager's new CASE doesn't begin with an engineer whom it can't have.
  const base = await ask(headersOf('赵磊'), 'wendro/kl/work-baseinfo/findCaseBase');
  expect(base.data).not.toHaveProperty('userId');
});

test('a photo goes from the CASE that is named, and from no other', async () => {
  const headers = headersOf('李伟', '4');
  const session = { user: users[0], corpId: '4', rights: [], origin: '' };
  const [one, other] = cases
    .filter((found) => mayStepCase(session, found, 'supplyPhotos'))
    .map(({ workCode }) => workCode);
  const photo = { fileId: '7', kind: 'evidence', machine: '' } as const;
  casePhotos.unshift({ ...photo, workCode: other });
  const left = () => casePhotos.filter(({ fileId }) => fileId === '7').length;
  const remove = (workCode: string) =>
    ask(headers, `wendro/kl/atmcase-pic/delCasePic/workCode/${workCode}`, { fileId: '7' });
  await remove(one);
  expect(left()).toBe(1);
  await remove(other);
  expect(left()).toBe(0);
});

test('the number that a form only begins is completed for each order', async () => {
  const report = {
    workType: '101',
    customId: '201',
    customCorpName: '东海银行',
    deviceBranch: '401',
    basicServiceFee: 1,
    district: '330102',
    contactName: '周敏',
    contactPhone: '13800000005',
    serviceRequest: '卡钞',
  };
  for (const checkWorkCode of ['WT270102', 'WT270102', 'WT-1']) {
    await ask(headersOf('周敏'), 'wendro/work-request/add', { ...report, checkWorkCode });
  }
  const [one, other, typed] = works.slice(-3).map(({ checkWorkCode }) => checkWorkCode);
  expect(one).toMatch(/^WT270102\d{4}$/);
  expect(other).toMatch(/^WT270102\d{4}$/);
  expect(other).not.toBe(one);
  expect(typed).toBe('WT-1');
});

test('machines without a number are not the same one, and a terminal is spelt in one way', async () => {
  const [one] = cases.filter(({ workStatus }) => workStatus === WorkStatus.TO_SIGN);
  const [engineer] = users.filter(({ userId }) => one.engineers.startsWith(userId));
  const headers = headersOf(engineer.userName, '4');
  one.serial = 'KV1,无';
  const machine = { deviceModel: one.modelId, workType: one.workTypeName, serial: one.serial };
  const found = await ask(headers, 'wendro/kl/atmcase/ifExistSameMachineCase', machine);
  expect(found.data).toMatchObject({ checkMsg: 'KV1' });

  const change = {
    ...one,
    planGoTime: one.caseBelongCreateTime,
    deviceBranchName: '新网点',
    deviceCode: 'a57, b1',
    modNote: '更正',
  };
  await ask(headers, 'wendro/kl/atmcase/modCaseSubmit', change);
  expect(one.deviceCode).toBe('A57,B1');
});

test('the reason why no photo comes ends with the photo', async () => {
  const headers = headersOf('李伟', '4');
  const session = { user: users[0], corpId: '4', rights: [], origin: '' };
  const [one] = cases.filter(
    (found) => mayStepCase(session, found, 'supplyPhotos') && !hasParts(found),
  );
  const { workCode } = one;
  const photos = 'wendro/kl/atmcase-pic';
  const reason = { ycaseId: workCode, ifUpload: '20', reason: '无法拍照', hasPartReplace: '20' };
  const told = async () => (await ask(headers, `${photos}/listCasePhoto/${workCode}`)).data;
  await ask(headers, `${photos}/addNoPhotoReason`, reason);
  expect(await told()).toMatchObject({ casePicDto: { reason: '无法拍照' } });
  const base64Img = `data:image/jpeg;base64,${readFileSync('gateway/world/pictures/machine.jpg', 'base64')}`;
  const jsonData = JSON.stringify({ workCode, photoType: 10, serial: one.serial });
  await ask(headers, `${photos}/uploadCasePic`, { base64Img, jsonData });
  expect(photosOf('evidence', workCode)).not.toHaveLength(0);
  expect(await told()).not.toHaveProperty('casePicDto.reason');
});

test('every depot has people who receive, and a station without one proposes none', async () => {
  const headers = headersOf('李伟', '3');
  const order = works.find(
    ({ workStatus, engineer, serviceCorp }) =>
      workStatus === WorkStatus.IN_SERVICE && engineer === '1001' && serviceCorp === '3',
  );
  Object.assign(order ?? {}, { serviceBranch: '41' });
  const prepared = await ask(headers, `wms/ware-apply/addInit/${order?.workId}`);
  expect(prepared.data).toMatchObject({ receiveDepotId: '', receiveDepotName: '' });

  const offered = await ask(headers, 'wms/define-depot/match', { enabled: 'Y' });
  for (const { id, name } of offered.data as { id: string; name: string }[]) {
    const people = await ask(headers, 'wendro/service-branch-user/list', { branchId: id });
    expect(people.data, name).not.toEqual([]);
  }
});
