import { klPost } from '../kl-router.ts';
import { machines, modelOf } from '../world/kl-machines.ts';

/** A machine by its serial number, which some screens call its code. */
klPost<{ deviceCode: string; serial: string; deviceModel: string }>(
  'atm-device/findDeviceArchive',
  ({ body: { deviceCode, serial = deviceCode, deviceModel } }) => {
    const machine = machines.find(
      (one) => one.serial === serial && (!deviceModel || one.deviceModel === deviceModel),
    );
    return (
      machine && {
        ...machine,
        deviceModelName: modelOf(machine.deviceModel)?.modelName,
        isPartGuaranteed: machine.warrantyStatus === '保内' ? 'Y' : 'N',
      }
    );
  },
);
