/** The bytes of a Base64 text; one that is none throws. A plain loop, because `Uint8Array.from` takes twenty times as long. */
export function decodeBase64(base64: string): Uint8Array<ArrayBuffer> {
  const characters = atob(base64);
  const bytes = new Uint8Array(characters.length);
  for (let index = 0; index < bytes.length; index++) bytes[index] = characters.charCodeAt(index);
  return bytes;
}
