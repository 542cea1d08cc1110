/** Where a part of a font file lies. */
export interface SfntTable {
  /**
   * Counted from the start of the view, even for a font that begins further in.
   */
  readonly offset: number;
  readonly length: number;
}

export function viewOf({ buffer, byteOffset, byteLength }: Uint8Array): DataView {
  // The bytes may be a slice of a larger buffer; without the offset, reads would start at that
  // buffer's beginning.
  return new DataView(buffer, byteOffset, byteLength);
}

/** `start` is where the font begins in a file that holds several. */
export function findSfntTable(view: DataView, tag: string, start = 0): SfntTable | null {
  if (view.byteLength < start + 12) return null;
  const count = view.getUint16(start + 4);
  for (let record = start + 12; record < start + 12 + 16 * count; record += 16) {
    if (record + 16 > view.byteLength) return null;
    if (readTag(view, record) !== tag) continue;
    const table = { offset: view.getUint32(record + 8), length: view.getUint32(record + 12) };
    // A table that reaches past the end of the file counts as absent, so callers can read within
    // its length.
    return table.offset + table.length <= view.byteLength ? table : null;
  }
  return null;
}

export function isVariableFont(bytes: Uint8Array): boolean {
  return findSfntTable(viewOf(bytes), 'fvar') !== null;
}

export function readTag(view: DataView, offset: number): string {
  return String.fromCharCode(...[0, 1, 2, 3].map((index) => view.getUint8(offset + index)));
}

/** A name that the font gives itself, in English where it has that. */
export function readNameRecord(view: DataView, { offset, length }: SfntTable, nameId: number): string | null {
  if (length < 6) return null;
  const count = view.getUint16(offset + 2);
  const storage = view.getUint16(offset + 4);
  // The table has 6 bytes of header and 12 for each record; a count that doesn't fit gives null.
  if (6 + 12 * count > length) return null;
  let found: string | null = null;
  for (let record = offset + 6; record < offset + 6 + 12 * count; record += 12) {
    const [platform, , language, id, size, start] = [0, 2, 4, 6, 8, 10].map((field) => view.getUint16(record + field));
    if (id !== nameId || storage + start + size > length || (platform !== windows && platform !== macintosh)) continue;
    const bytes = new Uint8Array(view.buffer, view.byteOffset + offset + storage + start, size);
    // Windows names are UTF-16, so an odd last byte is cut off before decoding.
    const name = new TextDecoder(platform === windows ? 'utf-16be' : 'latin1').decode(
      platform === windows ? bytes.subarray(0, size - (size % 2)) : bytes,
    );
    // American English from a Windows record ends the search at once. Otherwise the first usable
    // record in any language stands, because `??=` doesn't replace it.
    if (platform === windows && language === americanEnglish) return name;
    found ??= name;
  }
  return found;
}

const macintosh = 1;
const windows = 3;
const americanEnglish = 1033;
