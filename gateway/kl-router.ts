import { WendroRight } from '../src/app/core/session/right-codes.ts';
import { get, post, refuse, type SessionCall } from './router.ts';

const root = '/api/wendro/kl';

/** An endpoint of the maker's module, for its own staff alone. */
export function klPost<Body extends object>(
  path: string,
  handler: (call: SessionCall<Body>) => unknown,
): void {
  post<Body>(`${root}/${path}`, (call) => handler(staffOnly(call)));
}

export function klGet(path: string, handler: (call: SessionCall<object>) => unknown): void {
  get(`${root}/${path}`, (call) => handler(staffOnly(call)));
}

function staffOnly<Call extends SessionCall<object>>(call: Call): Call {
  const { rights } = call.session;
  return rights.includes(WendroRight.IS_KL_INTEGRATING) ? call : refuse('您当前的企业没有此权限！');
}
