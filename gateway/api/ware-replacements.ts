import type { WareReplaceDto } from '../../src/app/work/parts-fees/ware-records.ts';
import { get, post, refuse } from '../router.ts';
import { demanderOf } from '../world/demanders.ts';
import { files } from '../world/files.ts';
import { returnPieces, stockFor, takePieces } from '../world/stock.ts';
import { replacement, wareReplacements } from '../world/ware-replacements.ts';
import { wareDemanders } from '../world/wares.ts';
import { allowStep, readWork } from '../world/work-steps.ts';

/** Whether a demander's machines are mended from the warehouse. */
get('/api/wms/define-demander-corp/check', ({ session, query }) => {
  const asked = demanderOf(session, query['demanderCorp']);
  return wareDemanders.some(({ demanderCorp }) => demanderCorp === asked);
});

const root = '/api/wendro/work-ware/replace';

get(`${root}/list/:workId`, ({ session, path }) => {
  const { workId } = readWork(session, path['workId']);
  return wareReplacements.filter(({ wareUsed }) => wareUsed.workId === workId);
});

/** `ifWmsDemander`: the parts come from stock, which has that much less from now on. */
post<{ ifWmsDemander: boolean; wareReplaceDtoList: WareReplaceDto[] }>(
  `${root}/batchAdd`,
  ({ session, body }) => {
    const { ifWmsDemander, wareReplaceDtoList: entered = [] } = body;
    const workId = entered.at(0)?.wareUsed.workId;
    const step = allowStep(session, workId, 'replaceParts');
    entered.forEach(check);
    const parts = entered.map(({ wareUsed }) => wareUsed);
    if (parts.some((part) => part.workId !== workId)) refuse('物料不属于同一工单！');
    if (ifWmsDemander) takePieces(stockFor(session.corpId, step.work.workId), parts);

    const last = Math.max(0, ...wareReplacements.map(({ wareUsed }) => Number(wareUsed.usedId)));
    entered.forEach(({ wareUsed, wareRecycle }, index) => {
      const used = { ...wareUsed, bookId: ifWmsDemander ? wareUsed.bookId : undefined };
      wareReplacements.push(replacement(`${last + index + 1}`, used, wareRecycle));
    });
    step.take({}, ...parts.map(({ wareName, quantity }) => `${wareName} × ${quantity}`));
  },
);

function check({ wareUsed, wareRecycle }: WareReplaceDto): void {
  const { wareName, quantity } = wareUsed;
  if (!wareName) refuse('物料名称不能为空');
  if (!Number.isInteger(quantity) || quantity < 1) refuse('数量:请输入正整数');
  const hasPhoto = files.some(({ fileId }) => fileId === wareRecycle?.recyclePhoto);
  if (wareRecycle && !hasPhoto) refuse('回收物料照片不能为空');
}

/** Deletes the new part together with the old one; what came from stock goes back there. */
post<{ wareUsed: { usedId: string } }>(`${root}/del`, ({ session, body }) => {
  const usedId = body.wareUsed?.usedId;
  const index = wareReplacements.findIndex(({ wareUsed }) => wareUsed.usedId === usedId);
  // What is gone already is no failure.
  if (index < 0) return;
  const { wareUsed } = wareReplacements[index];
  const step = allowStep(session, wareUsed.workId, 'replaceParts');
  wareReplacements.splice(index, 1);
  returnPieces(wareUsed);
  step.take({}, `删除：${wareUsed.wareName} × ${wareUsed.quantity}`);
});
