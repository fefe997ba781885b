/** What a demander can switch on for the details of his orders. */
export const ConfigItem = {
  WORK_SHOW_PRODUCT_CODE: 15,
  WORK_SHOW_PRODUCT_NAME: 16,
  CLAIM_REQUIRE_ADDRESS: 17,
  WORK_REQUIRE_PHONE_CONFIRM: 18,
  WORK_ALLOW_REMOTE_FINISH: 34,
} as const;
