import { post } from '../router.ts';
import { customFields } from '../world/custom-fields.ts';

/** Whoever reports a machine for a bank fills in the bank's fields, so these are open to all. */
post<{ corpId: string; formType: number }>('/api/wendro/custom-field/list', ({ body }) =>
  customFields.filter(
    ({ corpId, formType }) => corpId === body.corpId && formType === Number(body.formType),
  ),
);
