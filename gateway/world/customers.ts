/*
 * Seeds two linked tables: the customers of each demander, and the branches where their machines
 * stand. A branch points to its customer by `customId`, and the customer to its demander, which is
 * how a machine's demander is found. Generated rows take their ids from their position, and
 * devices.ts numbers machines by a branch's position too. Inserting or reordering rows therefore
 * renumbers what follows.
 */
import { records } from '../records.ts';

/** Who owns the machines that a demander has serviced. */
export interface Customer {
  customId: string;
  /**
   * The same corporation as `customCorp` where a bank is its own customer, as in the first two
   * rows.
   */
  demanderCorp: string;
  customCorp: string;
  customCorpName: string;
}

/** Small banks whose machines the big one looks after. */
const partnerBanks = [
  '钱江商业银行股份有限公司杭州经济技术开发区支行',
  ...named('银行', '西溪 富春 临江 新安江 运河 苕溪 南浦 越州'),
  ...named('农村合作银行', '桐庐 建德 淳安 安吉 德清 长兴 诸暨 嵊州 新昌 龙游 江山 开化'),
  ...named('村镇银行', '塘栖 瓶窑 临浦 瓜沥'),
];

/**
 * Splits at single spaces and adds the kind to each place: '西溪 富春' with '银行' gives 西溪银行 and 富春银行.
 * Being a function declaration it is hoisted, so the list above can already call it.
 */
function named(kind: string, places: string): string[] {
  return places.split(' ').map((place) => place + kind);
}

/**
 * Partner banks count on from 211 for the customer and 31 for its corporation. 西溪银行, at index 1,
 * becomes customer 212 of corporation 32.
 */
export const customers = records<Customer>(() => [
  { customId: '201', demanderCorp: '1', customCorp: '1', customCorpName: '东海银行' },
  { customId: '202', demanderCorp: '2', customCorp: '2', customCorpName: '江南农商银行' },
  { customId: '203', demanderCorp: '2', customCorp: '23', customCorpName: '良渚村镇银行' },
  ...partnerBanks.map((customCorpName, index) => ({
    customId: `${211 + index}`,
    demanderCorp: '1',
    customCorp: `${31 + index}`,
    customCorpName,
  })),
]);

/** Where a customer's machines stand. */
export interface DeviceBranch {
  branchId: string;
  branchName: string;
  customId: string;
  contactName: string;
  contactPhone: string;
  /**
   * Only the six-digit code; the readable name of the district stays at the start of `address`.
   */
  district: string;
  address: string;
  /** The branch to which it belongs. */
  upperBranchId?: string;
}

/** The head branches of some districts; the others there belong to them. */
const heads: Record<string, string | undefined> = {
  330102: '401',
  330105: '405',
  330106: '409',
  330108: '403',
};

/**
 * District with its code, place, and contact person. Ids run from 411 in this order, so 彭埠 must
 * stay first: 九堡 names 411 as its upper branch. Districts without an entry in `heads` leave their
 * branches without an upper one.
 */
const suburbs = [
  ['330102 杭州市上城区', '彭埠', '汤丽娟'],
  ['330102 杭州市上城区', '九堡', '蒋国庆'],
  ['330102 杭州市上城区', '笕桥', '方志明'],
  ['330105 杭州市拱墅区', '朝晖', '叶青'],
  ['330105 杭州市拱墅区', '半山', '俞晓峰'],
  ['330105 杭州市拱墅区', '祥符', '姚慧'],
  ['330106 杭州市西湖区', '翠苑', '董洁'],
  ['330106 杭州市西湖区', '古荡', '傅建华'],
  ['330106 杭州市西湖区', '三墩', '丁磊'],
  ['330106 杭州市西湖区', '转塘', '邵颖'],
  ['330108 杭州市滨江区', '长河', '余海波'],
  ['330108 杭州市滨江区', '浦沿', '诸葛静'],
  ['330109 杭州市萧山区', '临浦', '来国强'],
  ['330109 杭州市萧山区', '瓜沥', '楼芳'],
  ['330110 杭州市余杭区', '闲林', '祝伟'],
  ['330110 杭州市余杭区', '瓶窑', '骆敏'],
  ['330113 杭州市临平区', '塘栖', '钟雪'],
  ['330113 杭州市临平区', '乔司', '葛亮'],
];

export const deviceBranches = records<DeviceBranch>(() => [
  branch(401, '201', '城东支行自助网点', '周敏', '330102 杭州市上城区庆春东路 66 号一层自助银行'),
  branch(402, '202', '下沙高教园区支行', '沈国良', '330114 杭州市钱塘区学源街 258 号南门营业厅旁'),
  branch(403, '201', '滨江支行', '何佳', '330108 杭州市滨江区江南大道 3588 号'),
  branch(404, '202', '临平支行', '吴晓东', '330113 杭州市临平区迎宾路 501 号'),
  branch(405, '201', '文晖支行', '徐敏慧', '330105 杭州市拱墅区文晖路 290 号'),
  branch(406, '203', '良渚文化村营业所', '郑凯', '330110 杭州市余杭区玉鸟路 10 号'),
  branch(407, '201', '火车东站离行式自助服务区', '金伟民', '330102 杭州市上城区天城路 1 号'),
  branch(408, '202', '萧山机场自助银行', '潘晓燕', '330109 杭州市萧山区空港大道到达层 3 号门'),
  branch(409, '201', '西溪支行', '陆文婷', '330106 杭州市西湖区文二西路 738 号'),
  branch(410, '202', '苏州吴江支行', '顾建明', '320509 苏州市吴江区中山北路 1088 号'),
  ...suburbs.map(([district, place, contactName], index) => ({
    ...branch(
      411 + index,
      '201',
      `${place}支行`,
      contactName,
      `${district}${place}路 ${index * 7 + 12} 号`,
    ),
    // One of them has a branch of its own.
    upperBranchId: place === '九堡' ? '411' : heads[district.slice(0, 6)],
  })),
]);

/** The place: the code of its district, then the address. */
function branch(id: number, customId: string, branchName: string, contactName: string, at: string) {
  // Only the first space separates code and address, since addresses contain spaces themselves.
  // '330102 杭州市上城区彭埠路 12 号' gives 330102 and '杭州市上城区彭埠路 12 号'.
  const [district] = at.split(' ', 1);
  return {
    branchId: `${id}`,
    branchName,
    customId,
    contactName,
    contactPhone: `1380000${id}2`,
    district,
    address: at.slice(district.length + 1),
  };
}
