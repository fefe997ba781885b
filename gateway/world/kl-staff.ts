// No records, since the accounts are made from this.

/** A service station of the maker. */
export interface Station {
  branchId: string;
  branchName: string;
  corpId: string;
  cityName: string;
  /** The code of the station's city. */
  areaCode: string;
  manager: string;
  engineers: string[];
}

export interface Employee {
  userId: string;
  userName: string;
}

export const makerCorp = '4';

/** A manager leads the stations of a region; each has two engineers. */
const regions = [
  { manager: '1007 赵磊', cities: '330100 杭州 330400 嘉兴 330500 湖州' },
  { manager: '1011 孙丽娟', cities: '330200 宁波 330900 舟山 330600 绍兴' },
  { manager: '1101 罗永辉', cities: '330300 温州 331000 台州 331100 丽水' },
  { manager: '1102 唐晓梅', cities: '330700 金华 330800 衢州 361100 上饶' },
  { manager: '1103 邓国平', cities: '320100 南京 321100 镇江 321000 扬州' },
  { manager: '1104 梁雪芬', cities: '320500 苏州 320200 无锡 320400 常州' },
  { manager: '1105 宋立新', cities: '320600 南通 321200 泰州 320900 盐城' },
  { manager: '1106 韩志宏', cities: '320300 徐州 320700 连云港 320800 淮安' },
];

const surnames = [...'林周吴徐胡朱高郭何马谢许沈曾彭苏卢蒋蔡贾丁魏薛'];
const givenNames = '海涛 建平 文彬 晓东 振华 永康 国栋 家明 少波 志远 立群 一鸣 俊峰'.split(' ');

/** Two who also have accounts to sign in with at the start. */
const firstEngineers: Record<string, Employee | undefined> = {
  杭州: { userId: '1001', userName: '李伟' },
  宁波: { userId: '1012', userName: '黄志刚' },
};

function person(text: string): Employee {
  const [userId, userName] = text.split(' ');
  return { userId, userName };
}

export const managers = regions.map(({ manager }) => person(manager));

const staffed = regions.flatMap(({ manager, cities }, region) =>
  [...cities.matchAll(/(\d+) (\S+)/g)].map(([, areaCode, cityName], place) => {
    const index = region * 3 + place;
    const engineers = [0, 1].map((seat): Employee => {
      const number = index * 2 + seat;
      const userName = surnames[number % surnames.length] + givenNames[number % givenNames.length];
      const first = seat ? undefined : firstEngineers[cityName];
      return first ?? { userId: `${1201 + number}`, userName };
    });
    return { index, cityName, areaCode, manager: person(manager).userId, engineers };
  }),
);

export const engineers = staffed.flatMap((station) => station.engineers);

export function isEngineer(id: string): boolean {
  return engineers.some(({ userId }) => userId === id);
}

/** The first one is also a branch in the platform's own work orders. */
export const stations: readonly Station[] = staffed.map(({ index, engineers, ...station }) => ({
  ...station,
  branchId: `${33 + index}`,
  branchName: `Kelvo${station.cityName}服务站`,
  corpId: makerCorp,
  engineers: engineers.map(({ userId }) => userId),
}));
