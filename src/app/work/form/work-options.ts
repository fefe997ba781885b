// What the forms of work orders offer for the server's codes.

export const warrantyModes = [
  { value: 10, label: '整机保' },
  { value: 20, label: '单次保' },
  { value: 30, label: '人天保' },
];

export const zones = [
  { value: 1, label: '市区' },
  { value: 2, label: '郊县' },
];

/** Whether all fees of an order have been entered. */
export const feesComplete = [
  { value: 2, label: '是' },
  { value: 1, label: '否' },
];

export const priorities = [
  { value: 1, label: '一般' },
  { value: 2, label: '紧急' },
  { value: 3, label: '非常紧急' },
];
