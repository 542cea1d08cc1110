/*
 * Describes a footage item as a solid or as a file, from the chunks in its `Pin ` list. Missing
 * details don't stop the read: the size falls back to 0, the name to one made from the id, and
 * colour or path are left out.
 */
import { colorToHex } from '#basics';
import type { AepChunk } from '../container/AepChunk';
import { readFourCC, readRiffF32, readRiffU16, readRiffU32 } from '../container/binaryFields';
import { decodeAepText } from '../container/decodeAepText';
import { findRiffList, riffChunkData } from '../container/findRiffChunk';
import type { AepFootageData } from './AepProjectData';
import type { AepReadState } from './AepReadState';
import { parseJsonRecord } from './parseJsonRecord';

/** A solid colour, or a file outside the project, which nobody opens. */
export function parseAepFootage(
  item: AepChunk,
  { id, name }: { id: number; name: string },
  state: AepReadState,
): AepFootageData {
  const { littleEndian } = state;
  const source = findRiffList(item.children, 'Pin ')?.children ?? [];
  const size = riffChunkData(source, 'sspc');
  // The second number ends at byte 38, so a shorter record gives 0 for both.
  const [width, height] =
    size && size.length >= 38 ? [30, 34].map((offset) => readRiffU32(size, offset, littleEndian)) : [0, 0];

  const options = riffChunkData(source, 'opti');
  // 26 bytes cover the last colour component, at 22 to 25, so the helpers read without checks of
  // their own.
  if (options && options.length >= 26 && isSolid(options, littleEndian)) {
    const color = solidColor(options, id, state);
    const solidName = name || decodeAepText(options.subarray(26)) || `Footage ${id}`;
    return { id, name: solidName, width, height, type: 'solid', ...(color && { color }) };
  }
  const path = filePath(source);
  // Splitting at both separators gives `a.mov` for `/clips/a.mov` and for a path with backslashes.
  // An empty last part falls through to the id.
  const fileName = name || path?.split(/[/\\]/).pop() || `Footage ${id}`;
  return { id, name: fileName, width, height, type: 'file', ...(path && { path }) };
}

function isSolid(options: Uint8Array, littleEndian: boolean): boolean {
  return readFourCC(options, 0) === 'Soli' || readRiffU16(options, 4, littleEndian) === 9;
}

function solidColor(options: Uint8Array, id: number, { littleEndian, issues }: AepReadState): string | undefined {
  const components = [14, 18, 22].map((offset) => readRiffF32(options, offset, littleEndian));
  // NaN fails both comparisons, so it is reported as well.
  if (components.every((component) => component >= 0 && component <= 1)) return colorToHex(components);
  const message = `Solid ${id} uses HDR/out-of-range color components; no clamping was applied.`;
  issues.push({ code: 'solid-color-range', message, severity: 'error' });
  return undefined;
}

function filePath(source: readonly AepChunk[]): string | undefined {
  const text = riffChunkData(findRiffList(source, 'Als2')?.children ?? [], 'alas');
  // Text this long isn't parsed. Text that isn't a JSON record gives no path either, without an
  // error.
  if (!text || text.length >= 65_536) return undefined;
  const record = parseJsonRecord(text);
  return ['fullpath', 'fullPath', 'path', 'absolutePath']
    .map((field) => record[field])
    .find((value) => typeof value === 'string');
}
