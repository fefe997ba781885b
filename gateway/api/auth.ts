import { publicPost, refuse } from '../router.ts';
import { signIn, tokens } from '../session.ts';
import { users } from '../world/users.ts';

publicPost<{ mobile: string; password: string }>('/api/auth/oauth/mobile/token', ({ body }) => {
  const user = users.find((one) => one.mobile === body.mobile && one.password === body.password);
  return signIn(user ?? refuse('账号或密码错误！'));
});

/** The old access token lives on until it expires: calls that are under way still carry it. */
publicPost<{ refresh_token: string }>('/api/auth/oauth/token', ({ body }) => {
  const token = tokens.find(({ refresh_token }) => refresh_token === body.refresh_token);
  const user = users.find(({ userId }) => userId === token?.userId);
  if (!token || !user) refuse('登录已过期，请重新登录！');
  token.refresh_token = '';
  return signIn(user);
});

publicPost<{ token: string }>('/api/auth/oauth/remove/token', ({ body }) => {
  const index = tokens.findIndex(({ access_token }) => access_token === body.token);
  if (index >= 0) tokens.splice(index, 1);
});
