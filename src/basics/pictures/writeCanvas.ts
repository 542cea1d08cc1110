/**
 * What the canvas shows, as a file of this type. Safari writes no WebP and answers with a PNG, several times as large as a photo may be: there it
 * becomes a JPEG, unless something in it is transparent.
 */
export async function writeCanvas(canvas: OffscreenCanvas, type: string, quality: number): Promise<Blob> {
  const file = await canvas.convertToBlob({ type, quality });
  if (type !== 'image/webp' || file.type === type || isTransparent(canvas)) return file;
  return canvas.convertToBlob({ type: 'image/jpeg', quality });
}

function isTransparent(canvas: OffscreenCanvas): boolean {
  const pixels = canvas.getContext('2d')?.getImageData(0, 0, canvas.width, canvas.height).data ?? [];
  for (let alpha = 3; alpha < pixels.length; alpha += 4) if (pixels[alpha] < leastOpaque) return true;
  return false;
}

/** Of 255. Photos that were drawn smaller may have edges that are a little less, which nobody sees. */
const leastOpaque = 250;
