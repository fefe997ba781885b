import { dropEarlyTaps } from './early-taps';

it('drops a tap on what has just come up, but for the messages that stand above a page', async () => {
  const heard = vi.fn();
  document.body.innerHTML = '<ion-popover><button></button></ion-popover><ion-toast></ion-toast>';
  const [popover, toast] = document.body.children;
  const button = document.querySelector('button');
  button?.addEventListener('click', heard);
  dropEarlyTaps();

  popover.dispatchEvent(new Event('willPresent'));
  button?.click();
  expect(heard).toHaveBeenCalledTimes(0);

  await new Promise((isSeen) => setTimeout(isSeen, 420));
  toast.dispatchEvent(new Event('willPresent'));
  button?.click();
  expect(heard).toHaveBeenCalledTimes(1);
});
