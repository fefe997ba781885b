export const upgrades = [
  { value: 'Y', label: '有' },
  { value: 'N', label: '无' },
];

export const yesOrNo = [
  { value: 'Y', label: '是' },
  { value: 'N', label: '否' },
];
