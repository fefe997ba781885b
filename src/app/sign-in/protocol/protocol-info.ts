// Used by the gateway too: records alone, no imports.

/** A protocol of the service, such as the user agreement. */
export interface ProtocolInfo {
  id: number;
  name: string;
  /** The path of its document on the server. */
  url: string;
  /** The date of its current version. */
  updateDate: string;
  /** Whether the user still has to agree to this version. */
  needSign: boolean;
}
