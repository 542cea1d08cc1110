/*
 * Turns a style name into axis settings by reading the font's `fvar` table. A named instance with
 * the same name gives a value for each axis; failing that, only the weight axis is set, from the
 * weight parsed out of the style. Null means that there is no usable `fvar` table, an empty list
 * that neither an instance nor a weight axis was found.
 */
import { clamp } from '#basics';
import type { FontVariation } from '#design/scene';
import { parseFontStyle } from '../fontStyles';
import { findSfntTable, readNameRecord, readTag, viewOf } from './sfntTables';

/** How a variable font has to be set for one of its styles; null for any other font. */
export function namedInstanceAxes(bytes: Uint8Array, style: string): FontVariation[] | null {
  const view = viewOf(bytes);
  const table = findSfntTable(view, 'fvar');
  if (!table || table.length < 16) return null;
  const [axesOffset, axisCount, axisSize, instanceCount, instanceSize] = [4, 8, 10, 12, 14].map((field) =>
    view.getUint16(table.offset + field),
  );
  // An instance has 4 bytes before its values and 4 for each axis, so 2 axes need at least 12.
  // Larger records are fine, as the steps below use the stated sizes.
  if (axisSize < 20 || instanceSize < 4 + 4 * axisCount) return null;
  if (axesOffset + axisCount * axisSize + instanceCount * instanceSize > table.length) return null;
  const firstAxis = table.offset + axesOffset;
  const axes = Array.from({ length: axisCount }, (_, index) => firstAxis + index * axisSize);

  const names = findSfntTable(view, 'name');
  const firstInstance = firstAxis + axisCount * axisSize;
  for (let index = 0; names && index < instanceCount; index++) {
    const instance = firstInstance + index * instanceSize;
    const name = readNameRecord(view, names, view.getUint16(instance));
    if (name === null || plain(name) !== plain(style)) continue;
    // An instance lists its values in the order of the axes, which is why `k` serves both.
    return axes.map((axis, k) => ({ axis: readTag(view, axis), value: readFixed(view, instance + 4 + 4 * k) }));
  }

  const weightAxis = axes.find((axis) => readTag(view, axis) === 'wght');
  if (weightAxis === undefined) return [];
  const [min, max] = [readFixed(view, weightAxis + 4), readFixed(view, weightAxis + 12)];
  return [{ axis: 'wght', value: clamp(parseFontStyle(style).weight, min, max) }];
}

function readFixed(view: DataView, offset: number): number {
  // Signed 16.16 fixed point: 0x02BC0000 is 700.
  return view.getInt32(offset) / 65_536;
}

function plain(name: string): string {
  // Lets "Semi Bold" match "SemiBold".
  return name.toLowerCase().replace(/\s/g, '');
}
