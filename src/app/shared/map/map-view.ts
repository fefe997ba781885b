import {
  booleanAttribute,
  Component,
  DestroyRef,
  effect,
  ElementRef,
  inject,
  input,
  signal,
} from '@angular/core';
import { loadMapKit, type MapPoint, type ShowOnMap } from '../../platform/map/map-kit';

/** A map with a marker in its middle. */
@Component({
  selector: 'app-map',
  template: '',
  styles: `
    :host {
      display: block;
      position: relative;
      height: 100%;
      overflow: hidden;
    }
  `,
})
export class MapView {
  readonly point = input<MapPoint>();
  /** Shown without a marker until there is a point; without either the map is empty. */
  readonly center = input<MapPoint>();
  /** Stands beside the marker. */
  readonly label = input('');
  readonly controls = input(false, { transform: booleanAttribute });

  private readonly area = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly show = signal<ShowOnMap | undefined>(undefined);

  constructor() {
    // A map can't be made before its element has a size, which it gets while the page opens.
    const sizes = new ResizeObserver(() => {
      if (!this.area.clientHeight) return;
      sizes.disconnect();
      this.draw().catch(console.error);
    });
    sizes.observe(this.area);
    inject(DestroyRef).onDestroy(() => sizes.disconnect());

    effect(() => {
      const point = this.point();
      const shown = point ?? this.center();
      if (shown) this.show()?.(shown, point && this.label());
    });
  }

  private async draw(): Promise<void> {
    const kit = await loadMapKit();
    const show = await kit.draw(this.area, { controls: this.controls() });
    this.show.set(show);
  }
}
