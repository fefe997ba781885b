// Used by the gateway too: constants alone, no imports.

/** By which way a repair request came to the maker. */
export const ServiceChannel = {
  /** The bank customer's own. */
  ORVB: '1',
  ONLINE_REPAIR: '2',
} as const;

/** The `customId` of the bank customer. */
export const ORVB_CUSTOM_ID = 'AAA';
