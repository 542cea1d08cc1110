import { type Matrix, Matrix2D } from '#basics';
import { affineToMatrix, applyAffine } from '#design/scene';
import type * as Fig from '../../schema/FigRecords';
import { isGroup, isSameTurn } from './inSamePlaces';

type Version = Fig.NodeChange | undefined;

/**
 * The place of a layer of which two people have changed the record, once it has its size. Moving it across, moving it down, turning it and mirroring it are
 * different things; of the same thing the own edit counts. Nothing where a version lacks the layer.
 */
export function joinTransforms(
  [before, mine, theirs]: readonly Version[],
  joined: Fig.NodeChange,
): Fig.Matrix | undefined {
  const [from, own, other] = [before, mine, theirs].map((version) => version?.transform);
  if (!from || !own || !other) return;
  const [isTurned, isTurnedElsewhere] = [own, other].map((each) => !isSameTurn(from, each));
  if (!isTurned && !isTurnedElsewhere) {
    const place = (field: 'm02' | 'm12') => (own[field] === from[field] ? other[field] : own[field]);
    return { ...own, m02: place('m02'), m12: place('m12') };
  }
  // Layers turn about their middle, but lines about their start. What comes into a group makes that larger, and moves nothing in it.
  const sizes = [before, mine, theirs, joined].map((version) =>
    joined.type === 'LINE' ? undefined : (isGroup(joined) ? before : version)?.size,
  );
  const [start, here, there] = [from, own, other].map((place, k) => middleOf(place, sizes[k]));
  const turn = isTurned && isTurnedElsewhere ? joinTurns(from, own, other) : isTurned ? own : other;
  const { x, y } = middleOf({ ...turn, m02: 0, m12: 0 }, sizes[3]);
  return { ...turn, m02: here.x + there.x - start.x - x, m12: here.y + there.y - start.y - y };
}

function middleOf(place: Fig.Matrix, { x, y }: Fig.Vector = { x: 0, y: 0 }): Fig.Vector {
  return applyAffine(place, { x: x / 2, y: y / 2 });
}

/** What one has turned and the other one mirrored is both. */
function joinTurns(from: Fig.Matrix, own: Fig.Matrix, other: Fig.Matrix): Fig.Matrix {
  const [before, mine, theirs] = [from, own, other].map(affineToMatrix);
  const [isMirrored, isMirroredElsewhere] = [mine, theirs].map((each) => isMirror(each) !== isMirror(before));
  const back = Matrix2D.invert(before);
  if (isMirrored === isMirroredElsewhere || !back) return own;
  const [m00, m01, , m10, m11] = Matrix2D.multiply(isMirrored ? mine : theirs, back, isMirrored ? theirs : mine);
  return { ...own, m00, m01, m10, m11 };
}

const isMirror = ([m00, m01, , m10, m11]: Matrix) => m00 * m11 < m01 * m10;
