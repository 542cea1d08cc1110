import { decodeBase64 } from '#basics';
import { askPictureWorker } from './worker/askPictureWorker';

/** A picture's address for programs that know PNG and JPEG alone: a photo becomes JPEG, what is transparent or has lost nothing PNG. */
export async function inKnownFormat(address: string): Promise<string> {
  const [start, base64] = address.split(',');
  if (start !== 'data:image/webp;base64') return address;
  try {
    const bytes = decodeBase64(base64);
    const picture = await createImageBitmap(new Blob([bytes]));
    const type = isPhoto(bytes) ? 'image/jpeg' : 'image/png';
    return (await askPictureWorker({ picture, type, quality: 0.85 }))?.source ?? address;
  } catch (failure) {
    console.warn('A picture stays WebP, which few programs know:', failure);
    return address;
  }
}

/** Whether a WebP is neither transparent nor lossless, by its first chunk. */
function isPhoto(webp: Uint8Array): boolean {
  const kind = String.fromCharCode(...webp.subarray(12, 16));
  return kind === 'VP8 ' || (kind === 'VP8X' && !(webp[20] & 16));
}
