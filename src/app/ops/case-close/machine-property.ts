import { FormControl, FormGroup, type ValidatorFn } from '@angular/forms';
import { when } from '../../core/forms/form-fields';
import { FormValidators } from '../../core/forms/form-validators';
import type { CaseFinishData } from './close-data';

const { maxLengthByByte, required } = FormValidators;

/** One machine of the CASE that is closed: what is known of it, and what the engineer answers. */
export interface MachineProperty {
  /** The model's id and the serial number, as the server's maps name the machine. */
  comKey: string;
  /** For the user: "HX-6820(KV22A100137)". */
  machine: string;
  serial: string;
  /** 1: the archive knows it, 2: it doesn't. */
  hasExist?: number;
  registFlag?: string;
  softVersionNameNow?: string;
  softVersionNew?: string;
  spSoftVersionNameNow?: string;
  spSoftVersionNew?: string;
  bvSoftVersionNameNow?: string;
  bvSoftVersionNew?: string;
  otherSoftVersionNow?: string;
  answers: ReturnType<typeof newAnswers>;
}

const ifInstalled = (check: ValidatorFn) =>
  when(({ parent }) => parent?.get('hasContactlessICReform')?.value === 'Y', check);

/** The answers, with the checks that mark their rows. What keeps a CASE from being closed stands in `failuresOf`. */
const answerChecks = {
  videoMonitor: [],
  needPaste: [],
  dealWay: [],
  hasUpdate: [],
  softVersion: [],
  spSoftVersion: [],
  bvSoftVersion: [],
  hasContactlessICReform: [required('是否安装非接触式读卡器')],
  partModuleId: [ifInstalled(required('非接触式IC卡读卡器模块'))],
  partId: [ifInstalled(required('非接触式读卡器备件编号')), ifInstalled(maxLengthByByte(50))],
} satisfies Record<string, ValidatorFn[]>;

type AnswerName = keyof typeof answerChecks;

/** An answer that isn't known is null, and isn't sent; an empty text is. */
function newAnswers(known: Partial<Record<AnswerName, string>>) {
  const controls = Object.entries<ValidatorFn[]>(answerChecks).map(([name, checks]) => [
    name,
    new FormControl(known[name as AnswerName] ?? null, checks),
  ]);
  return new FormGroup<Record<AnswerName, FormControl<string | null>>>(
    Object.fromEntries(controls),
  );
}

/** The machines of a CASE, in the order of the server. */
export function initMachineList(data: CaseFinishData): MachineProperty[] {
  const { caseFinishDto: work = {}, curDeviceMap, pasteBarcodeMap, machineMap } = data;
  return Object.entries(data.deviceInfoMap ?? {}).map(([comKey, device]) => {
    const registration = curDeviceMap?.[comKey] ?? {};
    const serial = getCodeFromComKey(comKey);
    // Only a CASE that leaves a version open takes over the machine's own.
    const version = (ofCase?: string, ofMachine?: string) => (ofCase === '' ? ofMachine : ofCase);
    const readerAnswer = (name: string) => (machineMap ? machineMap[comKey + name] : '');
    return {
      comKey,
      machine: `${work.modelName ?? ''}(${serial})`,
      serial,
      hasExist: registration.hasExist,
      registFlag: registration.registFlag,
      softVersionNameNow: device.softversion,
      softVersionNew: device.softversionnew,
      spSoftVersionNameNow: device.spversion,
      spSoftVersionNew: device.spversionnew,
      bvSoftVersionNameNow: device.bvversion,
      bvSoftVersionNew: device.bvversionnew,
      otherSoftVersionNow: registration.curOtherBefo,
      answers: newAnswers({
        videoMonitor: device.videomonitor ?? '',
        needPaste: pasteBarcodeMap ? pasteBarcodeMap[comKey] : '',
        hasUpdate: registration.regist || '1',
        softVersion: version(work.softVersion, device.softversioncode),
        spSoftVersion: version(work.spSoftVersion, device.spversioncode),
        bvSoftVersion: version(work.bvSoftVersion, device.bvversioncode),
        hasContactlessICReform: readerAnswer('_hasContactlessICReform'),
        partModuleId: readerAnswer('_partModuleId'),
        partId: readerAnswer('_partId'),
      }),
    };
  });
}

/** "6101_KV22A100137" is about KV22A100137. */
export function getCodeFromComKey(comKey: string): string {
  return comKey.split('_')[1] ?? '';
}

type SentName = AnswerName | 'hasExist' | 'registFlag' | 'otherSoftVersionNow';

/** The keys under which the server takes each value: the machine's own key, followed by these. */
const suffixes: Record<SentName, readonly string[]> = {
  dealWay: ['_dealway'],
  videoMonitor: ['_monitor'],
  needPaste: [''],
  hasExist: ['hasExist'],
  registFlag: ['registFlag'],
  softVersion: ['softCurCode', 'softCode'],
  spSoftVersion: ['spCurCode', 'spCode'],
  bvSoftVersion: ['bvCurCode', 'bvCode'],
  otherSoftVersionNow: ['otherCurCode'],
  hasUpdate: ['regist'],
  hasContactlessICReform: ['_hasContactlessICReform'],
  partModuleId: ['_partModuleId'],
  partId: ['_partId'],
};

/** What is sent of the machines; whatever has no value is left out. */
export function assembleDataFromMachineList(machines: readonly MachineProperty[]) {
  const entries = machines.flatMap((machine) => {
    const values = { ...machine, ...machine.answers.getRawValue() };
    return (Object.keys(suffixes) as SentName[]).flatMap((name) =>
      suffixes[name].map((suffix) => [machine.comKey + suffix, values[name]] as const),
    );
  });
  return Object.fromEntries(entries.filter(([, value]) => value != null));
}

/** What is amiss with the answers about the contactless readers, machine by machine. */
export function readerErrors(machines: readonly MachineProperty[]): string[] {
  return machines.flatMap(({ serial, answers }) => {
    const { hasContactlessICReform, partModuleId, partId } = answers.getRawValue();
    const machine = `机器制造号为【${serial}】`;
    if (!hasContactlessICReform) return [`${machine}的【是否安装非接触式读卡器】不能为空`];
    if (hasContactlessICReform !== 'Y') return [];
    const missing = (name: string) => `${machine}已选择安装非接触式读卡器，则【${name}】不能为空`;
    const length = FormValidators.getLengthByte(partId);
    return [
      partModuleId ? '' : missing('非接触式IC卡读卡器模块'),
      partId ? '' : missing('非接触式读卡器备件编号'),
      length > 50
        ? `${machine}的【非接触式读卡器备件编号】过长，请不要超过25个汉字或50个字母/数字，当前长度为${length}个字母/数字。`
        : '',
    ].filter(Boolean);
  });
}
