import { breakable } from '../../shared/cards/breakable';
import type { Fact } from '../../shared/cards/facts';
import type { AtmCase } from '../frame/case-record';

/** Which CASE a step is about, above its form. */
export function caseFacts(work: AtmCase = {}, ...more: Fact[]): Fact[] {
  return [
    { label: 'CASE编号', value: work.workCode },
    { label: 'CASE类型', value: work.workTypeName },
    { label: '产品品牌', value: work.brandName },
    { label: '报修内容', value: work.serviceRequest },
    { label: '银行名称', value: work.customName },
    { label: '网点名称', value: work.deviceBranchName },
    { label: '服务站', value: work.serviceBranchName },
    ...more.map((fact) => ({ ...fact, value: breakable(fact.value) })),
  ];
}
