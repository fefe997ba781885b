import { History } from './record-steps';

it.each([
  ['was taken', { own: 2, branch: '7' }, true],
  ['never arrived', { own: 1, branch: '' }, false],
  ['never arrived, but another one since', { own: 2, branch: '' }, false],
  ['the server no longer tells of', undefined, undefined],
])('a step that %s', async (_, now, found) => {
  let record: { own: number; branch: string } | undefined = { own: 1, branch: '' };
  const history = new History(
    async () => ({ data: record }),
    ({ own }) => own,
  );
  const proof = history.proof('1', ({ branch }, sent: string) => branch === sent);
  const before = await proof.before('7', {});
  record = now;
  expect([before, await proof.since(1, '7', {})]).toEqual([1, found]);
});

it('a step of a user who is only known once the record has been loaded', async () => {
  const record = { entries: ['王芳 派单', '李伟 接单'] };
  let user = '';
  const history = new History(
    async () => ({ data: record }),
    ({ entries }) => entries.filter((entry) => entry.includes(user)).length,
  );
  await history.load('1');
  user = '李伟';
  expect(await history.proof('1').before('', {})).toBe(1);
});
