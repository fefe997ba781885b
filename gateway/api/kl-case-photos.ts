import {
  CasePhotoType,
  type CasePhoto,
  type CasePhotoState,
  type NoPhotoReason,
} from '../../src/app/ops/case-close/photo-state.ts';
import { klGet, klPost } from '../kl-router.ts';
import { readJson } from '../read-json.ts';
import { publicGet, refuse, Success, type Session } from '../router.ts';
import { dropPicture, pictures, showPicture, storePicture } from '../world/files.ts';
import {
  casePhotos,
  definitionOf,
  dropReason,
  hasParts,
  missingPhotos,
  noPhotoReasons,
  photosOf,
  reasonsOf,
  recountPhotos,
  replaceTypeOf,
} from '../world/kl-case-photos.ts';
import { allowCaseStep, type CaseStepKey } from '../world/kl-case-steps.ts';
import type { Case } from '../world/kl-cases.ts';
import { caseDto } from '../world/kl-rows.ts';
import { findCases, readCase } from '../world/kl-search.ts';

const { DEVICE, PART_UP, PART_DOWN } = CasePhotoType;

/** What stands beside an uploaded photo. */
interface About {
  workCode?: string;
  /** The terminal's number. */
  deviceCode?: string;
  serial?: string;
  photoType?: number;
}

interface Store {
  kind: (typeof casePhotos)[number]['kind'];
  /** Adding and deleting photos needs the same right as that step. */
  step: CaseStepKey;
  upload: string;
  remove: string;
}

function photoStore({ kind, step, upload, remove }: Store): void {
  const open = (session: Session, workCode?: string) => {
    const one = readCase(session, workCode);
    allowCaseStep(session, one, step, one.modTime);
    return one;
  };

  klPost<{ base64Img: string; jsonData: string }>(
    upload,
    async ({ session, body: { base64Img, jsonData = '' } }) => {
      const { workCode, deviceCode, serial, photoType } = readJson<About>(jsonData);
      const one = open(session, workCode);
      const stored = await storePicture(session, base64Img);
      const { fileId } = stored;
      const machine = deviceCode ?? serial ?? '';
      casePhotos.push({ fileId, workCode: one.workCode, kind, machine, photoType });
      if (kind === 'evidence') dropReason(one, photoType ?? DEVICE);
      return stored;
    },
  );

  klPost<{ fileId: string }>(remove, ({ session, body, path }) => {
    // Some of the addresses name the CASE.
    const isThere = (workCode: string) => workCode === (path['workCode'] ?? workCode);
    const photo = casePhotos.find(
      (one) => one.kind === kind && one.fileId === body.fileId && isThere(one.workCode),
    );
    // The photo is gone already: an earlier call has deleted it, and its answer got lost.
    if (!photo) return;
    open(session, photo.workCode);
    dropPicture(photo.fileId);
    casePhotos.splice(casePhotos.indexOf(photo), 1);
  });
}

photoStore({
  kind: 'device',
  step: 'close',
  upload: 'file/uploadPhoto',
  remove: 'file/delPhoto',
});
photoStore({
  kind: 'receipt',
  step: 'close',
  upload: 'file/uploadReceiptPhoto',
  remove: 'file/delReceiptPhoto',
});
photoStore({
  kind: 'evidence',
  step: 'supplyPhotos',
  upload: 'atmcase-pic/uploadCasePic',
  remove: 'atmcase-pic/delCasePic/workCode/:workCode',
});

/** An `<img>` loads them, which sends no token: the long ids can't be guessed. */
for (const show of ['file/viewPhoto', 'atmcase-pic/viewCasePic', 'atmcase-pic/viewDemoPhoto']) {
  publicGet(`/api/wendro/kl/${show}/corpId/:corpId/userId/:userId/fileId/:fileId`, ({ path }) =>
    showPicture(path['fileId']),
  );
}

klGet('atmcase/listPic/:workCode', ({ session, path }) => {
  const { workCode } = readCase(session, path['workCode']);
  return photosOf('device', workCode).map(({ machine, fileId }) => ({ atmCode: machine, fileId }));
});

klPost('atmcase-pic/listNotAuditCasePic', ({ session }) =>
  findCases(session, { ifUserKey: 'Y' })
    .filter(({ photosMissing }) => photosMissing)
    .map(caseDto),
);

klGet('atmcase-pic/listCasePhoto/:workCode', ({ session, path }): CasePhotoState => {
  const one = readCase(session, path['workCode']);
  const needed = hasParts(one) ? 'Y' : 'N';
  return {
    caseDto: caseDto(one),
    casePicDto:
      reasonsOf(one) ??
      (hasParts(one) ? { hasPartReplace: 'Y', partReplaceType: replaceTypeOf(one) } : {}),
    casePicDefineDto: definitionOf(one),
    partReplacePicDefineList: hasParts(one) ? [{ uploadType: 10 }, { uploadType: 20 }] : [],
    isNeedUploadUpPartPhoto: needed,
    isNeedUploadDownPartPhoto: needed,
  };
});

klPost<{ workCode: string; mainId: string }>(
  'atmcase-pic/listDemoPhotoId',
  ({ session, body: { workCode, mainId } }) => {
    const one = readCase(session, workCode);
    const photo = (fileId: string) => ({ fileId, size: 84_000 });
    const isDefined = !!mainId && mainId !== '0';
    return {
      casePicDefineDetailDtoList: isDefined ? [pictures.machine, pictures.module].map(photo) : [],
      partReplacePicDefineDetailDtoList: hasParts(one)
        ? [10, 20].map((uploadType) => ({ ...photo(pictures.part), uploadType }))
        : [],
    };
  },
);

function evidenceOf(one: Case): (CasePhoto & { machine: string })[] {
  return photosOf('evidence', one.workCode).map(({ fileId, photoType = DEVICE, machine }) => {
    return { fileId, photoType, machine, size: 84_000 };
  });
}

klGet('atmcase-pic/listCasePhotoId/:workCode', ({ session, path }) =>
  evidenceOf(readCase(session, path['workCode'])),
);

klPost<{ ycaseId: string; photoType: number; machineCode: string }>(
  'atmcase-pic/listCasePhotoIdByMachineCode',
  ({ session, body: { ycaseId, photoType, machineCode } }) =>
    evidenceOf(readCase(session, ycaseId)).filter(
      (photo) => photo.photoType === photoType && photo.machine === machineCode,
    ),
);

klPost<{ ycaseId: string; photoType: number }>(
  'atmcase-pic/uploadSubmit',
  ({ session, body: { ycaseId, photoType } }) => {
    const one = readCase(session, ycaseId);
    allowCaseStep(session, one, 'supplyPhotos');
    recountPhotos(one);
    return { tipmsg: missingPhotos(one, photoType) || 'OK' };
  },
);

/** The photos of a kind for which there is a reason now are deleted. */
klPost<NoPhotoReason & { ycaseId: string }>('atmcase-pic/addNoPhotoReason', ({ session, body }) => {
  const one = readCase(session, body.ycaseId);
  allowCaseStep(session, one, 'supplyPhotos');
  const { hasPartReplace, partReplaceType } = body;
  const reasonFor = (isGiven: boolean, reason?: string | null) =>
    isGiven ? reason || refuse('请填写不上传照片的原因！') : undefined;
  const replaced = hasPartReplace === '10';
  if (hasParts(one) && !replaced) refuse('该CASE登记了备件更换，请选择【是否有备件更换】为“是”！');
  const reason = reasonFor(body.ifUpload === '20', body.reason);
  const up = replaced && partReplaceType !== '1' && body.ifUploadUpPart === '20';
  const upPartReason = reasonFor(up, body.upPartReason);
  const down = replaced && partReplaceType !== '2' && body.ifUploadDownPart === '20';
  const downPartReason = reasonFor(down, body.downPartReason);

  const refused: unknown[] = [
    reason && DEVICE,
    upPartReason && PART_UP,
    downPartReason && PART_DOWN,
  ];
  const gone = photosOf('evidence', one.workCode).filter(({ photoType = DEVICE }) =>
    refused.includes(photoType),
  );
  for (const photo of gone) casePhotos.splice(casePhotos.indexOf(photo), 1);
  const state = {
    workCode: one.workCode,
    reason,
    hasPartReplace: replaced ? 'Y' : 'N',
    partReplaceType: replaced ? Number(partReplaceType) : undefined,
    upPartReason,
    downPartReason,
  };
  const stored = reasonsOf(one);
  if (stored) Object.assign(stored, state);
  else noPhotoReasons.push(state);
  recountPhotos(one);
  return new Success('提交成功');
});
