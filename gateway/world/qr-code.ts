import { crc32, deflateSync } from 'node:zlib';

/** Version 2 of the code: 25 modules wide, with 34 bytes of data and 10 for correction. */
const size = 25;
const dataBytes = 34;
const correctionBytes = 10;

/** For the lowest correction level, and for the mask below. */
const format = 0b111011111000100;
const mask = (x: number, y: number) => (x + y) % 2 === 0;

/** Draws a text of at most 32 ASCII signs as a QR code; gives the bytes of a PNG. */
export function drawQrCode(text: string): Buffer {
  return png(modulesOf(text), 10);
}

/** Row by row, true for black. */
export function modulesOf(text: string): boolean[][] {
  const modules = Array.from({ length: size }, () => Array<boolean | undefined>(size));
  const set = (x: number, y: number, black: boolean) => (modules[y][x] = black);

  /** Squares in each other, the outermost `radius` from the middle; those of the light rings are white. */
  const rings = (midX: number, midY: number, radius: number, light: readonly number[]) => {
    for (let y = midY - radius; y <= midY + radius; y++) {
      for (let x = midX - radius; x <= midX + radius; x++) {
        const ring = Math.max(Math.abs(x - midX), Math.abs(y - midY));
        if (modules[y] && x >= 0 && x < size) set(x, y, !light.includes(ring));
      }
    }
  };
  rings(3, 3, 4, [2, 4]);
  rings(size - 4, 3, 4, [2, 4]);
  rings(3, size - 4, 4, [2, 4]);
  rings(size - 7, size - 7, 2, [1]);
  for (let at = 8; at < size - 8; at++) {
    set(at, 6, at % 2 === 0);
    set(6, at, at % 2 === 0);
  }
  // Twice, around the first corner and shared by the other two.
  for (let bit = 0; bit < 15; bit++) {
    const black = ((format >> bit) & 1) === 1;
    if (bit < 8) {
      set(8, bit < 6 ? bit : bit + 1, black);
      set(size - 1 - bit, 8, black);
    } else {
      set(bit === 8 ? 7 : 14 - bit, 8, black);
      set(8, size - 15 + bit, black);
    }
  }
  set(8, size - 8, true);

  // The data winds up and down in columns two modules wide, from the right.
  const bits = codewords(text).flatMap((byte) =>
    Array.from({ length: 8 }, (_, bit) => ((byte >> (7 - bit)) & 1) === 1),
  );
  let next = 0;
  for (let right = size - 1, up = true; right > 0; right -= 2, up = !up) {
    if (right === 6) right--;
    for (let step = 0; step < size; step++) {
      const y = up ? size - 1 - step : step;
      for (const x of [right, right - 1]) {
        if (modules[y][x] === undefined) set(x, y, !!bits[next++] !== mask(x, y));
      }
    }
  }
  return modules.map((row) => row.map(Boolean));
}

/** Kind, length, text and filling, then what corrects them. */
function codewords(text: string): number[] {
  const bytes = [...Buffer.from(text, 'latin1')];
  if (bytes.length > dataBytes - 2) throw new Error('The text is too long for this code.');
  const hex = `4${bytes.length.toString(16).padStart(2, '0')}${Buffer.from(bytes).toString('hex')}0`;
  const data = [...Buffer.from(hex, 'hex')];
  for (let filling = 0xec; data.length < dataBytes; filling ^= 0xec ^ 0x11) data.push(filling);
  return [...data, ...correctionOf(data)];
}

/** Reed-Solomon: the remainder of the data, divided by the product of all (x - 2^i). */
function correctionOf(data: readonly number[]): number[] {
  let divisor = [1];
  for (let i = 0, root = 1; i < correctionBytes; i++, root = times(root, 2)) {
    divisor = [...divisor, 0].map((factor, at) => factor ^ times(divisor[at - 1] ?? 0, root));
  }
  const rest = [...data, ...Array<number>(correctionBytes).fill(0)];
  for (let at = 0; at < data.length; at++) {
    const factor = rest[at];
    for (const [index, one] of divisor.entries()) rest[at + index] ^= times(one, factor);
  }
  return rest.slice(data.length);
}

/** In the field of 256 elements that these codes use. */
function times(one: number, other: number): number {
  let product = 0;
  for (let bit = 7; bit >= 0; bit--) {
    product = (product << 1) ^ (product & 0x80 ? 0x11d : 0);
    if ((other >> bit) & 1) product ^= one;
  }
  return product;
}

/** A grey picture with a white edge of four modules. */
function png(modules: boolean[][], scale: number): Buffer {
  const width = (size + 8) * scale;
  const pixels = Buffer.alloc((width + 1) * width);
  for (let y = 0; y < width; y++) {
    for (let x = 0; x < width; x++) {
      const black = modules[Math.floor(y / scale) - 4]?.[Math.floor(x / scale) - 4];
      // Each line begins with the number of its filter, none.
      pixels[y * (width + 1) + 1 + x] = black ? 0 : 255;
    }
  }
  const header = Buffer.alloc(13);
  header.writeUInt32BE(width, 0);
  header.writeUInt32BE(width, 4);
  header[8] = 8;
  return Buffer.concat([
    Buffer.from('89504e470d0a1a0a', 'hex'),
    chunk('IHDR', header),
    chunk('IDAT', deflateSync(pixels)),
    chunk('IEND', Buffer.alloc(0)),
  ]);
}

function chunk(name: string, content: Buffer): Buffer {
  const named = Buffer.concat([Buffer.from(name), content]);
  const ends = Buffer.alloc(8);
  ends.writeUInt32BE(content.length, 0);
  ends.writeUInt32BE(crc32(named), 4);
  return Buffer.concat([ends.subarray(0, 4), named, ends.subarray(4)]);
}
