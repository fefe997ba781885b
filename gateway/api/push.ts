import { records } from '../records.ts';
import { post, refuse } from '../router.ts';

/** The phones on which users get their pushes. */
const aliases = records<{ userId: string; registrationId: string }>(() => []);

post<{ registrationId: string }>('/api/push/alias/setAlias', ({ session, body }) => {
  const { registrationId = refuse('缺少设备标识！') } = body;
  const { userId } = session.user;
  const phone = aliases.find((one) => one.registrationId === registrationId);
  if (phone) phone.userId = userId;
  else aliases.push({ userId, registrationId });
});
