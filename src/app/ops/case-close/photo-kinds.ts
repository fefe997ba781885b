import { CasePhotoType, type CasePhotoState, type NoPhotoReason } from './photo-state';

/** A kind of photo, and how its parts of the form and of the server's records are called. */
export interface PhotoKind {
  photoType: number;
  name: string;
  sample: string;
  /** The answer whether photos are uploaded, and the reason why not. */
  ifUpload: 'ifUpload' | 'ifUploadUpPart' | 'ifUploadDownPart';
  reason: 'reason' | 'upPartReason' | 'downPartReason';
  /** What messages call the answer that photos will come. */
  due: string;
  /** Set for photos of parts, which are only asked for when parts were replaced. */
  part?: {
    uploadType: number;
    needed: 'isNeedUploadUpPartPhoto' | 'isNeedUploadDownPartPhoto';
    /** The types of replacement that have such parts. */
    replaceTypes: readonly string[];
  };
}

export const photoKinds: readonly PhotoKind[] = [
  {
    photoType: CasePhotoType.DEVICE,
    name: '设备照片',
    sample: '设备样图',
    ifUpload: 'ifUpload',
    reason: 'reason',
    due: '上传设备照片',
  },
  {
    photoType: CasePhotoType.PART_UP,
    name: '备件换上照片',
    sample: '备件换上样图',
    ifUpload: 'ifUploadUpPart',
    reason: 'upPartReason',
    due: '有备件换上照片',
    part: { uploadType: 10, needed: 'isNeedUploadUpPartPhoto', replaceTypes: ['0', '2'] },
  },
  {
    photoType: CasePhotoType.PART_DOWN,
    name: '备件换下照片',
    sample: '备件换下样图',
    ifUpload: 'ifUploadDownPart',
    reason: 'downPartReason',
    due: '有备件换下照片',
    part: { uploadType: 20, needed: 'isNeedUploadDownPartPhoto', replaceTypes: ['0', '1'] },
  },
];

/** Whether a kind has an example of what is wanted. */
function isDefined({ part }: PhotoKind, { partReplacePicDefineList }: CasePhotoState): boolean {
  return !part || !!partReplacePicDefineList?.some((one) => one.uploadType === part.uploadType);
}

/** Whether the server wants photos of a kind, whatever the user answers. */
function isDemanded(kind: PhotoKind, state: CasePhotoState): boolean {
  return !kind.part || (state[kind.part.needed] === 'Y' && isDefined(kind, state));
}

/** Whether the user is asked about a kind. */
export function isAsked(kind: PhotoKind, state: CasePhotoState, answers: NoPhotoReason): boolean {
  const { part } = kind;
  return (
    !part || (isDemanded(kind, state) && part.replaceTypes.includes(answers.partReplaceType ?? ''))
  );
}

/** Whether photos of a kind can be uploaded now. */
export function mayUpload(kind: PhotoKind, state: CasePhotoState, answers: NoPhotoReason): boolean {
  return isAsked(kind, state, answers) && (!!kind.part || answers.ifUpload === '10');
}

/** What the form begins with: what was told before, else that photos will come. */
export function initAnswers(state: CasePhotoState): Partial<NoPhotoReason> {
  const told = state.casePicDto ?? {};
  const partKinds = photoKinds.filter((kind) => kind.part && isDefined(kind, state));
  const answers: Partial<NoPhotoReason> = {
    ifUpload: told.reason ? '20' : '10',
    reason: told.reason,
    ...Object.fromEntries(partKinds.map(({ ifUpload }) => [ifUpload, '10'])),
  };
  if (told.hasPartReplace !== 'Y') return { ...answers, hasPartReplace: '20' };

  const partReplaceType = `${told.partReplaceType}`;
  for (const { part, ifUpload, reason } of photoKinds) {
    if (!part?.replaceTypes.includes(partReplaceType)) continue;
    Object.assign(answers, { hasPartReplace: '10', partReplaceType });
    answers[ifUpload] = told[reason] ? '20' : '10';
  }
  const { upPartReason, downPartReason } = told;
  return answers.partReplaceType ? { ...answers, upPartReason, downPartReason } : answers;
}

/** Whether the user says that all photos will come that the server wants. */
export function leavesNothingOut(state: CasePhotoState, answers: NoPhotoReason): boolean {
  return photoKinds.every((kind) => answers[kind.ifUpload] === '10' || !isDemanded(kind, state));
}

/** Whether the server already has the same reasons why photos won't come. */
export function hasReasons(state: CasePhotoState, answers: NoPhotoReason): boolean {
  const told = state.casePicDto ?? {};
  return photoKinds
    .filter((kind) => counts(kind, state, answers))
    .every((kind) => {
      const reason = answers[kind.ifUpload] === '20' ? answers[kind.reason] : '';
      return (told[kind.reason] ?? '') === (reason ?? '');
    });
}

/** Whether the answers about a kind matter. */
function counts(kind: PhotoKind, state: CasePhotoState, answers: NoPhotoReason): boolean {
  return kind.part
    ? answers.hasPartReplace === '10' && isAsked(kind, state, answers)
    : state.caseDto?.workTypeName !== '维修钞箱';
}

/** What the user has to mend before he submits without photos, or what he is asked first. */
export function checkAnswers(
  state: CasePhotoState,
  answers: NoPhotoReason,
  countOf: (kind: PhotoKind) => number,
): { failure?: string; warning?: string } {
  const warnings: string[] = [];
  for (const kind of photoKinds) {
    const { part, name, due } = kind;
    if (!counts(kind, state, answers)) continue;
    const choice = answers[kind.ifUpload];
    if (choice === '10' && !countOf(kind)) return { failure: `选择【${due}】请上传${name}` };
    if (choice !== '20') continue;
    const reason = `【不上传${name}原因】`;
    if (!answers[kind.reason]) return { failure: `选择【不上传${name}】请填写${reason}` };
    const deletes = `填写${reason}后提交将删掉已上传${name}`;
    if (countOf(kind)) warnings.push(part ? `<br>${deletes}` : deletes);
  }
  if (leavesNothingOut(state, answers))
    return { failure: '没选择不上传照片，不能点击【不上传照片提交】' };
  return { warning: warnings.length ? `${warnings.join('')}，确定提交？` : undefined };
}
