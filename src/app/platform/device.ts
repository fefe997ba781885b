import { Service } from '@angular/core';
import { Capacitor } from '@capacitor/core';
import { Device as DevicePlugin } from '@capacitor/device';

/** What the server is told of the phone. */
export interface DeviceInfo {
  deviceId: string;
  /** 1 iPhone, 2 iPad, 3 Android, 4 mobile web, 0 anything else. */
  deviceType: 0 | 1 | 2 | 3 | 4;
  /** Platform and version, such as "Android 15". */
  osVersion: string;
}

/** Which phone this is, or which browser. */
@Service()
export class Device {
  /** Complete once `init` has ended. */
  info: DeviceInfo = { deviceId: '', deviceType: 0, osVersion: '' };

  async init(): Promise<void> {
    const [{ identifier }, { operatingSystem, osVersion, model }] = await Promise.all([
      DevicePlugin.getId(),
      DevicePlugin.getInfo(),
    ]);
    this.info = {
      deviceId: identifier,
      deviceType: deviceType(Capacitor.getPlatform(), model),
      osVersion: `${operatingSystem} ${osVersion}`,
    };
  }
}

function deviceType(platform: string, model: string): DeviceInfo['deviceType'] {
  if (platform === 'ios') return model.startsWith('iPad') ? 2 : 1;
  if (platform === 'android') return 3;
  return /Mobi|Android|iPhone|iPad/.test(navigator.userAgent) ? 4 : 0;
}
