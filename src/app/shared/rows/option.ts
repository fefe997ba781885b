// Used by the gateway too: no imports.

export interface Option<Value> {
  value: Value;
  label: string;
}

/** The server's codes for these answers, wherever it doesn't use numbers. */
export const yesOrNo: readonly Option<string>[] = [
  { value: 'Y', label: '是' },
  { value: 'N', label: '否' },
];
