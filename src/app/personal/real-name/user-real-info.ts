// Used by the gateway too: records alone, no imports.

/** What a user proves by his identity card. */
export interface Identity {
  username: string;
  idCard: string;
}

/** What is proven of a user; a field is missing until it is. The card's number comes masked. */
export interface UserRealInfo extends Partial<Identity> {
  mobile?: string;
  alipay: boolean;
  wx: boolean;
}
