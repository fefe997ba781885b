import { dropEarlyTaps } from './early-taps';

it('drops a second tap on what has just come up or been uncovered there, and no other', async () => {
  document.body.innerHTML = '<button></button><ion-popover></ion-popover><ion-toast></ion-toast>';
  const [button, popover, toast] = document.body.children;
  const heard = vi.fn();
  button.addEventListener('click', heard);
  const tap = (clientX: number) => {
    heard.mockClear();
    button.dispatchEvent(new MouseEvent('click', { clientX, bubbles: true }));
    return heard.mock.calls.length;
  };
  dropEarlyTaps();

  expect(tap(100)).toBe(1);
  popover.dispatchEvent(new Event('willPresent'));
  expect([tap(120), tap(200), tap(200)]).toEqual([0, 1, 0]);
  await new Promise((isSeen) => setTimeout(isSeen, 420));
  expect(tap(200)).toBe(1);
  toast.dispatchEvent(new Event('willPresent'));
  expect(tap(200)).toBe(1);
  popover.dispatchEvent(new Event('didDismiss'));
  expect(tap(200)).toBe(0);
});
