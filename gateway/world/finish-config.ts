import type { FileGroup, RemoteWay } from '../../src/app/work/finish/finish-record.ts';
import { records } from '../records.ts';

/** The pictures that a demander wants of finished jobs. The bank has its own sorted. */
export const fileGroups = records<FileGroup & { demanderCorp: string }>(() => [
  group('901', '设备正面照', '照片须清晰完整，能看到整台设备和设备编号'),
  group('902', '服务报告单', '照片须清晰完整，能看到客户签字'),
]);

function group(id: string, groupName: string, description: string) {
  return { id, groupName, description, minNum: 1, maxNum: 3, demanderCorp: '1' };
}

/** What engineers tick as done; both demanders count the same. */
export const serviceItems = records(() => [
  { id: '701', name: '清洁保养' },
  { id: '702', name: '更换备件' },
  { id: '703', name: '软件升级' },
  { id: '704', name: '现场培训' },
]);

/** How engineers help without going there. */
export const remoteWays = records<RemoteWay>(() => [
  { id: '1', name: '电话指导' },
  { id: '2', name: '远程桌面' },
  { id: '3', name: '视频指导' },
]);
