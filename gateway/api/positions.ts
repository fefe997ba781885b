import { records } from '../records.ts';
import { post, refuse } from '../router.ts';

/** Where a phone was. */
interface Position {
  lon: number;
  lat: number;
  /** In the map service's coordinates. */
  bdLon: string;
  bdLat: string;
  /** The accuracy in metres. */
  radius: number;
  addr: string;
  /** "Android", "IOS" or "Web". */
  client: string;
}

/** The users' tracks, each in the order of time. */
export const positions = records<Position & { userId: string; posTime: number }>(() => []);

post<Position>('/api/pos/position/upload', ({ session, body }) => {
  const { lon, lat, bdLon = '', bdLat = '', radius = 0, addr = '', client = '' } = body;
  if (typeof lon !== 'number' || typeof lat !== 'number') refuse('缺少位置！');
  const { userId } = session.user;
  positions.push({ userId, posTime: Date.now(), lon, lat, bdLon, bdLat, radius, addr, client });
});
