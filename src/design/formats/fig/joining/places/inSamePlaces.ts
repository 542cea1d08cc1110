import { Matrix2D } from '#basics';
import { affineToMatrix } from '#design/scene';
import { guidToString } from '../../identifiers/figGuid';
import type * as Fig from '../../schema/FigRecords';

type Records = ReadonlyMap<string, Fig.NodeChange>;
type Offset = readonly [x: number, y: number];

/**
 * A file and the two that were made from it, as if all had their layers in the same groups. Places count from the corner of a group, which comes to lie
 * elsewhere when somebody makes one, or moves a layer in it. Here they count as in the own file where that has given a layer another group or its group
 * another corner, else as in the other one.
 */
export function inSamePlaces(files: readonly [from: Records, own: Records, other: Records]): readonly Records[] {
  const [from] = files;
  const shifts = files.map((file) => (file === from ? () => none : shiftsSince(from, file)));
  const placed = files.map((file) => new Map(file));
  for (const guid of new Set(files.flatMap((file) => [...file.keys()]))) {
    const parents = files.map((file) => parentOf(file.get(guid)));
    const home = parents.find((parent) => parent !== undefined) ?? '';
    const movers = [1, 2].filter((k) => parents[k] !== undefined && parents[k] !== home);
    // Whoever gives a layer a frame or another page has moved it further than who groups it.
    const mover = movers.find((k) => !isGroup(files[k].get(parents[k] ?? ''))) ?? movers[0];
    const parentIndex = mover && files[mover].get(guid)?.parentIndex;
    for (const k of movers) {
      const record = files[k].get(guid);
      if (record && parentIndex && k !== mover) placed[k].set(guid, { ...record, parentIndex });
    }
    const isFreed = mover !== undefined && parents[mover] === parentOf(from.get(home)) && isGroup(from.get(home));
    // What has left a group lies where somebody else has moved or turned that meanwhile.
    const holders = parents.map((parent, k) =>
      isFreed && parent === home ? files[k].get(home)?.transform : undefined,
    );
    const around = parents.map((parent = home, k) => shifts[k](home, parent));
    const corners = shifts.map((shift) => shift(guid, guid));
    const place = (mover ? around[mover] : around.find(isFar)) ?? none;
    const corner = corners.find(isFar) ?? none;
    const transforms = files.map((file, k) => within(holders[k], file.get(guid)?.transform ?? unmoved));
    const offsets = transforms.map(({ m00, m01, m10, m11 }, k) => {
      const [x, y] = minus(corners[k], corner);
      const [dx, dy] = holders[k] ? none : minus(place, around[k]);
      return [dx + m00 * x + m01 * y, dy + m10 * x + m11 * y] as const;
    });
    if (!holders.some(Boolean) && !offsets.some(isFar)) continue;
    const known: Fig.Matrix[] = [];
    for (const k of [1, 2, 0]) {
      const record = placed[k].get(guid);
      if (!record?.transform) continue;
      const counted = moved(transforms[k], offsets[k]);
      // Arithmetic is no edit.
      const transform = known.find((each) => isSamePlace(each, counted)) ?? counted;
      known.push(transform);
      placed[k].set(guid, { ...record, transform });
    }
  }
  return placed;
}

/**
 * Gives by how much places have become others in a group whose corner was moved, or for layers that came into another one. Most layers and the corner itself
 * tell that, since some may have been moved as well.
 */
function shiftsSince(from: Records, file: Records): (home: string, there: string) => Offset {
  const counts = new Map<string, Map<string, { offset: Offset; count: number }>>();
  const count = (home: string, there: string, offset: Offset) => {
    const found = counts.get(`${home}>${there}`) ?? new Map();
    const name = offset.map((each) => Math.round(each * 1000)).join();
    found.set(name, { offset, count: (found.get(name)?.count ?? 0) + 1 });
    counts.set(`${home}>${there}`, found);
  };
  const corners = new Map<string, Offset>();
  for (const [guid, record] of file) {
    const before = from.get(guid);
    const [home, there] = [parentOf(before), parentOf(record)];
    if (!record.transform || there === undefined) continue;
    const offset = offsetBetween(before?.transform ?? unmoved, record.transform);
    if (isGroup(record) && isFar(offset)) corners.set(guid, offset);
    if (home !== undefined && (home !== there || isGroup(file.get(there)))) count(home, there, offset);
  }
  for (const [guid, offset] of corners)
    count(from.has(guid) ? guid : (parentOf(file.get(guid)) ?? ''), guid, minus(none, offset));
  return (home, there) => {
    if (home === there && !corners.has(there)) return none;
    const found = [...(counts.get(`${home}>${there}`)?.values() ?? [])];
    return found.find((each) => each.count === Math.max(...found.map(({ count }) => count)))?.offset ?? none;
  };
}

/** A place in something, as it is around that. */
export function within(holder: Fig.Matrix | undefined, place: Fig.Matrix): Fig.Matrix {
  if (!holder) return place;
  const [m00, m01, m02, m10, m11, m12] = Matrix2D.multiply(affineToMatrix(holder), affineToMatrix(place));
  return { m00, m01, m02, m10, m11, m12 };
}

export const unmoved: Fig.Matrix = { m00: 1, m01: 0, m02: 0, m10: 0, m11: 1, m12: 0 };
const none: Offset = [0, 0];
const minus = ([x, y]: Offset, [dx, dy]: Offset): Offset => [x - dx, y - dy];
const isFar = ([x, y]: Offset) => Math.hypot(x, y) > 0.001;
const offsetBetween = (from: Fig.Matrix, to: Fig.Matrix): Offset => [to.m02 - from.m02, to.m12 - from.m12];

function moved(transform: Fig.Matrix, [x, y]: Offset): Fig.Matrix {
  return { ...transform, m02: transform.m02 + x, m12: transform.m12 + y };
}

function isSamePlace(one: Fig.Matrix, other: Fig.Matrix): boolean {
  return isSameTurn(one, other) && !isFar(offsetBetween(one, other));
}

export function isSameTurn(one: Fig.Matrix, other: Fig.Matrix): boolean {
  return (['m00', 'm01', 'm10', 'm11'] as const).every((field) => Math.abs(one[field] - other[field]) < 1e-6);
}

/** Whether the corner follows what the layer holds. */
export function isGroup(record: Fig.NodeChange | undefined): boolean {
  return record?.resizeToFit === true || record?.type === 'BOOLEAN_OPERATION';
}

export function parentOf(record: Fig.NodeChange | undefined): string | undefined {
  return record?.parentIndex && guidToString(record.parentIndex.guid);
}
