/** A text that `localDate` reads, or the date itself. */
export type DateLike = string | number | Date;

/** Reads a date text of the server, such as "2024-03-05 09:07:00.0", in the phone's time zone. */
export function localDate(value: DateLike): Date {
  // Browsers read "2024-03-05" as midnight in London, but "2024/03/05" as midnight here.
  const isPlain = typeof value === 'string' && !value.includes('T');
  return new Date(isPlain ? value.replace(/-/g, '/').split('.')[0] : value);
}

/** A time text of the server without its seconds, as times are shown and entered. */
export function toMinute(time: string): string;
export function toMinute(time?: string | null): string | undefined;
export function toMinute(time?: string | null): string | undefined {
  return time?.slice(0, 16);
}

const units = {
  y: 'FullYear',
  year: 'FullYear',
  M: 'Month',
  month: 'Month',
  d: 'Date',
  day: 'Date',
  h: 'Hours',
  hour: 'Hours',
  m: 'Minutes',
  minute: 'Minutes',
  s: 'Seconds',
  second: 'Seconds',
} as const;

const sizes = [
  { unit: 'B', decimals: 0 },
  { unit: 'KB', decimals: 0 },
  { unit: 'MB', decimals: 1 },
  { unit: 'GB', decimals: 2 },
];

const office = 'application/vnd.openxmlformats-officedocument';
const mimeTypes: Readonly<Record<string, string | undefined>> = {
  txt: 'text/plain',
  docx: `${office}.wordprocessingml.document`,
  doc: 'application/msword',
  pptx: `${office}.presentationml.presentation`,
  ppt: 'application/vnd.ms-powerpoint',
  xlsx: `${office}.spreadsheetml.sheet`,
  xls: 'application/vnd.ms-excel',
  zip: 'application/x-zip-compressed',
  rar: 'application/octet-stream',
  jpg: 'image/jpeg',
  png: 'image/png',
};

const wordSigns = '0123456789abcdefghijklmnopqrstuvwxyzABCDEFGHIJKLMNOPQRSTUVWXYZ';

/**
 * A phone number without what comes along when it is copied: blanks, invisible signs and, in a mobile
 * number, "+86" and dashes. A landline keeps the dash behind its area code. Wide digits become plain ones.
 */
export function plainNumber(text: string): string {
  const copied = Utils.escapeSpace(Utils.escapeSpecialChar(text.normalize('NFKC')));
  const number = copied.replace(/^\+86-?(?=1[3-9])/, '');
  return /^1[3-9]/.test(number) ? number.replaceAll('-', '') : number;
}

/** What a search for people sends: a name as it was typed, a number by `plainNumber`. */
export function nameOrNumber(text: string): string {
  return /\p{L}/u.test(text) ? text : plainNumber(text);
}

/** Date texts, all in the phone's time zone, and small helpers for texts and files. */
export class Utils {
  /** Fills "yyyy", "MM", "dd", "hh" (or "HH", both of 24 hours), "mm" and "ss"; the year always comes first. */
  static fmtDate(date: Date, pattern: string): string {
    const [first = '', second = ''] = pattern.trim().split(/\s+/);
    const [day, time] = second || /[yMd]/.test(first) ? [first, second] : ['', first];
    const dateText = join(day.match(/[^yMd]/), [
      day.includes('yyyy') && `${date.getFullYear()}`,
      day.includes('MM') && twoDigits(date.getMonth() + 1),
      day.includes('dd') && twoDigits(date.getDate()),
    ]);
    const timeText = join(time.match(/[^hHms]/), [
      /hh|HH/.test(time) && twoDigits(date.getHours()),
      time.includes('mm') && twoDigits(date.getMinutes()),
      time.includes('ss') && twoDigits(date.getSeconds()),
    ]);
    return `${dateText} ${timeText}`.trim();
  }

  static readonly fmtYMDHMS = format('yyyy-MM-dd hh:mm:ss');
  static readonly fmtYMDHM = format('yyyy-MM-dd hh:mm');
  static readonly fmtMDHM = format('MM-dd hh:mm');
  static readonly fmtY = format('yyyy');
  static readonly fmtYMD = format('yyyy-MM-dd');
  static readonly fmtMD = format('MM/dd');
  static readonly fmtHm = format('HH:mm');

  /** With a year of two digits: "24/03/05". */
  static fmtYYMD(date: Date): string {
    return Utils.fmtDate(date, 'yyyy/MM/dd').slice(2);
  }

  static getYMDHMS(): string {
    return Utils.fmtYMDHMS(new Date());
  }

  static getYMD(): string {
    return Utils.fmtYMD(new Date());
  }

  static getYM(): string {
    return Utils.fmtDate(new Date(), 'yyyy-MM');
  }

  static getY(): string {
    return Utils.fmtY(new Date());
  }

  /** The same day of last month, or that month's last day when it is shorter. */
  static getLastMonthToday(): string {
    const date = new Date();
    const today = date.getDate();
    date.setMonth(date.getMonth() - 1);
    if (date.getDate() !== today) date.setDate(0);
    return Utils.fmtYMD(date);
  }

  /** Adds to a date text and gives it with its time; "invalid" for a unit or a date that is none. */
  static addDate(text: string, unit: string, amount: number): string {
    const date = Utils.addDate2(localDate(text), unit, amount);
    return date && !isNaN(date.getTime()) ? Utils.fmtYMDHMS(date) : 'invalid';
  }

  /** Changes the date itself; what runs past the end of a field carries into the next one. */
  static addDate2(date: Date, unit: string, amount: number): Date | undefined {
    if (!Object.hasOwn(units, unit)) return undefined;
    const field = units[unit as keyof typeof units];
    date[`set${field}`](date[`get${field}`]() + amount);
    return date;
  }

  /** As short as it is clear: the time of today, the day of this year. */
  static formatDateinfo(value: DateLike): string {
    const date = localDate(value);
    if (isNaN(date.getTime())) return '';
    if (Utils.fmtYMD(date) === Utils.getYMD()) return Utils.fmtHm(date);
    return Utils.fmtY(date) === Utils.getY() ? Utils.fmtMDHM(date) : Utils.fmtYMDHM(date);
  }

  static randomWord(length: number): string {
    return Array.from(
      { length },
      () => wordSigns[Math.floor(Math.random() * wordSigns.length)],
    ).join('');
  }

  /** "1.5 MB"; empty for what is no number. */
  static formatFileSize(size: number | string | null | undefined): string {
    let number = parseFloat(`${size}`);
    if (isNaN(number)) return '';
    let index = 0;
    for (; number >= 1024 && index < sizes.length - 1; index++) number /= 1024;
    const { unit, decimals } = sizes[index];
    return `${Number(number.toFixed(decimals))} ${unit}`;
  }

  static getFileMimeType(extension: string): string {
    return mimeTypes[extension] ?? `application/${extension}`;
  }

  /** The extension in lower case, without the point. */
  static getFileType(name: string): string {
    return name.includes('.') ? name.slice(name.lastIndexOf('.') + 1).toLowerCase() : '';
  }

  static getFileName(path: string): string {
    return path.slice(path.lastIndexOf('/') + 1).toLowerCase();
  }

  /** Takes out the invisible signs that come along when a number is copied from the phone's contacts. */
  static escapeSpecialChar(text: string): string {
    return text.replace(/[\u202c\u202d]/g, '').replace(/\u2006/g, ' ');
  }

  static escapeSpace(text: string): string {
    return text.replace(/\s/g, '');
  }

  /** Whether there is a Chinese character in it. */
  static isChinese(text: string): boolean {
    return /[\u4e00-\u9fa5]/.test(text);
  }

  static isInteger(text: string): boolean {
    return /^-?\d+$/.test(text);
  }
}

function format(pattern: string) {
  return (date: Date): string => Utils.fmtDate(date, pattern);
}

function twoDigits(number: number): string {
  return `${number}`.padStart(2, '0');
}

function join(separator: RegExpMatchArray | null, fields: (string | false)[]): string {
  return fields.filter((field) => field !== false).join(separator?.[0] ?? '');
}
