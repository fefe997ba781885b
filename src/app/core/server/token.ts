// Used by the browser tests too: no imports.

/** The stored session. */
export interface TokenRecord {
  token: string;
  refresh_token: string;
  /** In seconds. */
  expires_in: number;
  /** In epoch milliseconds. */
  expires_date: number;
  scope: string;
  /** Whose it is, once that is known. */
  userId?: string;
  userName?: string;
}

/** What the server's token endpoints answer. */
export interface TokenReply {
  access_token: string;
  refresh_token: string;
  expires_in: number;
  scope: string;
}

export function tokenRecord(reply: TokenReply): TokenRecord {
  const { access_token, refresh_token, expires_in, scope } = reply;
  const expires_date = Date.now() + expires_in * 1000;
  return { token: access_token, refresh_token, expires_in, expires_date, scope };
}
