import { records } from '../records.ts';

/** Who owns the machines that a demander has serviced. */
export interface Customer {
  customId: string;
  demanderCorp: string;
  customCorp: string;
  customCorpName: string;
}

export const customers = records<Customer>(() => [
  { customId: '201', demanderCorp: '1', customCorp: '1', customCorpName: '东海银行' },
  { customId: '202', demanderCorp: '2', customCorp: '2', customCorpName: '江南农商银行' },
  { customId: '203', demanderCorp: '2', customCorp: '23', customCorpName: '良渚村镇银行' },
]);

/** Where a customer's machines stand. */
export interface DeviceBranch {
  branchId: string;
  branchName: string;
  customId: string;
  contactName: string;
  contactPhone: string;
  district: string;
  address: string;
}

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
]);

/** The place: the code of its district, then the address. */
function branch(id: number, customId: string, branchName: string, contactName: string, at: string) {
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
