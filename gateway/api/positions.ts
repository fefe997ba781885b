import { wgs84ToBd09 } from '../../src/app/core/place/map-coordinates.ts';
import type { TrackPoint } from '../../src/app/personal/track/track-point.ts';
import { records } from '../records.ts';
import { post, refuse } from '../router.ts';
import { dayOf, momentOf, startOf } from '../world/days.ts';
import { seededTracks, type Position } from '../world/tracks.ts';
import { belongsTo, users } from '../world/users.ts';

/** The users' tracks, each in the order of time. */
export const positions = records<Position & { userId: string; posTime: number }>(seededTracks);

post<Position>('/api/pos/position/upload', ({ session, body }) => {
  const { lon, lat, bdLon = '', bdLat = '', radius = 0, addr = '', client = '' } = body;
  if (typeof lon !== 'number' || typeof lat !== 'number') refuse('缺少位置！');
  const { userId } = session.user;
  positions.push({ userId, posTime: Date.now(), lon, lat, bdLon, bdLat, radius, addr, client });
});

interface TrackQuery {
  userId: string;
  /** "yyyy-MM-dd HH:mm", with or without seconds. */
  posStartTime: string;
  posEndTime: string;
}

post('/api/pos/position/initQueryPosTrackData', () => {
  const today = dayOf(Date.now());
  return { posStartTime: `${today} 00:00:00`, posEndTime: `${today} 23:59:00` };
});

/** Without times, today's; without a user, the caller's own. */
post<TrackQuery>('/api/pos/position/listPosTrack', ({ session, body }) => {
  const { userId = session.user.userId, posStartTime, posEndTime } = body;
  const user = users.find((one) => one.userId === userId);
  const isColleague = user && belongsTo(session.corpId, user);
  if (userId !== session.user.userId && !isColleague) refuse('只能查看本企业员工的轨迹！');
  const start = posStartTime ? timeOf(posStartTime) : startOf(dayOf(Date.now()));
  const end = posEndTime ? timeOf(posEndTime) : Date.now();
  return positions
    .filter((one) => one.userId === userId && one.posTime >= start && one.posTime <= end)
    .map(({ lon, lat, addr, posTime }): TrackPoint => {
      const [bdLon, bdLat] = wgs84ToBd09(lon, lat);
      return { lon, lat, bdLon, bdLat, addr, posTime: momentOf(posTime) };
    });
});

function timeOf(text: string): number {
  return Date.parse(`${text.replace(' ', 'T')}+08:00`);
}
