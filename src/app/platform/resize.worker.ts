import type { ResizeJob } from './pictures';

addEventListener('message', async ({ data }: MessageEvent<ResizeJob>) => {
  postMessage(await resize(data).catch(console.warn));
});

async function resize({ source, width, height, quality }: ResizeJob): Promise<Blob> {
  const picture = await createImageBitmap(source, {
    resizeWidth: width,
    resizeHeight: height,
    resizeQuality: 'high',
  });
  const surface = new OffscreenCanvas(width, height);
  const drawing = surface.getContext('2d', { willReadFrequently: true });
  if (!drawing) throw new Error('the browser cannot draw');
  drawing.drawImage(picture, 0, 0);
  const pixels = new Uint32Array(drawing.getImageData(0, 0, width, height).data.buffer);
  const opaque = pixels.every((pixel) => pixel >>> 24 === 255);
  return surface.convertToBlob({ type: opaque ? 'image/jpeg' : 'image/png', quality });
}
