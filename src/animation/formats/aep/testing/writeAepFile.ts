/*
 * Turns a tree of planned chunks into the bytes of an After Effects file, so that tests can read
 * files made on the spot. Each chunk becomes a four-character tag, a size and its data, with lists
 * calling back into the same function for their children. One flag sets the byte order of sizes
 * and number fields throughout, and the outermost tag announces it.
 */
import { joinBytes } from '#basics';
import { type AepField, type AepNode, list } from './AepNode';

/** The bytes of a project with these items in its root folder. `others` stand beside the folder. */
export function writeAepFile(items: readonly AepNode[], littleEndian = false, others: readonly AepNode[] = []) {
  return writeAepContainer([list('Fold', ...items), ...others], littleEndian);
}

export function writeAepContainer(chunks: readonly AepNode[], littleEndian = false): Uint8Array<ArrayBuffer> {
  // The form name after the size counts as part of the body, so the size covers its four bytes as
  // well as the chunks.
  const body = joinBytes([fourCharacters('Egg!'), ...chunks.map((chunk) => chunkBytes(chunk, littleEndian))]);
  return joinBytes([fourCharacters(littleEndian ? 'RIFF' : 'RIFX'), sizeBytes(body.length, littleEndian), body]);
}

function chunkBytes(node: AepNode, littleEndian: boolean): Uint8Array {
  // Lists have a type and records a tag, which is how the two are told apart.
  const isList = 'type' in node;
  const data = isList
    ? joinBytes([fourCharacters(node.type), ...node.children.map((child) => chunkBytes(child, littleEndian))])
    : recordBytes(node.length, node.fields, littleEndian);
  const tag = fourCharacters(isList ? 'LIST' : node.tag);
  // Data of odd length gets a zero byte that its size doesn't count: 3 bytes are written with size
  // 3 but take up 4, which keeps the next chunk at an even offset.
  return joinBytes([tag, sizeBytes(data.length, littleEndian), data, new Uint8Array(data.length % 2)]);
}

/**
 * Bytes that no field touches stay zero, and where fields overlap the later one wins. A field that
 * reaches past the length makes DataView throw a RangeError.
 */
function recordBytes(length: number, fields: readonly AepField[], littleEndian: boolean): Uint8Array {
  const bytes = new Uint8Array(length);
  const view = new DataView(bytes.buffer);
  for (const [offset, kind, value] of fields) writers[kind](view, offset, value, littleEndian);
  return bytes;
}

const writers: Record<AepField[1], (view: DataView, offset: number, value: number, littleEndian: boolean) => void> = {
  u8: (view, offset, value) => view.setUint8(offset, value),
  u16: (view, offset, value, littleEndian) => view.setUint16(offset, value, littleEndian),
  u32: (view, offset, value, littleEndian) => view.setUint32(offset, value, littleEndian),
  i32: (view, offset, value, littleEndian) => view.setInt32(offset, value, littleEndian),
  f32: (view, offset, value, littleEndian) => view.setFloat32(offset, value, littleEndian),
  f64: (view, offset, value, littleEndian) => view.setFloat64(offset, value, littleEndian),
};

function sizeBytes(size: number, littleEndian: boolean): Uint8Array {
  return recordBytes(4, [[0, 'u32', size]], littleEndian);
}

/**
 * One byte for each character and no padding, so a tag must be given with all four, as 'Pin ' with
 * its space.
 */
function fourCharacters(tag: string): Uint8Array {
  return Uint8Array.from(tag, (character) => character.charCodeAt(0));
}
