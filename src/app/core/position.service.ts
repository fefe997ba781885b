import { Service } from '@angular/core';

/** A WGS-84 position and its accuracy in metres. */
export interface Position {
  lon: number;
  lat: number;
  radius: number;
}

/** Where the phone is. */
@Service()
export class GeoLocationService {
  /** Fails with `code` 1 when the user refuses, 2 without a position, 3 when it takes too long. */
  async getCurrentPosition(): Promise<Position> {
    throw { code: 2 };
  }
}
