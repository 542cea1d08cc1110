import { create, type Font } from 'fontkit';

/** Reads a font file; null where it can't be read. */
export function parseFont(bytes: Uint8Array): Font | null {
  if (parsed.has(bytes)) return parsed.get(bytes) ?? null;
  let font: Font | null = null;
  try {
    // The types ask for Node's buffers; the library takes any bytes.
    const read = create(bytes as Buffer);
    font = 'layout' in read ? read : null;
  } catch {
    // Whoever asks goes on without it, and it isn't read again.
  }
  parsed.set(bytes, font);
  return font;
}

const parsed = new WeakMap<Uint8Array, Font | null>();
