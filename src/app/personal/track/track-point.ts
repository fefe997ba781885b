// Used by the gateway too: records alone, no imports.

/** Where somebody was, and when. */
export interface TrackPoint {
  posTime: string;
  /** In the coordinates that phones measure, WGS-84. */
  lon: number | string;
  lat: number | string;
  /** In the map service's coordinates. */
  bdLon: number | string;
  bdLat: number | string;
  addr: string;
}
