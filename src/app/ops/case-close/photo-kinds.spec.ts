import { checkAnswers, initAnswers, photoKinds } from './photo-kinds';
import type { CasePhotoState, CasePicDto, NoPhotoReason } from './photo-state';

/** A CASE of which photos of parts are wanted too. */
const withParts: CasePhotoState = {
  caseDto: { workTypeName: '维护' },
  partReplacePicDefineList: [{ uploadType: 10 }, { uploadType: 20 }],
  isNeedUploadUpPartPhoto: 'Y',
  isNeedUploadDownPartPhoto: 'Y',
};
const machineAlone: CasePhotoState = { caseDto: { workTypeName: '维护' } };
const cashBox: CasePhotoState = { caseDto: { workTypeName: '维修钞箱' } };

const nothingLeftOut = '没选择不上传照片，不能点击【不上传照片提交】';

it.each<[string, CasePhotoState, Partial<NoPhotoReason>, number[], string | undefined]>([
  ['no photo yet', machineAlone, {}, [0], '选择【上传设备照片】请上传设备照片'],
  ['photos are there', machineAlone, {}, [1], nothingLeftOut],
  [
    'no reason',
    machineAlone,
    { ifUpload: '20' },
    [0],
    '选择【不上传设备照片】请填写【不上传设备照片原因】',
  ],
  ['a reason', machineAlone, { ifUpload: '20', reason: '忙' }, [0], undefined],
  [
    'a reason although photos are there',
    machineAlone,
    { ifUpload: '20', reason: '忙' },
    [1],
    '填写【不上传设备照片原因】后提交将删掉已上传设备照片，确定提交？',
  ],
  ['a cash box needs no photo', cashBox, { ifUpload: '20' }, [0], undefined],
  [
    'a fitted part',
    withParts,
    { hasPartReplace: '10', partReplaceType: '2' },
    [1],
    '选择【有备件换上照片】请上传备件换上照片',
  ],
  [
    'removed parts alone',
    withParts,
    {
      hasPartReplace: '10',
      partReplaceType: '1',
      ifUploadDownPart: '20',
      downPartReason: '已寄回',
    },
    [1, 0, 1],
    '<br>填写【不上传备件换下照片原因】后提交将删掉已上传备件换下照片，确定提交？',
  ],
])('submitting without photos: %s', (_, state, changes, counts, told) => {
  const answers = { ...initAnswers(state), ...changes } as NoPhotoReason;
  const count = (kind: (typeof photoKinds)[number]) => counts[photoKinds.indexOf(kind)] ?? 0;
  const { failure, warning } = checkAnswers(state, answers, count);
  expect(failure ?? warning).toBe(told);
});

it.each<[string, CasePicDto | undefined, Partial<NoPhotoReason>]>([
  ['nothing', undefined, { ifUpload: '10', hasPartReplace: '20', ifUploadUpPart: '10' }],
  ['a reason', { reason: '忙' }, { ifUpload: '20', reason: '忙', hasPartReplace: '20' }],
  [
    "parts of which some photos won't come",
    { hasPartReplace: 'Y', partReplaceType: 0, downPartReason: '已寄回' },
    {
      hasPartReplace: '10',
      partReplaceType: '0',
      ifUploadUpPart: '10',
      ifUploadDownPart: '20',
      downPartReason: '已寄回',
    },
  ],
])('the form begins with what was told before: %s', (_, casePicDto, answers) => {
  expect(initAnswers({ ...withParts, casePicDto })).toMatchObject(answers);
});

it('an unknown type of replacement leaves the question open', () => {
  const casePicDto = { hasPartReplace: 'Y', partReplaceType: 7 };
  expect(initAnswers({ ...withParts, casePicDto }).hasPartReplace).toBeUndefined();
});
