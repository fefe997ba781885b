import type { Fact } from '../../shared/cards/facts';
import type { WorkDetail } from '../work-record';
import { requestText } from '../work-texts';

/** What an engineer sees of an order while he tells of his way to it. */
export function requestFacts(work?: WorkDetail): Fact[] {
  return [
    { label: '工单编号', value: work?.workCode },
    { label: '工单类型', value: work?.workTypeName },
    { label: '设备型号', value: work?.modelName },
    { label: '服务请求', value: requestText(work) },
  ];
}
