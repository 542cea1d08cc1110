/** The header of a PNG, which is all that is read of many, and something by which it differs from others of its size. */
export function pngStart(width: number, height: number, detail = 0): Uint8Array<ArrayBuffer> {
  const bytes = new Uint8Array(34).fill(detail);
  bytes.set([0x89, 0x50, 0x4e, 0x47, 0x0d, 0x0a, 0x1a, 0x0a, 0, 0, 0, 13, 0x49, 0x48, 0x44, 0x52]);
  const view = new DataView(bytes.buffer);
  view.setUint32(16, width);
  view.setUint32(20, height);
  return bytes;
}
