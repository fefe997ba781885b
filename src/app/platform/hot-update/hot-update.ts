import { registerPlugin, type PluginListenerHandle } from '@capacitor/core';

/** Newer screens for the installed app. */
export interface Update {
  description: string;
  /** The user isn't asked whether he wants it. */
  mandatory: boolean;
}

/** Downloaded screens. */
export interface Bundle {
  /** The SHA-256 of their file, as the phone has worked it out. */
  hash: string;
  /** Their `h5_version`. */
  version: string;
  /** In Base64, of the text "android 20082601 a5c1…": the phone, the version and the hash. */
  signature: string;
}

/** The phone's side of the hot updates. */
export interface HotUpdatePlugin {
  /** Asks the service for what is newer than the present screens. */
  check(options: { deploymentKey: string }): Promise<{ update?: Update }>;
  download(): Promise<Bundle>;
  /** From the next start on the app shows the downloaded screens with this hash. */
  install(options: { hash: string }): Promise<void>;
  restart(): Promise<void>;
  addListener(
    event: 'progress',
    run: (progress: { receivedBytes: number; totalBytes: number }) => void,
  ): Promise<PluginListenerHandle>;
}

export const HotUpdate = registerPlugin<HotUpdatePlugin>('HotUpdate', {
  web: async () => new (await import('./browser-hot-update')).BrowserHotUpdate(),
});

/** Whether the holder of the private key made the bundle for this phone; the public one is in Base64. */
export async function isGenuine(
  { hash, version, signature }: Bundle,
  phone: 'android' | 'ios',
  publicKey: string,
): Promise<boolean> {
  const algorithm = { name: 'RSASSA-PKCS1-v1_5', hash: 'SHA-256' };
  const key = await crypto.subtle.importKey('spki', bytes(publicKey), algorithm, false, ['verify']);
  const text = new TextEncoder().encode(`${phone} ${version} ${hash}`);
  return crypto.subtle.verify(algorithm, key, bytes(signature), text);
}

function bytes(base64: string) {
  return Uint8Array.from(atob(base64), (character) => character.charCodeAt(0));
}
