import { base64ToBytes, readImageHeader } from '#basics';

/** Why a drawing can't have the picture at this address. A sound one can only be too large: alone, it would come in smaller. */
export function pictureFault(address: string): string {
  const [, base64] = /^data:image\/(?:png|jpeg|webp);base64,(.+)$/.exec(address) ?? [];
  try {
    readImageHeader(base64ToBytes(base64, address.length) ?? new Uint8Array());
    return 'SVG images can have up to 2048 px a side and 2 MB.';
  } catch {
    return 'External or invalid SVG images are blocked.';
  }
}
