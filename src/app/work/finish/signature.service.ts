import { inject, Service } from '@angular/core';

/** JSON in the web view's own storage. */
@Service()
export class StorageService {
  setLocalJSONItem(key: string, value: unknown): void {
    localStorage.setItem(key, JSON.stringify(value));
  }

  /** Undefined for what is missing or was damaged. */
  getLocalJSONItem(key: string): unknown {
    try {
      return JSON.parse(localStorage.getItem(key) ?? '') as unknown;
    } catch {
      return undefined;
    }
  }

  getLocalJSONListItem<Item>(key: string): Item[] {
    const list = this.getLocalJSONItem(key);
    return Array.isArray(list) ? (list as Item[]) : [];
  }
}

interface SignatureCacheEntry {
  phone: string;
  /** A data URL. */
  img: string;
  /** An ISO text. */
  time: string;
}

const key = 'signature';
const lifetime = 864_000_000;
const most = 10;

/** Customers who have signed on this phone need not sign again for ten days, by their phone numbers. */
@Service()
export class SignatureService {
  private readonly storage = inject(StorageService);

  /** Empty without a valid signature. An expired one is deleted. */
  getSignatureImg(phone: string): string {
    const list = this.read();
    const own = list.filter((entry) => entry.phone === phone);
    const valid = own.find(({ time }) => Date.parse(time) > Date.now() - lifetime);
    const expired = own.at(-1);
    if (!valid && expired) this.write(list.filter((entry) => entry !== expired));
    return valid?.img ?? '';
  }

  /** `replaces`: in place of the earlier one of this phone. */
  refreshSignature(phone: string, img: string, replaces: boolean): void {
    const list = this.read();
    if (replaces) this.removeTheOldOne(list, phone);
    if (list.length > most) list.shift();
    this.write([...list, { phone, img, time: new Date().toISOString() }]);
  }

  private removeTheOldOne(list: SignatureCacheEntry[], phone: string): void {
    const index = list.findIndex((entry) => entry.phone === phone);
    if (index >= 0) list.splice(index, 1);
  }

  private read(): SignatureCacheEntry[] {
    return this.storage.getLocalJSONListItem(key);
  }

  private write(list: SignatureCacheEntry[]): void {
    try {
      this.storage.setLocalJSONItem(key, list);
    } catch (error) {
      // A full storage costs the customer a second signature, no more.
      console.warn(error);
    }
  }
}
