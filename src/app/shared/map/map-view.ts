import { booleanAttribute, Component, effect, input, signal } from '@angular/core';
import { loadMapKit, type MapPoint, type ShowOnMap } from '../../platform/map/map-kit';
import { onSized } from './on-sized';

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

  private readonly show = signal<ShowOnMap | undefined>(undefined);

  constructor() {
    onSized((area) => this.draw(area));
    effect(() => {
      const point = this.point();
      const shown = point ?? this.center();
      if (shown) this.show()?.(shown, point && this.label());
    });
  }

  private async draw(area: HTMLElement): Promise<void> {
    const kit = await loadMapKit();
    const show = await kit.draw(area, { controls: this.controls() });
    this.show.set(show);
  }
}
