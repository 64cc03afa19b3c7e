// Saves pictures among the user's own. A browser downloads them.
import { type Answer, answer, valueOf } from './answer';
import { deleteFile, writeFile } from './files';
import { download } from './fileViewer';
import { isNative, platform } from './platform';

const album = 'Velaro';

export const saveToGallery = (picture: Blob, name: string): Promise<Answer> =>
  answer(async () => {
    if (!isNative()) return download({ content: picture, name });
    const { Media } = await import('@capacitor-community/media');
    const uri = valueOf(await writeFile(name, picture));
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
