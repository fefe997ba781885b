import type { Server } from '../../../core/server/server';
import { askBefore } from '../../frame/ask-before';
import type { Removal } from '../register';
import { fieldsOf } from './part-look-ups';
import { FROM_DEPOT } from './part-replace';
import { fitsPart, type PartValues } from './part-values';

/** What an answer means: something to be confirmed, a refusal, or nothing. */
interface Verdict {
  confirm?: string;
  refuse?: string;
}

/** What the values alone don't tell. */
interface Known {
  /** "W" or "N": see `PartTypeItem`. */
  partType?: string;
  /** The number that the record has had so far. */
  newPartIdOld?: string | null;
}

/** Asks the server; undefined ends the submit: see `askBefore`. */
type Question = (server: Server, values: PartValues, known: Known) => Promise<Verdict | undefined>;

const root = '/api/wendro/kl/atmcase-part';
const nothing: Verdict = {};

const checkUR: Question = async (server, values) => {
  const body = fieldsOf(values, ['partCode']);
  const answer = await askBefore(0, (options) =>
    server.postForm<number>(`${root}/checkUR`, body, options),
  );
  if (answer === undefined) return undefined;
  return answer === 1 ? { confirm: '是否检查URJB，已经正常？' } : nothing;
};

/** Whether the fitted part was used before. */
const checkPartId: Question = async (server, values, { newPartIdOld }) => {
  const { newPartId } = values;
  if (!fitsPart(values) || !newPartId || newPartId === newPartIdOld) return nothing;
  const body = fieldsOf(values, ['workCode', 'partCode', 'newPartId']);
  const answer = await askBefore<Removal>({}, (options) =>
    server.postForm(`${root}/checkPartId`, body, options),
  );
  if (!answer) return undefined;
  const { returnCode, message = '' } = answer;
  const place = { 1: '', 2: `在CASE【${message}】中` }[returnCode ?? 0];
  return place === undefined
    ? nothing
    : { confirm: `换上备件已${place}被使用，请核对备件编号，记录异常。是否继续？` };
};

const vendorVerdicts: Record<string, Verdict | undefined> = {
  YR: { refuse: '换上备件请使用厂商备件！' },
  Y: { refuse: '换上备件请使用不需要厂商返还的厂商备件！' },
  N: { confirm: '请检查换上备件是否是厂商备件，是否已检查？' },
};

/** Whether one without a number should have been a vendor's. */
const mandatoryUseVendorPart: Question = async (server, values, { partType }) => {
  const { partCode: zcode, status, quantity, upDepot, deviceModel, serial } = values;
  const hasNoCode = !values.newBarCode || values.newBarCode === '*';
  const isMeant =
    fitsPart(values) &&
    values.replaceSource === FROM_DEPOT &&
    values.isVendorPart === 'N' &&
    (partType === 'W' || (partType === 'N' && hasNoCode));
  if (!isMeant || !zcode || !status || !upDepot || !quantity) return nothing;
  const machine = { machineType: deviceModel, machineCode: serial };
  const body = { zcode, status, quantity, upDepot, ...machine };
  const answer = await askBefore('', (options) =>
    server.post<string>(`${root}/mandatoryUseVendorPart`, body, options),
  );
  return answer === undefined ? undefined : (vendorVerdicts[answer] ?? nothing);
};

/** What is asked before a record is saved, one after the other. */
export const partQuestions: readonly Question[] = [checkUR, checkPartId, mandatoryUseVendorPart];
