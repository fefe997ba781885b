// Used by the gateway too: records and codes alone, no imports.

/** A field that a corporation has added to one of its forms. */
export interface CustomField {
  fieldId: string;
  fieldName: string;
  /** One of `FieldType`. */
  fieldType: number;
  /** "Y": must be filled in. */
  required: string;
  /** What there is to choose from. */
  customFieldDataSourceList?: CustomFieldDataSource[] | null;
}

export interface CustomFieldDataSource {
  /** What the option is called, and what is stored of it. */
  sourceValue: string;
  /** "N": can't be ticked any more. */
  enabled: string;
}

/** A field as it was filled in. */
export interface CustomFieldData {
  fieldId: string;
  fieldValue: string;
}

/** The forms that can have such fields. */
export const CustomFormType = { WORK_REQUEST: 10, FINISH: 90 } as const;

/** How a field is filled in. */
export const FieldType = {
  TEXT: 10,
  LONG_TEXT: 20,
  SELECT: 30,
  MULTI_SELECT: 40,
  RADIO: 50,
  CHECKBOX: 60,
  DATE: 70,
  TIME: 80,
  /** These three are typed as texts too, and any text passes. */
  NUMBER: 90,
  PHONE: 100,
  EMAIL: 110,
} as const;
