import type { Fact } from '../../shared/cards/facts';
import type { AtmDeviceDetail, DeviceWarning } from './atm-device';

/** The facts in the warning colour are those that an engineer compares with the machine. */
export function baseFacts(device: AtmDeviceDetail): Fact[] {
  return [
    { label: '所属支行', value: device.bankSubBranchName },
    { label: '所在城市', value: device.cityName },
    { label: '终端号', value: device.deviceCode, warns: true },
    { label: '机器状态', value: device.status },
    { label: 'PM关注', value: device.pmConcernStatus },
    { label: '保修状态', value: device.warrantyStatus },
    { label: '网点地址', value: device.branchAddress },
    { label: '联系人员', value: device.contactName },
    { label: '联系电话', value: device.contactPhone, dials: true },
    { label: '所需时间', value: device.needTime },
    { label: '交通路线', value: device.route },
    { label: '照明灯管情况', value: device.lightingLamp },
    { label: '照明灯管情况备注', html: device.lightingLampNote ?? '' },
  ];
}

const photoTexts: Record<string, string | undefined> = {
  true: '网点照片已上传',
  false: '网点照片未上传',
};

export function warningFacts(warning?: DeviceWarning | null): Fact[] {
  const { softVersion, spSoftVersion, bvSoftVersion, ...others } = warning ?? {};
  return [
    { label: '照片存在情况', value: photoTexts[others.hasPhoto ?? ''] },
    { label: '上次PM', value: others.lastPm },
    { label: '最新运行日期', value: others.latestStartDate },
    { label: '预设条码', value: others.defaultBarcodeConfirm, warns: true },
    { label: '预设二维码', value: others.defaultBar2StatusConfirm, warns: true },
    { label: '软件版本', value: versions(softVersion, others.softVersionNew), warns: true },
    { label: 'SP版本', value: versions(spSoftVersion, others.spSoftVersionNew) },
    { label: 'BV版本', value: versions(bvSoftVersion, others.bvSoftVersionNew) },
    { label: '其他版本', value: others.otherSoftVersion },
  ];
}

/** The present and the latest version, each on a line of its own. */
function versions(current?: string, latest?: string): string {
  return `${current ? `当前版本${current}` : ''}\n${latest ? `最新版本${latest}` : ''}`;
}
