import { DestroyRef, ElementRef, inject } from '@angular/core';

/** Runs once the component has a size, which it gets while its page opens: a map can't be made before. */
export function onSized(run: (area: HTMLElement) => Promise<void>): void {
  const area = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  const sizes = new ResizeObserver(() => {
    if (!area.clientHeight) return;
    sizes.disconnect();
    run(area).catch(console.error);
  });
  sizes.observe(area);
  inject(DestroyRef).onDestroy(() => sizes.disconnect());
}
