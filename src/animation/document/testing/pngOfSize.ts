/** The data URL of a PNG that ends after its header; each `variant` gives another text. */
export function pngOfSize(width: number, height: number, variant = 0): string {
  const bytes = new DataView(new ArrayBuffer(33));
  const words = [0x89504e47, 0x0d0a1a0a, 13, 0x49484452, width, height, variant];
  words.forEach((word, index) => {
    bytes.setUint32(index * 4, word);
  });
  return `data:image/png;base64,${btoa(String.fromCharCode(...new Uint8Array(bytes.buffer)))}`;
}
