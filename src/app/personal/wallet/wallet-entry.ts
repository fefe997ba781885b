// Used by the gateway too: records alone, no imports.

/** One movement on the user's account, as texts that are shown as they come. */
export interface WalletEntry {
  /** The balance after the movement. */
  balance: string;
  addTime: string;
  amt: string;
}
