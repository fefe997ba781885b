import { inject, Service } from '@angular/core';
import { Device as DevicePlugin } from '@capacitor/device';
import { NativeService } from './native.service';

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
  private readonly native = inject(NativeService);

  /** Complete once `init` has ended. */
  info: DeviceInfo = { deviceId: '', deviceType: 0, osVersion: '' };

  async init(): Promise<void> {
    const [{ identifier }, { operatingSystem, osVersion, model }] = await Promise.all([
      DevicePlugin.getId(),
      DevicePlugin.getInfo(),
    ]);
    this.info = {
      deviceId: identifier,
      deviceType: this.deviceType(model),
      osVersion: `${operatingSystem} ${osVersion}`,
    };
  }

  private deviceType(model: string): DeviceInfo['deviceType'] {
    if (this.native.isIos()) return model.startsWith('iPad') ? 2 : 1;
    if (this.native.isAndroid()) return 3;
    return this.native.isWeb() ? 4 : 0;
  }
}
