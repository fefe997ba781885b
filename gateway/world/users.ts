import type { UserInfo } from '../../src/app/core/session/user.ts';
import { records } from '../records.ts';
import { engineers, makerCorp, managers, type Employee } from './kl-staff.ts';
import { roles } from './roles.ts';

export interface User extends UserInfo {
  /** Empty while the account has none. */
  password: string;
  /** The corporations that the user belongs to, with his role there. */
  corps: { corpId: string; role: keyof typeof roles }[];
}

/** The password of every seeded account. */
export const demoPassword = 'qorra123';

/** Engineers who work from a customer's premises and belong to no branch. */
const stationedEngineers = [
  ['张磊', '王强', '吴俊杰', '郑伟峰', '冯伟', '蒋文斌', '沈浩', '韩冬', '杨帆', '朱明'],
  ['秦峰', '许峰', '何勇', '吕志远', '施宏', '孔令军', '曹阳', '金鑫', '陶然', '高翔'],
].flat();

export const users = records<User>(() => [
  {
    ...user('1001', '李伟', '13800000001', [
      { corpId: '3', role: 'engineer' },
      { corpId: '4', role: 'maker' },
    ]),
    logonId: 'liwei_hz',
    email: 'liwei.hangzhou@qorra.example',
    signature: '设备不停，我就不停',
  },
  user('1002', '陈志强', '13800000002', [{ corpId: '3', role: 'engineer' }]),
  user('1003', '王芳', '13800000003', [{ corpId: '3', role: 'dispatcher' }]),
  user('1004', '陈建国', '13800000004', [
    { corpId: '3', role: 'manager' },
    { corpId: '5', role: 'manager' },
  ]),
  user('1005', '周敏', '13800000005', [{ corpId: '1', role: 'customer' }]),
  user('1006', '徐丽', '13800000006', [{ corpId: '2', role: 'customer' }]),
  user('1007', '赵磊', '13800000007', [{ corpId: '4', role: 'maker' }]),
  user('1008', '刘洋', '13800000008', [{ corpId: '3', role: 'engineer' }]),
  user('1009', '孙涛', '13800000009', [{ corpId: '3', role: 'engineer' }]),
  // New here: signs in by SMS code, has to agree to the protocols and has no password yet.
  user('1010', '郑凯', '13800000010', [{ corpId: '3', role: 'engineer' }], ''),
  employee({ userId: '1011', userName: '孙丽娟' }, 'maker'),
  employee({ userId: '1012', userName: '黄志刚' }, 'makerEngineer'),
  ...stationedEngineers.map((userName, index) =>
    user(`${1021 + index}`, userName, `${13800000021 + index}`, [
      { corpId: '3', role: 'engineer' },
    ]),
  ),
  ...managers.filter(isFurther).map((one) => employee(one, 'maker')),
  ...engineers.filter(isFurther).map((one) => employee(one, 'makerEngineer')),
]);

/** Whether he isn't among the accounts that are told at the start. */
function isFurther({ userId }: Employee): boolean {
  return userId > '1100';
}

/** An account of the maker's staff. */
function employee({ userId, userName }: Employee, role: 'maker' | 'makerEngineer'): User {
  const mobile = `${13799999000 + Number(userId)}`;
  return user(userId, userName, mobile, [{ corpId: makerCorp, role }]);
}

export function belongsTo(corpId: string, { corps }: User): boolean {
  return corps.some((one) => one.corpId === corpId);
}

/** An account as registration makes it, or a seeded one. */
export function user(
  userId: string,
  userName: string,
  mobile: string,
  corps: User['corps'],
  password = demoPassword,
): User {
  return {
    userId,
    username: mobile,
    userName,
    nickname: userName,
    logonId: '',
    mobile,
    mobiles: [mobile],
    email: '',
    sex: ['王芳', '周敏', '徐丽', '孙丽娟'].includes(userName) ? '2' : '1',
    signature: '',
    regionCode: '330102',
    regionName: '浙江省杭州市上城区',
    provinceName: '浙江省',
    cityName: '杭州市',
    faceImg: '0',
    faceImgBig: '0',
    isUserReal: password !== '',
    existPassword: password !== '',
    password,
    corps,
  };
}
