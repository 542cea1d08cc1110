import { isSameNumber } from '#basics';
import type { CollaborationDocument } from '../CollaborationDocument';

export const axes = ['x', 'y'] as const;
export type Axis = (typeof axes)[number];
export type Shift = Readonly<Record<Axis, number>>;

/** A composition of one version of a document. */
export type Home = readonly [document: CollaborationDocument, id: string];

/**
 * By how much places are others for layers that were moved from one composition into another, as they count from its corner. The corner of a group tells
 * that, unless somebody has moved the group since, and so does each layer that wasn't moved by itself. A group is larger than what it was made in by what
 * it has room for, and its corner lies no farther out than that.
 */
export function shiftBetween(home: Home, there: Home): Shift {
  if (home[1] === there[1]) return { x: 0, y: 0 };
  const [before, after] = [home, there].map(([{ compositions }, id]) => compositions[id]);
  const moved = Object.values(after.layers).filter(({ id }) => Object.hasOwn(before.layers, id));
  const shiftOf = (axis: Axis) => {
    const room = after[lengths[axis]] - before[lengths[axis]];
    const shifts = [
      cornerOf(home, axis) - cornerOf(there, axis),
      ...moved.map((layer) => layer[axis] - before.layers[layer.id][axis]),
    ];
    // Layers mostly reach beyond one side of the frame.
    const likely = shifts.filter((shift) => isSameNumber(shift, 0) || isSameNumber(shift, room));
    const possible = shifts.filter((shift) => Math.min(0, room) <= shift && shift <= Math.max(0, room));
    return mostCommon([likely, possible, shifts].find(({ length }) => length) ?? []);
  };
  return { x: shiftOf('x'), y: shiftOf('y') };
}

const lengths = { x: 'width', y: 'height' } as const;
const anchors = { x: 'anchorX', y: 'anchorY' } as const;

/** Where a composition begins on the stage, as far as each layer that shows one does so unturned and in its own size. */
function cornerOf([document, id]: Home, axis: Axis): number {
  for (const [home, { layers }] of Object.entries(document.compositions))
    for (const layer of Object.values(layers))
      if (layer.compositionId === id) {
        const middle = layer[axis] - layer[anchors[axis]];
        return middle - document.compositions[id][lengths[axis]] / 2 + cornerOf([document, home], axis);
      }
  return 0;
}

function mostCommon(values: readonly number[]): number {
  const counts = values.map((value) => values.filter((each) => isSameNumber(each, value)).length);
  return values[counts.indexOf(Math.max(...counts))];
}
