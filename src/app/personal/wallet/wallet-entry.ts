// Used by the gateway too: records alone, no imports.

/** One movement on the user's account, as texts that are shown as they come. */
export interface WalletEntry {
  /** After it. */
  balance: string;
  addTime: string;
  amt: string;
}
