/** A JPEG with the note of a camera that was held upright: turn a quarter to the right. */
export function markAsUpright(jpeg: Uint8Array): Uint8Array<ArrayBuffer> {
  const note = [0xff, 0xe1, 0, 34, ...new TextEncoder().encode('Exif\0\0MM\0*\0\0\0\b\0\x01')];
  const turn = [1, 0x12, 0, 3, 0, 0, 0, 1, 0, 6, 0, 0, 0, 0, 0, 0];
  return new Uint8Array([...jpeg.subarray(0, 2), ...note, ...turn, ...jpeg.subarray(2)]);
}
