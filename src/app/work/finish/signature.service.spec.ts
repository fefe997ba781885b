import { TestBed } from '@angular/core/testing';
import { SignatureService } from './signature.service';

const day = 86_400_000;
const now = new Date('2027-01-20T08:00:00Z');

/** Signatures of one contact, or of others, by their age in days. */
function store(...entries: [phone: string, img: string, age: number][]): void {
  const list = entries.map(([phone, img, age]) => ({
    phone,
    img,
    time: new Date(now.getTime() - age * day).toISOString(),
  }));
  localStorage.setItem('signature', JSON.stringify(list));
}

function stored(): string[] {
  const list = JSON.parse(localStorage.getItem('signature') ?? '[]') as { img: string }[];
  return list.map(({ img }) => img);
}

let signatures: SignatureService;

beforeEach(() => {
  vi.useFakeTimers({ now });
  localStorage.clear();
  signatures = TestBed.inject(SignatureService);
});
afterEach(() => vi.useRealTimers());

it.each<[string, [string, string, number][], string, string[]]>([
  ['one of nine days still counts', [['1', 'a', 9]], 'a', ['a']],
  ['one of ten days goes', [['1', 'a', 10]], '', []],
  [
    'the older of two counts',
    [
      ['1', 'a', 5],
      ['1', 'b', 1],
    ],
    'a',
    ['a', 'b'],
  ],
  [
    'a valid one counts behind an expired one',
    [
      ['1', 'a', 11],
      ['1', 'b', 1],
    ],
    'b',
    ['a', 'b'],
  ],
  [
    'of two expired ones the later goes',
    [
      ['1', 'a', 12],
      ['1', 'b', 11],
    ],
    '',
    ['a'],
  ],
  [
    'those of others stay',
    [
      ['2', 'a', 30],
      ['1', 'b', 11],
    ],
    '',
    ['a'],
  ],
])('%s', (_, entries, found, left) => {
  store(...entries);
  expect(signatures.getSignatureImg('1')).toBe(found);
  expect(stored()).toEqual(left);
});

it('keeps eleven, and replaces the first of the same contact alone', () => {
  for (let index = 1; index <= 12; index++)
    signatures.refreshSignature(`${index}`, `${index}`, false);
  expect(stored()).toHaveLength(11);
  expect(stored()[0]).toBe('2');
  store(['1', 'a', 3], ['1', 'b', 2]);
  signatures.refreshSignature('1', 'c', true);
  expect(stored()).toEqual(['b', 'c']);
});

it('damaged or full storage costs no more than a signature', () => {
  localStorage.setItem('signature', '{"phone"');
  expect(signatures.getSignatureImg('1')).toBe('');
  const full = vi.spyOn(Storage.prototype, 'setItem').mockImplementation(() => {
    throw new Error('full');
  });
  const warned = vi.spyOn(console, 'warn').mockReturnValue();
  expect(() => signatures.refreshSignature('1', 'a', false)).not.toThrow();
  expect(warned).toHaveBeenCalled();
  full.mockRestore();
});
