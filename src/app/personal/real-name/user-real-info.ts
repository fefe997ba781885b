// Used by the gateway too: records alone, no imports.

/** What is proven of a user; a field is missing until it is. */
export interface UserRealInfo {
  mobile?: string | null;
  /** As the server shows it: masked. */
  idCard?: string | null;
  username: string;
  alipay: boolean;
  wx: boolean;
}
