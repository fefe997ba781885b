import { Service } from '@angular/core';
import { Capacitor } from '@capacitor/core';
import type { ChooseFromGalleryOptions, TakePhotoOptions } from '@capacitor/camera';
import { dataURLtoBlob, imageResize, readDataUrl, readImg, widthWithin } from './pictures';

/** Photos as JPEG data URLs; undefined when the user takes or picks none. */
@Service()
export class CameraService {
  takePicture(width?: number, height?: number) {
    return takePhoto(limits(800, width, height), { editable: 'in-app' });
  }

  choosePicture(width?: number, height?: number, quality?: number) {
    return choosePhoto(limits(800, width, height, quality), { editable: 'in-app' });
  }
}

/** The camera of the maker's module, whose photos show more detail. */
@Service()
export class KlCameraService {
  /** Direction 0 is the back camera; any other, and none, the front one. */
  takePicture(width?: number, height?: number, direction?: number, quality?: number) {
    return takePhoto(limits(2000, width, height, quality), { back: direction === 0 });
  }

  choosePicture(width?: number, height?: number, quality?: number, allowEdit?: boolean) {
    const editable = allowEdit ? 'in-app' : 'no';
    return choosePhoto(limits(2000, width, height, quality), { editable });
  }
}

/** The largest size in pixels, and the JPEG quality from 1 to 100. */
function limits(size: number, width?: number, height?: number, quality?: number) {
  return {
    targetWidth: width || size,
    targetHeight: height || size,
    quality: quality || 100,
  };
}

type Limits = ReturnType<typeof limits>;

function takePhoto(
  limits: Limits,
  { back = false, ...options }: TakePhotoOptions & { back?: boolean },
) {
  return photo(limits, async () => {
    const { Camera, CameraDirection } = await import('@capacitor/camera');
    const { webPath } = await Camera.takePhoto({
      ...limits,
      ...options,
      cameraDirection: back ? CameraDirection.Rear : CameraDirection.Front,
      saveToGallery: true,
      webUseInput: true,
    });
    return webPath;
  });
}

function choosePhoto(limits: Limits, options: ChooseFromGalleryOptions) {
  return photo(limits, async () => {
    const { Camera } = await import('@capacitor/camera');
    const { results } = await Camera.chooseFromGallery({
      ...limits,
      ...options,
      webUseInput: true,
    });
    return results[0]?.webPath;
  });
}

async function photo(
  { targetWidth, targetHeight, quality }: Limits,
  shoot: () => Promise<string | undefined>,
): Promise<string | undefined> {
  try {
    const address = await shoot();
    if (!address) return undefined;
    if (Capacitor.isNativePlatform()) return await readDataUrl(await dataURLtoBlob(address));
    // A browser gives the chosen file as it is.
    const maxSize = widthWithin(await readImg(address), targetWidth, targetHeight);
    return await readDataUrl(await imageResize(address, { maxSize, quality: quality / 100 }));
  } catch (reason) {
    // A cancelled camera, too, ends here.
    console.info('no photo:', reason);
    return undefined;
  }
}
