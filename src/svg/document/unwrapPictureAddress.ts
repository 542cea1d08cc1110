import { base64ToBytes, bytesToBase64, withoutPictureNotes } from '#basics';

/**
 * The address of a link. A picture that lies in it as Base64 loses the line breaks that drawing programs put there, and gets its own type: some of them name
 * none, or "image/jpg". A photo doesn't tell any more where it was taken.
 */
export function unwrapPictureAddress(address: string): string {
  const [start] = /^\s*data:[^,]*;base64,/i.exec(address) ?? [];
  if (!start) return address;
  const base64 = address.slice(start.length).replace(/\s+/g, '');
  const type = types.find(([firstBytes]) => base64.startsWith(firstBytes))?.[1];
  return type ? `data:${type};base64,${withoutNotes(base64)}` : start.replace(/\s+/g, '') + base64;
}

function withoutNotes(base64: string): string {
  const picture = base64ToBytes(base64, base64.length);
  const plain = picture && withoutPictureNotes(picture);
  return plain && plain !== picture ? bytesToBase64(plain) : base64;
}

const types = [
  ['iVBORw0KGgo', 'image/png'],
  ['/9j/', 'image/jpeg'],
  ['UklGR', 'image/webp'],
] as const;
