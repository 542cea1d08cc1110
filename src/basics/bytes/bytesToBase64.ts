/** The Base64 text of any number of bytes. */
export function bytesToBase64(bytes: Uint8Array): string {
  // A call takes only so many arguments. The slices are joined before they are encoded: Base64 of each would end in padding.
  const parts: string[] = [];
  for (let start = 0; start < bytes.length; start += sliceLength)
    // Spread, the bytes would be read one by one, several times as slowly.
    parts.push(Reflect.apply(String.fromCharCode, undefined, bytes.subarray(start, start + sliceLength)));
  return btoa(parts.join(''));
}

const sliceLength = 32_768;
