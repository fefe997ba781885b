import { nextTry } from '../server/next-try';

/**
 * Loads lost pictures again, which browsers don't do. Until they come, the drawing is shown that the
 * picture names as `data-broken`.
 */
export function repeatLostPictures(): void {
  const losses = new WeakMap<HTMLImageElement, number>();
  const repeat = async ({ target }: Event) => {
    if (!(target instanceof HTMLImageElement)) return;
    const { src, dataset } = target;
    const drawing = dataset['broken'];
    if (drawing && drawing === target.getAttribute('src')) return;
    const count = (losses.get(target) ?? 0) + 1;
    losses.set(target, count);
    if (drawing) target.src = drawing;
    const shown = target.src;
    await nextTry(count);
    // The element may show another picture by now.
    if (target.isConnected && target.src === shown) target.src = src;
  };
  // This event doesn't bubble.
  addEventListener('error', (event) => void repeat(event), true);
}
