import { fileLayerRanges, type Layer, layerPointToParent } from '#animation/document';
import { type Box, clamp, type Vector } from '#basics';
import { boxSide } from './boxHandles';
import { reachFrom } from './scaleAbout';

type Growth = Partial<Pick<Layer, 'width' | 'height' | 'x' | 'y'>>;

/** Like `resizeBySideHandle` for a picture that is cropped instead of stretched: its frame grows, and its scale stays. */
export function growBySideHandle(pose: Layer, box: Box, target: Vector, side: number): Growth {
  const axis = side % 2;
  const [size, scale] = axis ? (['height', pose.scaleY] as const) : (['width', pose.scaleX] as const);
  const fixed = boxSide(box, (side + 2) % 4);
  const length = boxSide(box, side)[axis] - fixed[axis];
  if (!scale || !length) return {};
  const outwards = Math.sign(length);
  const wanted = pose[size] + outwards * (reachFrom(pose, fixed, target)[axis] / scale - length);
  const grown = clamp(wanted, 1, fileLayerRanges[size][1]);
  // The frame grows around its middle.
  const moved: Vector = [...fixed];
  moved[axis] -= (outwards * (grown - pose[size])) / 2;
  const [before, after] = [layerPointToParent(pose, fixed), layerPointToParent(pose, moved)];
  return { [size]: grown, x: pose.x + before[0] - after[0], y: pose.y + before[1] - after[1] };
}

/** The same by a corner, along both axes. */
export function growByCorner(pose: Layer, box: Box, target: Vector, corner: number): Growth {
  const wider = growBySideHandle(pose, box, target, corner % 2 ? 2 : 0);
  const beside = ((wider.width ?? pose.width) - pose.width) / 2;
  const widerBox = { ...box, minX: box.minX - beside, maxX: box.maxX + beside };
  return { ...wider, ...growBySideHandle({ ...pose, ...wider }, widerBox, target, corner < 2 ? 1 : 3) };
}
