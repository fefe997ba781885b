import { keyValueStore } from '../../platform/key-value-store';
import type { Tried } from './delivery';

/** What the phone keeps of a form. */
export interface KeptForm {
  value?: unknown;
  tried?: Tried;
  time: number;
}

const prefix = 'draft ';
/** A form to which its user hasn't come back for so long is deleted. */
const lifetime = 14 * 24 * 60 * 60 * 1000;

/**
 * Undefined when the phone doesn't tell. They are read ahead, so that a form of which nothing is kept opens
 * without waiting for the store.
 */
const known = readPlaces().then(
  (places) => new Set(places),
  () => undefined,
);

async function readPlaces(): Promise<string[]> {
  const keys = (await keyValueStore.keys()).map(String);
  return keys.filter((key) => key.startsWith(prefix)).map((key) => key.slice(prefix.length));
}

/** Where forms are kept: the name of each begins with its user. */
export async function keptPlaces(): Promise<string[]> {
  return [...((await known) ?? (await readPlaces().catch(() => [])))];
}

export async function loadForm(place: string): Promise<KeptForm | undefined> {
  const places = await known;
  if (places && !places.has(place)) return undefined;
  const form = await keyValueStore
    .get<KeptForm & { entered?: unknown }>(prefix + place)
    .catch(() => undefined);
  // An app before this one has kept here what the form held when it was sent.
  if (form?.tried && form.entered) form.tried.value ??= form.entered;
  return form;
}

/** Rejects when the phone has no room for it. */
export async function storeForm(place: string, form: Omit<KeptForm, 'time'>): Promise<void> {
  (await known)?.add(place);
  await keyValueStore.set(prefix + place, { ...form, time: Date.now() });
}

export async function deleteForm(place: string): Promise<void> {
  const places = await known;
  if (places && !places.delete(place)) return;
  await keyValueStore.remove(prefix + place).catch(console.warn);
}

/** Forms with photos take much room. */
async function deleteOld(): Promise<void> {
  for (const place of await keptPlaces()) {
    const form = await loadForm(place);
    if (form && form.time + lifetime < Date.now()) await deleteForm(place);
  }
}
// After whatever the app does at its start.
setTimeout(() => void deleteOld(), 30_000);
