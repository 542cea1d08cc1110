/*
 * Reads the header and table directory of a WOFF2 file, decompresses the one stream that holds the
 * tables' contents, and lays them out again as a plain font file. The directory has to be read to
 * its end first, because the packed stream begins right behind it. Tables are then cut from the
 * content in directory order, and `glyf` goes through `unpackGlyphs` if it was changed.
 */
import { decompress } from 'brotli/decompress.js';
import { viewOf } from '../sfntTables';
import { ByteReader } from './ByteReader';
import { unpackGlyphs } from './unpackGlyphs';

/** The font in a WOFF2 file, as the drawing library reads it quickest. Throws where the file is packed in ways that no font of the studio needs. */
export function unpackFont(file: Uint8Array): Uint8Array<ArrayBuffer> {
  const head = new ByteReader(file);
  if (head.uint32() !== signature) throw new Error('This is no WOFF2 file.');
  const flavor = head.uint32();
  // This jump and the two below pass over header fields that unpacking doesn't use.
  head.at = 12;
  const tableCount = head.uint16();
  head.at = 20;
  const packedLength = head.uint32();
  head.at = 48;
  const entries = Array.from({ length: tableCount }, () => readEntry(head));
  const content = new ByteReader(decompress(head.bytes(packedLength)));
  const tables = new Map<string, Uint8Array>();
  for (const { tag, length, isChanged } of entries) {
    // Cut out before the table's kind is looked at, so that the next entry starts at the right
    // place even if these bytes aren't kept.
    const table = content.bytes(length);
    // A changed `loca` is passed over, since `unpackGlyphs` makes it along with `glyf`.
    if (!isChanged) tables.set(tag, table);
    else if (tag === 'glyf') for (const [name, unpacked] of unpackGlyphs(table)) tables.set(name, unpacked);
    else if (tag !== 'loca') throw new Error(`The table "${tag}" is packed in an unknown way.`);
  }
  const about = tables.get('head');
  // That places in the outlines have four bytes.
  if (about) viewOf(about).setUint16(50, 1);
  return joinTables(flavor, tables);
}

/** "wOF2" */
const signature = 0x774f4632;

function readEntry(head: ByteReader): { readonly tag: string; readonly length: number; readonly isChanged: boolean } {
  const flags = head.uint8();
  // The low six bits number a known tag; 63 lies past the end of the list and means that four
  // bytes with the tag follow.
  const tag = tags[flags & 63] ?? String.fromCharCode(...head.bytes(4));
  const way = flags >> 6;
  // For `glyf` and `loca` 3 means unchanged, for other tables 0 does.
  const isChanged = tag === 'glyf' || tag === 'loca' ? way !== 3 : way !== 0;
  const length = head.base128();
  // Only a changed table has a second length, and that is the one it takes up in the content.
  return { tag, isChanged, length: isChanged ? head.base128() : length };
}

/** Those that have a number in these files. Some end with a space. */
const tags = (
  'cmap|head|hhea|hmtx|maxp|name|OS/2|post|cvt |fpgm|glyf|loca|prep|CFF |VORG|EBDT|EBLC|gasp|hdmx|kern|LTSH|PCLT|VDMX|vhea|vmtx|BASE|GDEF|GPOS|' +
  'GSUB|EBSC|JSTF|MATH|CBDT|CBLC|COLR|CPAL|SVG |sbix|acnt|avar|bdat|bloc|bsln|cvar|fdsc|feat|fmtx|fvar|gvar|hsty|just|lcar|mort|morx|opbd|prop|' +
  'trak|Zapf|Silf|Glat|Gloc|Feat|Sill'
).split('|');

function joinTables(flavor: number, tables: ReadonlyMap<string, Uint8Array>): Uint8Array<ArrayBuffer> {
  // Tables begin at multiples of 4: one of 5 bytes takes 8, the rest staying zero.
  const aligned = (length: number) => 4 * Math.ceil(length / 4);
  let end = 12 + 16 * tables.size;
  const font = new Uint8Array([...tables.values()].reduce((sum, { length }) => sum + aligned(length), end));
  const view = viewOf(font);
  view.setUint32(0, flavor);
  view.setUint16(4, tables.size);
  // Font directories are ordered by tag, in code unit order, so "OS/2" comes before "cmap".
  const sorted = [...tables].sort(([one], [other]) => (one < other ? -1 : 1));
  for (const [index, [tag, table]] of sorted.entries()) {
    const record = 12 + 16 * index;
    font.set(new TextEncoder().encode(tag), record);
    view.setUint32(record + 8, end);
    view.setUint32(record + 12, table.length);
    font.set(table, end);
    end += aligned(table.length);
  }
  return font;
}
