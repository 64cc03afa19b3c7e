// Saves pictures among the user's own. A browser downloads them.
// Other files have no place there: they open in the phone's viewer, which can keep them.

import { type Answer, answer, valueOf } from './answer';
import { deleteFile, writeFile } from './files';
import { download, viewFile } from './fileViewer';
import { isNative, platform } from './platform';
import { Media } from './plugins';

const album = 'Velaro';

/** A name of its own, as several may be saved at once; Android goes by the ending, which a name may lack. */
const savedName = ({ type }: Blob) => `${crypto.randomUUID()}.${/^image\/(\w+)$/.exec(type)?.[1] ?? 'jpg'}`;

export const saveToGallery = (picture: Blob, name: string): Promise<Answer> =>
  answer(async () => {
    if (!isNative()) return download({ content: picture, name });
    if (!picture.type.startsWith('image/'))
      return valueOf(await viewFile(valueOf(await writeFile(name, picture))));
    const uri = valueOf(await writeFile(savedName(picture), picture));
    try {
      await Media.savePhoto({ path: uri, albumIdentifier: await albumOnAndroid() });
    } finally {
      await deleteFile(uri);
    }

    async function albumOnAndroid() {
      if (platform() !== 'android') return undefined;
      await Media.createAlbum({ name: album }).catch(() => {}); // there already
      return `${(await Media.getAlbumsPath()).path}/${album}`;
    }
  });
