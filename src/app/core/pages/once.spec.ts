import { once } from './once';

it('once ignores a second call while the first one runs', async () => {
  const action = vi.fn(() => Promise.resolve());
  const submit = once(action);
  const first = submit();
  expect(submit.busy()).toBe(true);
  await Promise.all([submit(), first]);
  await submit();
  expect(action).toHaveBeenCalledTimes(2);
});
