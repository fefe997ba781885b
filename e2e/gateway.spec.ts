// The development server as strangers and broken apps meet it, at all of its addresses.
import { router } from '../gateway/router.ts';
import { chatMessages } from '../gateway/world/chat.ts';
import { messages } from '../gateway/world/messages.ts';
import { works } from '../gateway/world/works.ts';
import { WorkStatus } from '../src/app/core/work-order.ts';
import { expect, headersOf, test } from './app.ts';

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

test('who is given an order hears of it, and starts afresh', async ({ gateway }) => {
  const ask = async (userName: string, corpId: string, path: string, body?: object) => {
    const reply = await fetch(`${gateway.url}/api/wendro/${path}`, {
      method: body ? 'POST' : 'GET',
      headers: headersOf(userName, corpId),
      body: body && JSON.stringify(body),
    });
    return (await reply.json()) as unknown;
  };
  // The maker serves orders, too.
  const [work] = works;
  const { workId, workCode } = work;
  Object.assign(work, { workStatus: WorkStatus.TO_ASSIGN, serviceCorp: '4', serviceBranch: '33' });
  expect(await ask('赵磊', '4', 'work-assign/engineers', { serviceBranch: '33' })).toMatchObject({
    data: { list: [{ userName: '李伟' }, { userName: '赵磊' }] },
  });
  const assignEngineerList = [{ userId: '1001' }];
  await ask('赵磊', '4', 'work-assign/assign', { workId, assignEngineerList });
  expect(messages.at(-1)).toMatchObject({ userId: '1001', title: `工单${workCode}待您接单` });

  const called = works.find(
    ({ workStatus, serviceCorp, phoneConfirmTime }) =>
      workStatus === WorkStatus.TO_SIGN && serviceCorp === '3' && phoneConfirmTime,
  );
  const call = `work-deal/${called?.workId}`;
  expect(await ask('李伟', '3', call)).toMatchObject({ data: { phoneRecordFileInfo: {} } });
  const back = { workId: called?.workId, reasonId: '0', note: '备件未到' };
  await ask('李伟', '3', 'work-transfer/engineer/assign/return', back);
  expect(await ask('李伟', '3', call)).toMatchObject({ data: { phoneRecordFileInfo: null } });
});
