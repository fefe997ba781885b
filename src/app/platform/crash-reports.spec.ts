import { reportCrash } from './crash-reports';

it('a crash report tells nothing of what was dialled, called and held', async () => {
  const reports: string[] = [];
  vi.stubGlobal('fetch', async (address: string, { body }: RequestInit) => {
    if (address.startsWith('https://crash.example/')) reports.push(`${body}`);
    return new Response();
  });
  vi.spyOn(console, 'log').mockReturnValue();
  const report = (error: unknown) =>
    reportCrash('https://key@crash.example/1', error, { id: 'user 1001' });
  await report(new Error('the first'));

  console.log('拨打电话:', '13800000010');
  await fetch('https://gateway.example/api/find?mobile=13800000011', {});
  await report({ token: 'b1946ac9-2f0e' });
  const cause = new Error('no picture at https://gateway.example/api/file?fileId=77');
  await report(new Error('no user 13800000012', { cause }));

  const told = ['the first', 'thrown: token', 'no user', 'no picture', 'user 1001'];
  await vi.waitFor(() => told.forEach((text) => expect(`${reports}`).toContain(text)));
  expect(`${reports}`).not.toMatch(/1380000001|b1946ac9|fileId/);
});
