/**
 * Encrypts a text by RSA with the padding of PKCS#1 v1.5, which browsers don't offer; gives Base64.
 * The key is a PEM text or the Base64 in it. Undefined when it is no key, or too short for the text.
 */
export function encrypt(text: string, publicKey: string): string | undefined {
  try {
    const key = atob(publicKey.replace(/-----[^-]+-----|\s/g, ''));
    const [modulus, exponent] = integersIn(Uint8Array.from(key, (char) => char.charCodeAt(0)));
    const size = Math.ceil(modulus.toString(16).length / 2);
    const message = new TextEncoder().encode(text);
    const padding = size - message.length - 3;
    if (padding < 8) return undefined;
    const block = Uint8Array.of(0, 2, ...noise(padding), 0, ...message);
    const secret = power(numberOf(block), exponent, modulus);
    const hex = secret.toString(16).padStart(size * 2, '0');
    return btoa(hex.replace(/../g, (byte) => String.fromCharCode(parseInt(byte, 16))));
  } catch {
    return undefined;
  }
}

/** The numbers in a DER structure, however deep they lie: a public key's modulus and exponent. */
function integersIn(der: Uint8Array): bigint[] {
  const found: bigint[] = [];
  for (let at = 0; at < der.length;) {
    const [tag, short] = der.subarray(at, at + 2);
    // A long content has the bytes of its length in between.
    const start = at + 2 + (short > 0x80 ? short - 0x80 : 0);
    const size = short > 0x80 ? Number(numberOf(der.subarray(at + 2, start))) : short;
    if (!(start + size <= der.length)) throw new Error('the key is not whole');
    const content = der.subarray(start, start + size);
    if (tag === 0x02) found.push(numberOf(content));
    if (tag === 0x30) found.push(...integersIn(content));
    // The first byte of a bit string says how many bits of its last are unused.
    if (tag === 0x03) found.push(...integersIn(content.subarray(1)));
    at = start + size;
  }
  return found;
}

function numberOf(bytes: Uint8Array): bigint {
  return BigInt(`0x${Array.from(bytes, (byte) => byte.toString(16).padStart(2, '0')).join('')}`);
}

/** Random bytes, none of them zero: a zero ends the padding. */
function noise(length: number): Uint8Array {
  const bytes = new Uint8Array(length);
  for (let index = 0; index < length; index++) {
    while (!bytes[index]) crypto.getRandomValues(bytes.subarray(index, index + 1));
  }
  return bytes;
}

function power(base: bigint, exponent: bigint, modulus: bigint): bigint {
  let result = 1n;
  for (; exponent; exponent >>= 1n) {
    if (exponent & 1n) result = (result * base) % modulus;
    base = (base * base) % modulus;
  }
  return result;
}
