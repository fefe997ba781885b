import type { AreaPath } from '../shared/pickers/area/area';

interface Verification {
  corpName: string;
  cityInfo: AreaPath;
  address: string;
  /** Up to twenty digits. */
  creditCode: string;
  larName: string;
  larIdCard: string;
  licenseFileId: string;
}

/**
 * What the server is told, as JSON. It takes the credit code as a number, and one of JavaScript's
 * would lose the last of its digits: they are written as they were entered.
 */
export function verifyBody(corpId: string, entered: Verification): string {
  const { corpName, cityInfo, address, larName, larIdCard, licenseFileId } = entered;
  const creditCode = entered.creditCode.replace(/^0+(?=\d)/, '');
  const proof = { creditCode, larName, larIdCard, licenseFileId };
  const body = JSON.stringify({ corpId, corpName, city: cityInfo.cityCode, address, ...proof });
  return body.replace(`"creditCode":"${creditCode}"`, `"creditCode":${creditCode}`);
}
