/** Loads a picture, also from a data URL. */
export function readImg(address: string): Promise<HTMLImageElement> {
  return new Promise((resolve, reject) => {
    const image = new Image();
    image.crossOrigin = 'anonymous';
    image.onload = () => resolve(image);
    image.onerror = () => reject(new Error(`圖片加載失敗：${address}`));
    image.src = address;
  });
}

/** The bytes of a data URL, or behind any other address. */
export async function dataURLtoBlob(address: string): Promise<Blob> {
  const reply = await fetch(address);
  if (reply.status >= 400) throw new Error(`a picture can't be loaded: ${reply.status}`);
  return reply.blob();
}

export function readDataUrl(bytes: Blob): Promise<string> {
  return new Promise((resolve, reject) => {
    const reader = new FileReader();
    reader.onload = () => resolve(reader.result as string);
    reader.onerror = () => reject(reader.error ?? new Error('the file cannot be read'));
    reader.readAsDataURL(bytes);
  });
}

export interface ResizeJob {
  source: Blob;
  width: number;
  height: number;
  /** Of a JPEG, from 0 to 1. */
  quality: number;
}

/** Shrinks a picture to a largest width: to a PNG when it is transparent anywhere, else to a JPEG. */
export async function imageResize(
  address: string,
  { maxSize = 480, quality = 0.9 } = {},
): Promise<Blob> {
  const [source, image] = await Promise.all([dataURLtoBlob(address), readImg(address)]);
  const width = Math.min(image.naturalWidth, maxSize);
  const height = Math.round((width * image.naturalHeight) / image.naturalWidth);
  return resize({ source, width, height, quality });
}

/** The width at which a picture isn't larger than this in either direction. */
export function widthWithin(
  { naturalWidth, naturalHeight }: HTMLImageElement,
  maxWidth: number,
  maxHeight = maxWidth,
): number {
  const ofHeight = (maxHeight * naturalWidth) / naturalHeight;
  return Math.round(Math.min(naturalWidth, maxWidth, ofHeight));
}

/** Works beside the screen, which a photo of 12 megapixels would hold up for half a second. */
function resize(job: ResizeJob): Promise<Blob> {
  const worker = new Worker(new URL('./resize.worker', import.meta.url), { type: 'module' });
  return new Promise<Blob>((resolve, reject) => {
    worker.onmessage = ({ data }: MessageEvent<Blob | undefined>) =>
      data ? resolve(data) : reject(new Error('the picture cannot be resized'));
    worker.onerror = reject;
    worker.postMessage(job);
  }).finally(() => worker.terminate());
}

/** Large enough to read a label on a photo. */
const uploadSize = 1920;

/** A photo as it is uploaded: small enough for a weak network. */
export async function shrinkPhoto(file: File): Promise<File> {
  const address = URL.createObjectURL(file);
  try {
    const image = await readImg(address);
    const maxSize = widthWithin(image, uploadSize);
    if (maxSize === image.naturalWidth) return file;
    const photo = await imageResize(address, { maxSize });
    return new File([photo], file.name, { type: photo.type });
  } catch {
    // Whether it takes what this browser can't read is for the server to say.
    return file;
  } finally {
    URL.revokeObjectURL(address);
  }
}
