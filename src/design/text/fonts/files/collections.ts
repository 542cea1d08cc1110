import { findSfntTable, readNameRecord, readTag, viewOf } from './sfntTables';

/** The font with this PostScript name out of a file that holds several, as a file of its own. Any other file stays as it is. */
export function fontFromCollection(bytes: Uint8Array<ArrayBuffer>, postscriptName: string): Uint8Array<ArrayBuffer> {
  const view = viewOf(bytes);
  if (bytes.length < 16 || readTag(view, 0) !== 'ttcf') return bytes;
  const starts = Array.from({ length: view.getUint32(8) }, (_, index) => view.getUint32(12 + 4 * index));
  const nameOf = (start: number) => {
    const names = findSfntTable(view, 'name', start);
    return names && readNameRecord(view, names, postscriptNameId);
  };
  return fontAt(bytes, starts.find((start) => nameOf(start) === postscriptName) ?? starts[0]);
}

const postscriptNameId = 6;

/** Its tables lie anywhere in the collection, and other fonts may use them, too. */
function fontAt(bytes: Uint8Array<ArrayBuffer>, start: number): Uint8Array<ArrayBuffer> {
  const view = viewOf(bytes);
  const headLength = 12 + 16 * view.getUint16(start + 4);
  const records = Array.from({ length: view.getUint16(start + 4) }, (_, index) => 12 + 16 * index);
  const padded = (record: number) => Math.ceil(view.getUint32(start + record + 12) / 4) * 4;
  const font = new Uint8Array(records.reduce((length, record) => length + padded(record), headLength));
  font.set(bytes.subarray(start, start + headLength));
  let end = headLength;
  for (const record of records) {
    const [offset, length] = [view.getUint32(start + record + 8), view.getUint32(start + record + 12)];
    font.set(bytes.subarray(offset, offset + length), end);
    viewOf(font).setUint32(record + 8, end);
    end += padded(record);
  }
  return font;
}
