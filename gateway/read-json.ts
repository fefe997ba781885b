import { HTTPException } from 'hono/http-exception';

/** Reads a record from a text that comes from outside. If it holds none, the call is refused. */
export function readJson<Content extends object>(text: string): Content {
  try {
    const content: unknown = JSON.parse(text, keepDigits);
    if (content && typeof content === 'object') return content as Content;
  } catch {
    // Refused below.
  }
  return unreadable();
}

/** A whole number that JavaScript would round comes as its text. */
function keepDigits(_key: string, value: unknown, ...[context]: { source: string }[]): unknown {
  return Number.isInteger(value) && !Number.isSafeInteger(value) ? context.source : value;
}

export function unreadable(): never {
  throw new HTTPException(400, { message: 'The request is not readable.' });
}
