import type { Pager } from '../../src/app/core/server/server-reply.ts';
import { pageOf } from '../records.ts';
import { post } from '../router.ts';
import { brands, faultTypes, models, specifications } from '../world/catalogue.ts';
import { demanderOf } from '../world/demanders.ts';
import { deviceClasses } from '../world/devices.ts';
import { contains } from '../world/matching.ts';

/** Every demander works with all classes. */
post('/api/device/device-class/list', () => deviceClasses);

interface SpecificationQuery extends Pager {
  smallClassId: string;
  matchFilter: string;
}

post<SpecificationQuery>('/api/device/device-specification/query', ({ body }) => {
  const found = specifications
    .filter(({ smallClassId }) => smallClassId === body.smallClassId)
    .filter(({ name }) => contains(name, body.matchFilter));
  return pageOf(found, body);
});

post('/api/device/device-brand/list', () => brands);

interface BrandQuery {
  smallClassId: string;
  /** The demander. */
  corp: string;
}

/** The brands that make machines of the class, with their models of it; without a class, all. */
post<BrandQuery>('/api/device/device-brand/brand/model/list', ({ session, body }) => {
  demanderOf(session, body.corp);
  const offered = models.filter(
    ({ smallClassId }) => !body.smallClassId || smallClassId === body.smallClassId,
  );
  return brands
    .map((brand) => ({
      ...brand,
      deviceModelDtoList: offered.filter(({ brandId }) => brandId === brand.id),
    }))
    .filter(({ deviceModelDtoList }) => deviceModelDtoList.length);
});

post<{ demanderCorp: string }>('/api/wendro/fault-type/list', ({ session, body }) => {
  const demander = demanderOf(session, body.demanderCorp);
  return faultTypes.filter(({ demanderCorp }) => demanderCorp === demander);
});
