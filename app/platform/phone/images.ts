// Makes pictures smaller. What the browser cannot read as a picture stays as it is.

interface Size {
  width: number;
  height: number;
  /** 1 to 100 */
  quality?: number;
  /** The picture fills the size in place of fitting into it: for where its ends are cut off. */
  isFilled?: boolean;
}

/** Fits a picture into a size, upright; one that fits already is handed back untouched. */
export async function resizeImage(
  picture: Blob,
  { width, height, quality = 80, isFilled }: Size,
): Promise<Blob> {
  // a moving picture would stand still
  if (picture.type === 'image/gif') return picture;
  const bitmap = await createImageBitmap(picture).catch(() => undefined);
  if (!bitmap) return picture;
  const scales = [width / bitmap.width, height / bitmap.height];
  const scale = Math.min(1, isFilled ? Math.max(...scales) : Math.min(...scales));
  if (scale === 1) return picture;
  const canvas = document.createElement('canvas');
  canvas.width = Math.max(1, Math.round(bitmap.width * scale));
  canvas.height = Math.max(1, Math.round(bitmap.height * scale));
  canvas.getContext('2d')!.drawImage(bitmap, 0, 0, canvas.width, canvas.height);
  bitmap.close();
  return toBlob(canvas, picture.type, quality);
}

/** PNG keeps its see-through parts; everything else becomes JPEG. */
export const toBlob = (canvas: HTMLCanvasElement, type: string, quality = 80) =>
  new Promise<Blob>((resolve, reject) =>
    canvas.toBlob(
      (made) => (made ? resolve(made) : reject(new Error('De afbeelding is te groot voor dit toestel.'))),
      type === 'image/png' ? type : 'image/jpeg',
      quality / 100,
    ),
  );
