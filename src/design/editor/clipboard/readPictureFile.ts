import { checkCanvasReading } from '#basics';
import { validateImageSize } from '#design/formats';
import type { Size } from '#design/scene';

/**
 * A picture as designs keep it, and its size; fails for one that can't be decoded. A photo that the camera only marked as turned becomes one
 * that is: whoever reads its size from the file would squeeze it.
 */
export async function readPictureFile(file: Blob): Promise<Size & { readonly bytes: Uint8Array }> {
  const bytes = new Uint8Array(await file.arrayBuffer());
  const header = validateImageSize(bytes);
  const picture = await createImageBitmap(new Blob([bytes], { type: header.mime }));
  const { width, height } = picture;
  try {
    return { width, height, bytes: width === header.width ? bytes : await drawnAnew(picture, header.mime) };
  } finally {
    picture.close();
  }
}

async function drawnAnew(picture: ImageBitmap, type: string): Promise<Uint8Array> {
  checkCanvasReading();
  const canvas = new OffscreenCanvas(picture.width, picture.height);
  const context = canvas.getContext('2d');
  if (!context) throw new Error('The browser gives no canvas.');
  context.drawImage(picture, 0, 0);
  return new Uint8Array(await (await canvas.convertToBlob({ type, quality: 0.92 })).arrayBuffer());
}
