import { dropEarlyTaps } from './early-taps';

it('drops a tap on what has just come up, and one more step back, but none because of a message', async () => {
  document.body.innerHTML = `
    <ion-back-button></ion-back-button>
    <ion-popover><button></button></ion-popover>
    <ion-toast></ion-toast>
  `;
  const [back, popover, toast] = document.body.children as Iterable<HTMLElement>;
  const option = popover.firstChild as HTMLElement;
  const heard: unknown[] = [];
  document.body.addEventListener('click', ({ target }) => heard.push(target));
  const tapAfter = (event: string, on: Element) => {
    on.dispatchEvent(new Event(event));
    option.click();
    back.click();
    return heard.splice(0);
  };
  const wait = () => new Promise((isSeen) => setTimeout(isSeen, 420));
  dropEarlyTaps();

  expect(tapAfter('willPresent', popover)).toEqual([]);
  await wait();
  expect(tapAfter('willPresent', toast)).toEqual([option, back]);
  expect(tapAfter('didDismiss', popover)).toEqual([option]);
  await wait();
  expect(tapAfter('didDismiss', toast)).toEqual([option, back]);
});
