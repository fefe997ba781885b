import { FieldType } from './custom-field';

interface Format {
  store: (value: string) => string;
  show: (stored: string) => string;
}

/** Dates and times are stored without leading zeros, times with blanks and seconds. */
const formats: Partial<Record<number, Format>> = {
  [FieldType.DATE]: {
    store: (value) => value.split('-').map(Number).join('-'),
    show: (stored) => twoDigits(stored.split('-')).join('-'),
  },
  [FieldType.TIME]: {
    store: (value) => {
      const [hours, minutes, seconds = 0] = value.split(':').map(Number);
      return [hours, minutes, seconds].join(': ');
    },
    show: (stored) =>
      twoDigits(stored.split(':'))
        .join(':')
        .replace(/^(..:..):00$/, '$1'),
  },
};

/** What is stored of a field: "2024-03-05" becomes "2024-3-5", "09:05" becomes "9: 5: 0". */
export function toStored(fieldType: number, value: string): string {
  return formats[fieldType]?.store(value) ?? value;
}

/** What the form shows of a stored field, which may have been left empty elsewhere. */
export function fromStored(fieldType: number, stored?: string | null): string {
  if (!stored) return '';
  return formats[fieldType]?.show(stored) ?? stored;
}

function twoDigits(numbers: string[]): string[] {
  return numbers.map((number) => number.trim().padStart(2, '0'));
}
