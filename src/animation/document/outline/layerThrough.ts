import { type Affine, joinAffines, rotation as turnBy } from '#basics';
import { withAddition } from '../keyframes/withAddition';
import type { Layer } from '../project/AnimationProject';
import { mapLayerValues } from '../project/mapLayerValues';

/**
 * The layer in the coordinates of another composition, into which the matrix leads: it lies, turns and moves there as it did. What would be slanted, since it
 * lies turned in something stretched, keeps its right angles.
 */
export function layerThrough(layer: Layer, matrix: Affine): Layer {
  const [a, b, c, d, e, f] = matrix;
  const [right, rightDown, down, downDown] = joinAffines(matrix, turnBy(layer.rotation));
  const side = a * d < b * c ? -1 : 1;
  const degrees = (Math.atan2(side * rightDown, side * right) * 180) / Math.PI - side * layer.rotation;
  const turn = degrees - 360 * Math.round(degrees / 360);
  const placed = mapLayerValues(layer, {
    x: (x) => a * x + e,
    y: (y) => d * y + f,
    rotation: (rotation) => side * rotation + turn,
    scaleX: (scale) => scale * side * Math.hypot(right, rightDown),
    scaleY: (scale) => scale * Math.hypot(down, downDown),
  });
  return withShare(withShare(placed, 'x', c, layer, 'y'), 'y', b, layer, 'x');
}

/** In something turned, each coordinate is also a share of the other one. */
function withShare(layer: Layer, axis: 'x' | 'y', share: number, before: Layer, other: 'x' | 'y'): Layer {
  if (!share) return layer;
  const track = before.tracks[other]?.map((key) => ({ ...key, value: key.value * share }));
  if (track?.length) return withAddition(layer, axis, track);
  return mapLayerValues(layer, { [axis]: (value: number) => value + before[other] * share });
}
