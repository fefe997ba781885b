// Used by the gateway too: constants alone, no imports.

/** What a demander can switch on for the screens of his work orders, by the ids of the items. */
export const ConfigItem = {
  FINISH_REQUIRE_BRAND: 1,
  FINISH_REQUIRE_MODEL: 2,
  FINISH_REQUIRE_SPECIFICATION: 3,
  WORK_ADD_REQUIRE_CHECK_WORK_CODE: 4,
  WORK_ADD_NEED_QUOTE: 6,
  WORK_ADD_REQUIRE_DEVICE_BRANCH: 7,
  WORK_ADD_ALLOW_CREATE_CUSTOM: 8,
  WORK_ADD_ALLOW_CREATE_DEVICE_BRANCH: 9,
  /** No switch, but the text with which a new order's number begins: see `SerialTemplate`. */
  CHECK_WORK_CODE_TEMPLATE: 10,
  WORK_ADD_ALLOW_CREATE_MODEL: 11,
  WORK_ADD_ALLOW_CREATE_SPECIFICATION: 12,
  FINISH_ALLOW_CREATE_SPECIFICATION: 13,
  FINISH_ALLOW_CREATE_MODEL: 14,
  WORK_SHOW_PRODUCT_CODE: 15,
  WORK_SHOW_PRODUCT_NAME: 16,
  CLAIM_REQUIRE_ADDRESS: 17,
  WORK_REQUIRE_PHONE_CONFIRM: 18,
  GO_REQUIRE_GO_ADDRESS: 19,
  GO_NEED_NAVIGATION_ROUTE: 20,
  SIGN_REQUIRE_SIGN_ADDRESS: 21,
  FINISH_REQUIRE_CUSTOM_SIGN: 22,
  FINISH_REQUIRE_FINISH_ADDRESS: 23,
  GO_REQUIRE_KMS: 32,
  FINISH_CHECK_WARE_NUM: 33,
  WORK_ALLOW_REMOTE_FINISH: 34,
  FINISH_REQUIRE_SERVICE_ITEM: 35,
} as const;

/** The values of a switch. */
export const ConfigItemValue = { ALLOW: '2', NOT_ALL: '1' } as const;

// What each kind of screen asks for, by the ids above.
export const workAddDataItemIdList = [4, 6, 7, 8, 9, 10, 11, 12];
export const finishDataItemIdList = [1, 2, 3, 13, 14, 22, 23, 33, 32, 35];
export const supplementItemIdList = [22];
export const claimDataItemIdList = [17];
export const engineerGoDataItemIdList = [19, 20, 32];
export const signDataItemIdList = [21];
export const workDetailDataItemIdList = [15, 16, 34, 18];
