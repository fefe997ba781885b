import type { UserInfo } from '../../src/app/core/session/user.ts';
import { areaPath, type AreaPath } from '../../src/app/shared/pickers/area/area.ts';
import { get, post, refuse } from '../router.ts';
import { areasNamed, areasTo } from '../world/areas.ts';
import { files } from '../world/files.ts';
import { users } from '../world/users.ts';
import { useSmsCode } from './sms.ts';

const root = '/api/uas/account';

post<{ sex: string }>(`${root}/updateSex`, ({ session, body: { sex = '' } }) => {
  if (!['1', '2'].includes(sex)) refuse('请选择性别！');
  session.user.sex = sex;
});

post<{ nickname: string }>(`${root}/updateNickname`, ({ session, body: { nickname = '' } }) => {
  session.user.nickname = text(nickname, 30) || refuse('昵称不能为空！');
});

post<{ signature: string }>(`${root}/updateSignature`, ({ session, body }) => {
  session.user.signature = text(body.signature, 100);
});

post<{ emailAddress: string }>(`${root}/updateMail`, ({ session, body }) => {
  const email = text(body.emailAddress, 50);
  if (email && !/^[^\s@]+@[^\s@]+\.[^\s@]+$/.test(email)) refuse('邮箱格式不正确！');
  session.user.email = email;
});

post<{ logonId: string }>(`${root}/updateLoginId`, ({ session, body }) => {
  const logonId = text(body.logonId, 30);
  if (logonId && isTaken(session.user, { logonId })) refuse('该登录名已被使用！');
  session.user.logonId = logonId;
});

function text(value: unknown, longest: number): string {
  const given = typeof value === 'string' ? value : '';
  return given.length > longest ? refuse(`长度不能超过${longest}个字符！`) : given;
}

function isTaken({ userId }: UserInfo, { logonId }: Pick<UserInfo, 'logonId'>): boolean {
  return users.some((one) => one.userId !== userId && one.logonId === logonId);
}

get(`${root}/region`, ({ session }) => {
  const areas = areasTo(session.user.regionCode);
  return areas.length ? areaPath(areas) : null;
});

type Region = AreaPath & { selectType: number };

/** A located region comes by its names, a picked one by its codes. */
post<Region>(`${root}/updateRegion`, ({ session, body }) => {
  const { selectType, provinceName = '', cityName = '', districtName = '' } = body;
  const areas =
    selectType === 1
      ? areasNamed([provinceName, cityName, districtName])
      : areasTo(body.districtCode ?? '');
  if (areas.length < 3) refuse('没有找到该地区！');
  const area = areaPath(areas);
  const areaNames = areas.map(({ label }) => label).join('');
  Object.assign(session.user, {
    regionCode: area.districtCode,
    regionName: areaNames,
    provinceName: area.provinceName,
    cityName: area.cityName,
  });
  return { areaCode: area.districtCode, areaNames };
});

/** The portrait, from files that the user has stored himself. */
post<{ faceImg: string; faceImgBig: string }>(`${root}/face`, ({ session, body }) => {
  const { faceImg, faceImgBig } = body;
  const { userId } = session.user;
  for (const id of [faceImg, faceImgBig]) {
    const isOwn = files.some((file) => file.fileId === id && file.userId === userId);
    if (!isOwn) refuse('图片不存在，请重新上传！');
  }
  Object.assign(session.user, { faceImg, faceImgBig });
});

/** The code proves that the new number is the user's. */
post<{ mobile: string; smsCode: string }>(`${root}/updateMobile`, ({ session, body }) => {
  const { mobile = '', smsCode } = body;
  if (users.some((one) => one.mobile === mobile)) refuse('该手机号已被使用！');
  useSmsCode(mobile, smsCode);
  Object.assign(session.user, { mobile, mobiles: [mobile] });
});
