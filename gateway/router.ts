import { Hono, type Context } from 'hono';
import { bodyLimit } from 'hono/body-limit';
import { cors } from 'hono/cors';
import { readJson, unreadable } from './read-json.ts';
import { sessionOf, type Session } from './session.ts';

export type { Session };

/** What a handler gets. Any field of the body may be missing: it comes from outside. */
export interface Call<Body> {
  body: Partial<Body>;
  /** The named pieces of the path, such as `:workId`. */
  path: Record<string, string | undefined>;
  query: Record<string, string | undefined>;
  headers: Headers;
}

export interface SessionCall<Body> extends Call<Body> {
  session: Session;
}

export const router = new Hono();
// The phone's web view calls from an address of its own.
router.use(cors());
router.use(bodyLimit({ maxSize: 30 * 1024 * 1024, onError: refuseLength }));

/** Reads a request that is too long to its end: the app would take a closed connection for a bad line. */
async function refuseLength({ req, text }: Context): Promise<Response> {
  const { body } = req.raw;
  if (!body?.locked) await body?.pipeTo(new WritableStream());
  return text('Payload Too Large', 413);
}

/** What a handler returns is the reply's `data`; a `Response` goes out as it is. */
export function get(path: string, handler: (call: SessionCall<object>) => unknown): void {
  router.get(path, (context) => answerSession(context, handler));
}

export function post<Body extends object>(
  path: string,
  handler: (call: SessionCall<Body>) => unknown,
): void {
  router.post(path, (context) => answerSession(context, handler));
}

/** Deletes what the path names; what is gone already is no failure. */
export function remove(path: string, handler: (call: SessionCall<object>) => unknown): void {
  router.delete(path, (context) => answerSession(context, handler));
}

/** For the calls that need no signing in. */
export function publicGet(path: string, handler: (call: Call<object>) => unknown): void {
  router.get(path, (context) => answer(context, handler));
}

export function publicPost<Body extends object>(
  path: string,
  handler: (call: Call<Body>) => unknown,
): void {
  router.post(path, (context) => answer(context, handler));
}

class Refusal extends Error {}

/** Ends the call with a text that the app shows to the user. */
export function refuse(text: string): never {
  throw new Refusal(text);
}

/** Success with a text that the app shows, instead of the usual "OK". */
export class Success {
  readonly msg: string;

  constructor(msg: string) {
    this.msg = msg;
  }
}

function answerSession<Body>(
  context: Context,
  handler: (call: SessionCall<Body>) => unknown,
): Response | Promise<Response> {
  const { req } = context;
  const session = sessionOf(req.header('Authorization'), req.header('Common-Params'));
  if (!session) return context.body(null, 401);
  return answer<Body>(context, (call) => handler({ ...call, session }));
}

async function answer<Body>(
  context: Context,
  handler: (call: Call<Body>) => unknown,
): Promise<Response> {
  const { req } = context;
  try {
    const body = await readBody<Body>(context);
    const call = { body, path: req.param(), query: req.query(), headers: req.raw.headers };
    const data = await handler(call);
    if (data instanceof Response) return data;
    if (data instanceof Success) return context.json({ code: 0, msg: data.msg, data: null });
    return context.json({ code: 0, msg: 'OK', data: data ?? null });
  } catch (error) {
    if (error instanceof Refusal) return context.json({ code: 1, msg: error.message, data: null });
    throw error;
  }
}

/** JSON, URL-encoded and multipart bodies all come as one record. */
async function readBody<Body>({ req }: Context): Promise<Partial<Body>> {
  if (req.method === 'GET') return {};
  const type = req.header('Content-Type') ?? '';
  if (type.includes('json')) return readJson<Partial<Body>>(await req.text());
  if (!type.includes('form')) return { text: await req.text() } as Body;
  return (await req.parseBody().catch(unreadable)) as Body;
}
