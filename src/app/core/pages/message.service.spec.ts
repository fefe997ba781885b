import { TestBed } from '@angular/core/testing';
import { serverProviders } from '../testing';
import { MessageService } from './message.service';

it('a message that stands isn’t said twice, one that fades is said again', async () => {
  TestBed.configureTestingModule({ providers: serverProviders });
  const messages = TestBed.inject(MessageService);
  const text = '只说一次';
  // Toasts of other tests may stand there too.
  const toasts = () =>
    [...document.querySelectorAll('ion-toast')].filter(({ message }) => message === text);
  await Promise.all([messages.presentToast(text), messages.presentToast(text)]);
  expect(toasts().length).toBe(1);

  const [old] = toasts();
  let again: Promise<void> | undefined;
  // Then it is still in the document.
  old.addEventListener('ionToastDidDismiss', () => (again = messages.presentToast(text)));
  await old.dismiss();
  await again;
  expect(toasts().map((toast) => toast === old)).toEqual([false]);
});

it('who has tapped the loading overlay away gets one again when he waits for something else', async () => {
  TestBed.configureTestingModule({ providers: serverProviders });
  const messages = TestBed.inject(MessageService);
  const shown = vi.spyOn(messages, 'showLoading2');
  for (let times = 1; times <= 2; times++) {
    void messages.loadingWhile(new Promise(() => undefined));
    await vi.waitFor(() => expect(shown).toHaveBeenCalledTimes(times));
    const overlay = await shown.mock.results[times - 1].value;
    if (times > 1) await vi.waitFor(() => expect(overlay.backdropDismiss).toBe(true), 1000);
    await overlay.dismiss(undefined, 'backdrop');
  }
});
