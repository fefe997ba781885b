import { nextTry } from './next-try';

/** Pictures that got lost on their way come later, as other answers do: browsers don't ask again. */
export function repeatLostPictures(): void {
  const losses = new WeakMap<HTMLImageElement, number>();
  const repeat = async ({ target }: Event) => {
    if (!(target instanceof HTMLImageElement)) return;
    const { src } = target;
    const count = (losses.get(target) ?? 0) + 1;
    losses.set(target, count);
    await nextTry(count);
    // By now another one may stand there.
    if (target.isConnected && target.src === src) target.src = src;
  };
  // This event doesn't bubble.
  addEventListener('error', (event) => void repeat(event), true);
}
