import { Capacitor } from '@capacitor/core';
import { readDataUrl } from './pictures';

/** Opens the file chooser; gives no file when the user closes it, or on older phones no answer at all. */
export function chooseFiles(options: { accept: string; multiple: boolean }): Promise<File[]> {
  const input = Object.assign(document.createElement('input'), { type: 'file', ...options });
  // Outside the page, some browsers forget the input while the user chooses.
  input.hidden = true;
  document.body.append(input);
  return new Promise((resolve) => {
    input.onchange = input.oncancel = () => {
      resolve([...(input.files ?? [])]);
      input.remove();
    };
    input.click();
  });
}

/** Saves a file on the phone, or among a browser's downloads; gives the address where it is. */
export async function saveFile(name: string, bytes: Blob): Promise<string> {
  if (!Capacitor.isNativePlatform()) {
    const address = URL.createObjectURL(bytes);
    Object.assign(document.createElement('a'), { href: address, download: name }).click();
    return name;
  }
  const { Directory, Filesystem } = await import('@capacitor/filesystem');
  const android = Capacitor.getPlatform() === 'android';
  const [, base64] = (await readDataUrl(bytes)).split(',');
  const { uri } = await Filesystem.writeFile({
    path: name,
    data: base64,
    directory: android ? Directory.External : Directory.Data,
  });
  return uri;
}
