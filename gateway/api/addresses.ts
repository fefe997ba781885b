import type { UserAddress } from '../../src/app/personal/address/user-address.ts';
import { areaPath } from '../../src/app/shared/pickers/area/area.ts';
import { get, post, refuse, remove, type Session } from '../router.ts';
import { address, addresses, type Address } from '../world/addresses.ts';
import { areasTo } from '../world/areas.ts';

const root = '/api/uas/address';

get(`${root}/list`, ({ session }) => addressesOf(session).map(rowOf));

get(`${root}/:addrId`, ({ session, path }) => rowOf(ownAddress(session, path['addrId'])));

post<Address>(`${root}/add`, ({ session, body }) => {
  const last = Math.max(0, ...addresses.map(({ addrId }) => Number(addrId)));
  const { userId } = session.user;
  const added = address(`${last + 1}`, userId, ...checked(body));
  addresses.push(added);
  keepOneDefault(session, added);
});

post<Address>(`${root}/update`, ({ session, body }) => {
  const [district, detail, isDefault] = checked(body);
  const changed = ownAddress(session, body.addrId);
  Object.assign(changed, { district, detail, isDefault });
  keepOneDefault(session, changed);
});

remove(`${root}/:addrId`, ({ session, path }) => {
  const { userId } = session.user;
  const index = addresses.findIndex(
    (one) => one.userId === userId && one.addrId === path['addrId'],
  );
  if (index >= 0) addresses.splice(index, 1);
});

function addressesOf({ user }: Session): Address[] {
  return addresses.filter(({ userId }) => userId === user.userId);
}

function ownAddress(session: Session, id?: string): Address {
  return addressesOf(session).find(({ addrId }) => addrId === id) ?? refuse('地址不存在！');
}

function checked({ district = '', detail = '', isDefault }: Partial<Address>) {
  if (areasTo(district).length < 3) refuse('所在地区不能为空！');
  if (!detail || detail.length > 30) refuse('详细地址长度需要在1-30个字符之间！');
  return [district, detail, isDefault === '1' ? '1' : ''] as const;
}

function keepOneDefault(session: Session, latest: Address): void {
  if (!latest.isDefault) return;
  for (const one of addressesOf(session)) if (one !== latest) one.isDefault = '';
}

function rowOf({ addrId, district, detail, isDefault }: Address): UserAddress {
  const area = areaPath(areasTo(district));
  return {
    addrIdStr: addrId,
    province: area.provinceCode,
    provinceName: area.provinceName,
    city: area.cityCode,
    cityName: area.cityName,
    district,
    districtName: area.districtName,
    detail,
    isDefault,
  };
}
