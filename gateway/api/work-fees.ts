import type { WorkFeeDto, WorkFeeImplementDto } from '../../src/app/work/work-record.ts';
import { post, refuse } from '../router.ts';
import { allowStep, readWork } from '../world/work-steps.ts';

const implementFee = 2;

/** The fees that can be charged beside parts and travel, the same for all demanders. */
const defined = ['上门服务费', '加急费', '夜间服务费'];

/** With the amounts of the order, once it has any. */
post<{ workId: string }>(
  '/api/wendro/work-fee-implement-define/listByWork',
  ({ session, body }) => {
    const work = body.workId ? readWork(session, body.workId) : undefined;
    const charged = work?.workFeeDetailDtoList?.filter(({ feeType }) => feeType === implementFee);
    return defined.map((implementName, index) => {
      const { amount, note } = charged?.find((fee) => fee.implementName === implementName) ?? {};
      return { implementId: `${801 + index}`, implementName, amount, note };
    });
  },
);

interface Fees {
  workId: string;
  /** Whether they are complete: 1 no, 2 yes. */
  workFeeStatus: number;
  workFeeDto: WorkFeeDto;
  workFeeImplementDtoList: WorkFeeImplementDto[];
}

post<Fees>('/api/wendro/work-finish/update/work-fee', ({ session, body }) => {
  const step = allowStep(session, body.workId, 'enterFees');
  const { workFeeStatus = 0, workFeeDto, workFeeImplementDtoList: fees = [] } = body;
  if (![1, 2].includes(workFeeStatus)) refuse('费用录入完成:为必填项');
  const { otherFee = 0, otherFeeNote = '' } = workFeeDto ?? {};
  if ([otherFee, ...fees.map(({ amount = 0 }) => amount)].some((amount) => !(amount >= 0))) {
    refuse('费用不能小于0！');
  }
  if (otherFee > 0 && !otherFeeNote) refuse('其他费用说明:为必填项');
  const others = step.work.workFeeDetailDtoList?.filter(({ feeType }) => feeType !== implementFee);
  step.take({
    workFeeStatus,
    // The value of the parts follows from the parts.
    workFeeDto: { otherFee, otherFeeNote, wareUseFee: step.work.workFeeDto?.wareUseFee ?? 0 },
    workFeeDetailDtoList: [
      ...(others ?? []),
      ...fees.map((fee) => ({ ...fee, feeType: implementFee })),
    ],
    // The office looks at them once more.
    feeCheckStatus: 1,
  });
});
