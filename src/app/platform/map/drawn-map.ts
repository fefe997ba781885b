import type { Address, MapPoint, ShowOnMap, ShowTrack } from './map-kit';
import { addressAt, offset, placesAround, streetsAround } from './town';

export async function addressOf(point: MapPoint): Promise<Address | undefined> {
  return addressAt(point);
}

/** The point stands in the middle. */
export async function draw(area: HTMLElement): Promise<ShowOnMap> {
  return (center, label) => {
    const { map } = mapAround(center);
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

export async function drawTrack(area: HTMLElement): Promise<ShowTrack> {
  area.textContent = '中国';
  return (marks) => {
    if (!marks.length) return void (area.textContent = '中国');
    const [west, east] = ends(marks.map(({ point }) => point.lng));
    const [south, north] = ends(marks.map(({ point }) => point.lat));
    const { map, at } = mapAround({ lng: (west + east) / 2, lat: (south + north) / 2 });
    // A longer way is drawn smaller, its marks aren't.
    const corner = at({ lng: east, lat: north });
    const metres = Math.max(
      1,
      (2 * corner.x) / (area.clientWidth - 100),
      (-2 * corner.y) / (area.clientHeight - 140),
    );
    const edge = 1000 * metres;
    map.setAttribute('viewBox', `${-edge} ${-edge} ${2 * edge} ${2 * edge}`);

    const places = marks.map((mark) => ({ ...mark, ...at(mark.point) }));
    const points = places.map(({ x, y }) => `${x},${y}`).join(' ');
    const line = { points, fill: 'none', stroke: 'blue', 'stroke-width': 8 * metres };
    map.append(element('polyline', line));
    area.replaceChildren(map);
    for (const { x, y, label, info } of places) {
      const pin = pinOf(label);
      pin.setAttribute('transform', `translate(${x} ${y}) scale(${metres})`);
      pin.onclick = () => openWindow(area, info, x / metres, y / metres);
      map.append(pin);
    }
  };
}

function ends(values: number[]): [least: number, most: number] {
  return [Math.min(...values), Math.max(...values)];
}

function pinOf(label: string): SVGElement {
  const pin = element('g', { role: 'button', 'aria-label': label });
  const drop = 'M0 0c-4-7-9-11-9-17a9 9 0 1 1 18 0c0 6-5 10-9 17z';
  const width = 13 * label.length;
  pin.append(
    element('path', { d: drop, fill: '#c81e3a', stroke: '#fff', 'stroke-width': 1.5 }),
    element('circle', { cy: -17, r: 3.5, fill: '#fff' }),
    element('rect', { x: -width / 2, y: 5, width, height: 20, rx: 4, fill: '#fff' }),
    element('text', { y: 19.5, fill: '#18211d' }, label),
  );
  return pin;
}

/** Above its place, as far as there is room; a tap closes it. */
function openWindow(area: HTMLElement, info: HTMLElement, x: number, y: number): void {
  area.querySelector('section')?.remove();
  const frame = document.createElement('section');
  frame.style.cssText = `position: absolute; left: clamp(136px, calc(50% + ${x}px), 100% - 136px);
    bottom: min(calc(50% + ${32 - y}px), 100% - 165px); width: 248px; padding: 12px;
    border-radius: 10px; background: #fff; box-shadow: 0 2px 10px rgb(0 0 0 / 25%); translate: -50%`;
  frame.append(info);
  frame.onclick = () => frame.remove();
  area.append(frame);
}

/** One pixel is a metre. */
function mapAround(center: MapPoint) {
  const at = (point: MapPoint) => {
    const [east, north] = offset(center, point);
    return { x: Math.round(east), y: Math.round(-north) };
  };
  const map = element('svg', { viewBox: '-1000 -1000 2000 2000' });
  map.style.cssText = `position: absolute; top: 50%; left: 50%; width: 2000px;
    transform: translate(-50%, -50%); background: #e3e9e5; fill: #56625c; font-size: 12px; text-anchor: middle`;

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
  return { map, at };
}

function element(name: string, attributes: Record<string, string | number>, text = ''): SVGElement {
  const made = document.createElementNS('http://www.w3.org/2000/svg', name) as SVGElement;
  for (const [key, value] of Object.entries(attributes)) made.setAttribute(key, `${value}`);
  made.textContent = text;
  return made;
}
