// Pictures from the camera and from the photo library, made no larger than asked.

import { type Answer, answer, valueOf } from './answer';
import { chooseFile, chooseFiles } from './fileChooser';
import { holdFile, type PhoneFile, takeOutFile } from './files';
import { resizeImage } from './images';
import { isNative } from './platform';
import { Camera } from './plugins';

interface PictureOptions {
  /** 1 to 100 */
  quality?: number;
  width?: number;
  height?: number;
  /** The user has made the choice; making a large picture smaller takes a while. */
  chosen?: () => unknown;
}
const standard = { quality: 80, width: 1920, height: 1920 };

export const takePicture = (options?: PictureOptions) => onePicture('camera', options);
export const pickPicture = (options?: PictureOptions) => onePicture('library', options);

async function onePicture(
  source: 'camera' | 'library',
  options?: PictureOptions,
): Promise<Answer<PhoneFile>> {
  const { chosen, ...asked } = { ...standard, ...options };
  if (!isNative()) {
    const picked = await chooseFile({ accept: 'image/*', capture: source === 'camera' });
    if (picked.code !== '0') return picked;
    chosen?.();
    return answer(() => smaller(picked.value, asked));
  }
  chosen?.(); // the phone's picker lies over the page, and answers only once the picture is smaller
  return answer(async () => {
    const { dataUrl } = await Camera.getPhoto({
      ...asked,
      // asked for an address, the plug-in would leave a file behind
      resultType: 'dataUrl',
      source: source === 'camera' ? 'CAMERA' : 'PHOTOS',
      correctOrientation: true,
    });
    return holdFile(await (await fetch(dataUrl!)).blob(), 'foto.jpg');
  });
}

/** Several pictures at once. Where the picker does not keep to the limit, more of them come. */
export async function pickPictures(limit: number, options?: PictureOptions): Promise<Answer<PhoneFile[]>> {
  const { chosen, ...asked } = { ...standard, ...options };
  if (!isNative()) {
    const picked = await chooseFiles({ accept: 'image/*', multiple: limit > 1 });
    if (picked.code !== '0') return picked;
    chosen?.();
    return answer(async () => {
      const pictures: PhoneFile[] = [];
      // one by one: large pictures side by side fill the memory
      for (const file of picked.value) pictures.push(await smaller(file, asked));
      return pictures;
    });
  }
  chosen?.();
  return answer(async () => {
    const { photos } = await Camera.pickImages({ ...asked, limit, correctOrientation: true });
    return Promise.all(photos.map(async ({ path }) => valueOf(await takeOutFile(path!))));
  });
}

export const pickVideo = (accept = 'video/*'): Promise<Answer<PhoneFile>> => chooseFile({ accept });

async function smaller(file: PhoneFile, size: Required<Omit<PictureOptions, 'chosen'>>): Promise<PhoneFile> {
  const content = await resizeImage(file.content, size);
  return content === file.content ? file : holdFile(content, file.name);
}
