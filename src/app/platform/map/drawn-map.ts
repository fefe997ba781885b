import type { Address, MapPoint, ShowOnMap } from './map-kit';
import { addressAt, offset, placesAround, streetsAround } from './town';

export async function addressOf(point: MapPoint): Promise<Address | undefined> {
  return addressAt(point);
}

/** One pixel is a metre; the point stands in the middle. */
export async function draw(area: HTMLElement): Promise<ShowOnMap> {
  return (center, label) => {
    const at = (point: MapPoint) => {
      const [east, north] = offset(center, point);
      return { x: Math.round(east), y: Math.round(-north) };
    };
    const map = element('svg', { viewBox: '-1000 -1000 2000 2000' });
    map.style.cssText = `position: absolute; top: 50%; left: 50%; width: 2000px;
      translate: -50% -50%; background: #e3e9e5; fill: #56625c; font-size: 12px; text-anchor: middle`;

    const streets = streetsAround(center);
    const eastward = streets.eastward.map(({ name, point }) => ({ name, y: at(point).y }));
    const northward = streets.northward.map((point) => at(point).x);
    for (const { y } of eastward) {
      map.append(element('rect', { x: -1000, y: y - 8, width: 2000, height: 16, fill: '#fff' }));
    }
    for (const x of northward) {
      map.append(element('rect', { x: x - 8, y: -1000, width: 16, height: 2000, fill: '#fff' }));
    }
    // Each name stands halfway between two crossings.
    const half = (northward[1] - northward[0]) / 2;
    for (const { name, y } of eastward) {
      for (const x of northward) map.append(element('text', { x: x + half, y: y + 4 }, name));
    }
    for (const { title, point } of placesAround(center)) {
      const { x, y } = at(point);
      map.append(element('circle', { cx: x, cy: y, r: 4, fill: '#0e7a4b' }));
      map.append(element('text', { x, y: y + 18 }, title));
    }

    if (label !== undefined) {
      map.append(element('circle', { r: 9, fill: 'red', 'fill-opacity': 0.8 }));
    }
    if (label) {
      const width = 12 * label.length + 8;
      const box = { x: 20, y: -20, width, height: 20, fill: '#fff', stroke: 'red' };
      map.append(element('rect', box), element('text', { x: 20 + width / 2, y: -6 }, label));
    }
    area.replaceChildren(map);
  };
}

function element(name: string, attributes: Record<string, string | number>, text = ''): SVGElement {
  const made = document.createElementNS('http://www.w3.org/2000/svg', name) as SVGElement;
  for (const [key, value] of Object.entries(attributes)) made.setAttribute(key, `${value}`);
  made.textContent = text;
  return made;
}
