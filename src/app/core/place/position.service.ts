import { Service } from '@angular/core';
import { Geolocation } from '@capacitor/geolocation';

/** A WGS-84 position and its accuracy in metres. */
export interface Position {
  lon: number;
  lat: number;
  radius: number;
}

/** The error codes of phones, each with the number that browsers give: 1 refused or switched off, 3 too late. */
const codes: Readonly<Record<string, number | undefined>> = {
  'OS-PLUG-GLOC-0003': 1,
  'OS-PLUG-GLOC-0007': 1,
  'OS-PLUG-GLOC-0008': 1,
  'OS-PLUG-GLOC-0009': 1,
  'OS-PLUG-GLOC-0010': 3,
};
const noPosition = 2;

/** Where the phone is. */
@Service()
export class GeoLocationService {
  /** Fails with `code` 1 when the user refuses, 2 without a position, 3 when it takes too long. */
  async getCurrentPosition(): Promise<Position> {
    try {
      const { coords } = await Geolocation.getCurrentPosition({
        enableHighAccuracy: true,
        maximumAge: 0,
        timeout: 3000,
      });
      return { lon: coords.longitude, lat: coords.latitude, radius: coords.accuracy };
    } catch (error) {
      console.warn('Error getting location', error);
      const { code } = error as { code: string | number };
      throw typeof code === 'number' ? error : { code: codes[code] ?? noPosition };
    }
  }
}
