import { checkCanvasReading, withoutPictureNotes, writeCanvas } from '#basics';
import { validateImageSize } from '#design/formats';
import type { Size } from '#design/scene';

/**
 * A picture as designs keep it, and its size; fails for one that can't be decoded. It doesn't tell where it was taken, and a photo that the camera
 * only marked as turned becomes one that is: other programs may show it lying or upside down.
 */
export async function readPictureFile(file: Blob): Promise<Size & { readonly bytes: Uint8Array }> {
  const bytes = new Uint8Array(await file.arrayBuffer());
  const header = validateImageSize(bytes);
  const picture = await createImageBitmap(new Blob([bytes], { type: header.mime }));
  const { width, height } = picture;
  try {
    const isTurned = width !== header.width || isMarkedAsTurned(bytes);
    return { width, height, bytes: isTurned ? await drawnAnew(picture, header.mime) : withoutPictureNotes(bytes) };
  } finally {
    picture.close();
  }
}

/** Cameras note near the beginning, in either order of bytes, which side of the photo is up; 1 is the usual one. */
function isMarkedAsTurned(bytes: Uint8Array): boolean {
  const start = Array.from(bytes.subarray(0, 4096), (byte) => byte.toString(16).padStart(2, '0')).join('');
  return /457869660000(?:..)*?(?:12010300010000000[2-8]|0112000300000001000[2-8])/.test(start);
}

async function drawnAnew(picture: ImageBitmap, type: string): Promise<Uint8Array> {
  checkCanvasReading('offscreen');
  const canvas = new OffscreenCanvas(picture.width, picture.height);
  const context = canvas.getContext('2d');
  if (!context) throw new Error('The browser gives no canvas.');
  context.drawImage(picture, 0, 0);
  return new Uint8Array(await (await writeCanvas(canvas, type, 0.92)).arrayBuffer());
}
