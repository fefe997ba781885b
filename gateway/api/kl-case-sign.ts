import { klGet, klPost } from '../kl-router.ts';
import { readJson } from '../read-json.ts';
import { timeOf } from '../world/days.ts';
import { dropPicture, storePicture } from '../world/files.ts';
import { allowCaseStep, prepareCaseStep } from '../world/kl-case-steps.ts';
import { cases, isOrvb } from '../world/kl-cases.ts';
import { caseDto } from '../world/kl-rows.ts';
import { readCase } from '../world/kl-search.ts';

/** The app reads this also for the photo of a face alone, so the CASE may be in any state. */
klGet('atmcase/sign/:workCode', ({ session, path }) => {
  const one = readCase(session, path['workCode']);
  const asked = isOrvb(one.customId) ? 'Y' : 'N';
  return {
    ...caseDto(one),
    currentTime: timeOf(Date.now()),
    signEscortFlag: asked,
    faceIdentFlag: asked,
    imageList: one.faces.map((fileId) => ({ fileId })),
  };
});

klPost<{ workCode: string; escort: string; signTime: string }>(
  'atmcase/signSubmit',
  ({ session, body: { workCode, escort = '', signTime = '' } }) => {
    const one = readCase(session, workCode);
    const step = allowCaseStep(session, one, 'sign');
    const refusal = (message: string) => ({ returnCode: 2, message });
    if (!signTime) return refusal('请选择签到时间！');
    if (signTime > timeOf(Date.now())) return refusal('签到时间不能晚于当前时间！');
    if (isOrvb(one.customId)) {
      if (!escort) return refusal('请填写陪同人员统一认证号！');
      if (one.faces.length !== 1) return refusal('请上传一张人脸识别图片！');
    }
    const goTime = one.goTime && one.goTime < signTime ? one.goTime : signTime;
    step.take({ signTime, goTime, escort }, `到达时间：${signTime}`);
    return { returnCode: 0, message: '' };
  },
);

/** The face goes to the CASE that the text beside it names. */
klPost<{ base64Img: string; jsonData: string }>(
  'file/upload/uploadFaceImgBase64',
  async ({ session, body: { base64Img, jsonData = '{}' } }) => {
    const { workCode } = readJson<{ workCode?: string }>(jsonData);
    const one = readCase(session, workCode);
    prepareCaseStep(session, one, 'sign');
    const stored = await storePicture(session, base64Img);
    one.faces = [...one.faces, stored.fileId];
    return stored;
  },
);

klPost<{ fileId: string }>('file/delQmxCaseImg', ({ session, body: { fileId = '' } }) => {
  const one = cases.find(({ faces }) => faces.includes(fileId));
  // The photo is gone already: an earlier call has deleted it, and its answer got lost.
  if (!one) return;
  prepareCaseStep(session, readCase(session, one.workCode), 'sign');
  dropPicture(fileId);
  one.faces = one.faces.filter((face) => face !== fileId);
});
