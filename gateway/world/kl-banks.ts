import { ORVB_CUSTOM_ID } from '../../src/app/ops/frame/service-channel.ts';
import { records } from '../records.ts';
import { makerCorp, stations } from './kl-staff.ts';

/** A bank whose machines the maker services, or a branch of one. */
export interface Bank {
  /** Three characters; a branch's begins with those of its head office. */
  bankCode: string;
  bankName: string;
  corpId: string;
  /** The station that serves the branch; head offices have none. */
  serviceBranch?: string;
}

const headNames = [
  '海川 钱江 越州 甬江 瓯江 富春 太湖 秦淮 江宁 姑苏 运河 琅琊',
  '淮海 紫峰 天目 莫干 雁荡 普陀 仙居 南湖 西塘 安吉 桐庐 嵊州',
].flatMap((names) => names.split(' '));

/** The bank with the repair system of its own has a branch in each city, the others in two or three. */
export const banks = records<Bank>(() =>
  headNames.flatMap((name, index) => {
    const bankCode = index ? `B${`${index}`.padStart(2, '0')}` : ORVB_CUSTOM_ID;
    const bankName = `${name}银行`;
    const cities = index
      ? stations.filter((_, place) => place === 0 || place === 3 || place === index)
      : stations;
    return [
      { bankCode, bankName, corpId: makerCorp },
      ...cities.map(({ areaCode, cityName, branchId }) => ({
        bankCode: bankCode + areaCode,
        bankName: `${bankName}${cityName}分行`,
        corpId: makerCorp,
        serviceBranch: branchId,
      })),
    ];
  }),
);

/** The code of the bank to which a branch belongs. */
export function headOf(bankCode: string): string {
  return bankCode.slice(0, 3);
}

export function isHead({ bankCode }: Pick<Bank, 'bankCode'>): boolean {
  return bankCode === headOf(bankCode);
}

export function bankOf(code?: string): Bank | undefined {
  return banks.find(({ bankCode }) => bankCode === code);
}

/** Where the machines of a bank's branch stand. */
export interface Site {
  branchId: string;
  branchName: string;
  /** The code of the bank's branch that the site belongs to. */
  bankCode: string;
  corpId: string;
  serviceBranch: string;
  branchAddress: string;
  branchTel: string;
  contactName: string;
  contactPhone: string;
  /** Who of the bank may go with the engineer: name and phone, joined by a comma. */
  escorts: string[];
}

const quarters = [
  '人民路 高新区 火车站 武林 文晖 朝晖 古荡 三墩 翠苑 滨江 长河 浦沿',
  '彭埠 九堡 笕桥 乔司 临平 塘栖 良渚 瓶窑 闲林 转塘 下沙 瓜沥',
].flatMap((names) => names.split(' '));
const keepers = '汤国庆 方敏 叶青 俞晓峰 姚慧 董洁 傅建华 丁磊 邵颖 余海波'.split(' ');

/** The big bank's branch at the first station has many, any other two. */
export const sites = records<Site>(() => {
  let number = 7000;
  return banks
    .filter((bank) => !isHead(bank))
    .flatMap(({ bankCode, corpId, serviceBranch = '' }, index) =>
      quarters.slice(0, index ? 2 : undefined).map((quarter): Site => {
        const keeper = (place: number) => keepers[(number + place) % keepers.length];
        const phone = (place: number) => `1395710${number + place}`;
        number++;
        return {
          branchId: `${number}`,
          branchName: `${quarter}${number % 5 ? '支行' : '自助银行'}`,
          bankCode,
          corpId,
          serviceBranch,
          branchAddress: `${cityOf(serviceBranch)}市${quarter}大街 ${number % 300} 号`,
          branchTel: `0571-8600${number}`,
          contactName: keeper(0),
          contactPhone: phone(0),
          escorts: [1, 2].map((place) => `${keeper(place)},${phone(place)}`),
        };
      }),
    );
});

/** One whose name the app's user has typed. */
function addSite(bankCode: string, serviceBranch: string, branchName: string): Site {
  const site = {
    branchId: `${8000 + sites.length}`,
    branchName,
    bankCode,
    corpId: makerCorp,
    serviceBranch,
    branchAddress: '',
    branchTel: '',
    contactName: '',
    contactPhone: '',
    escorts: [],
  };
  sites.push(site);
  return site;
}

/** The one of this name, which may be new. */
export function siteNamed(bankCode: string, serviceBranch: string, branchName: string): Site {
  const found = sites.find(
    (site) =>
      site.branchName === branchName &&
      site.serviceBranch === serviceBranch &&
      site.bankCode.startsWith(bankCode),
  );
  return found ?? addSite(bankCode, serviceBranch, branchName);
}

export function siteOf(id?: string): Site | undefined {
  return sites.find(({ branchId }) => branchId === id);
}

export function cityOf(serviceBranch?: string): string {
  return stations.find(({ branchId }) => branchId === serviceBranch)?.cityName ?? '';
}
