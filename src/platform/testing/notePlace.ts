/** A JPEG in which a program has noted where it was taken. */
export function notePlace(jpeg: Uint8Array): Uint8Array<ArrayBuffer> {
  const note = new TextEncoder().encode(notedPlace);
  return new Uint8Array([...jpeg.subarray(0, 2), 0xff, 0xfe, 0, note.length + 2, ...note, ...jpeg.subarray(2)]);
}

export const notedPlace = 'taken at 52.5163, 13.3777';

/** The beginning of a photo of 9 × 9 pixels, which is all that is read before it shows. */
export const photoStart = new Uint8Array([0xff, 0xd8, 0xff, 0xc0, 0, 11, 8, 0, 9, 0, 9, 1, 1, 0x11, 0, 0xff, 0xd9]);
