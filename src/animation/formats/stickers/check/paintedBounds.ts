import {
  type AnimationProject,
  contourBounds,
  isLayerActiveAt,
  isShownBackground,
  type Layer,
  layerPoseAt,
  mapCompositionTime,
} from '#animation/document';
import {
  type Affine,
  applyAffine,
  type BezierContour,
  type Box,
  boxAround,
  identity,
  joinAffines,
  rotation,
  scaling,
  translation,
  turnAffine,
  type Vector,
} from '#basics';

/** The outlines that a layer is drawn with at a time, in its own coordinates, and how far its stroke reaches beyond them. */
export type KnownOutlines = (layer: Layer, time: number) => { contours: BezierContour[]; reach: number };

/**
 * The box around the very outlines in a group, or null when nothing shows. A box that is turned with its group reaches farther than a circle in it does.
 * Undefined where a frame, a background or a clip has a say in what shows.
 */
export function paintedBounds(
  layer: Layer,
  time: number,
  project: AnimationProject,
  outlinesAt: KnownOutlines,
  place = identity,
): Box | null | undefined {
  if (!layer.visible || !isLayerActiveAt(layer, time)) return null;
  const pose = layerPoseAt(layer, time);
  if (pose.opacity <= 0) return null;
  const placed = joinAffines(place, placement(pose));
  if (!layer.compositionId) {
    const { contours, reach } = outlinesAt(layer, time);
    return contours.length ? outlineBounds(pose, contours, placed, reach) : null;
  }

  const composition = project.compositions?.find(({ id }) => id === layer.compositionId);
  if (!composition || isShownBackground(composition.background) || pose.clipToRoundedBounds) return undefined;
  const innerTime = mapCompositionTime(layer, composition, time);
  if (innerTime < 0 || innerTime > composition.duration) return null;
  const boundsWithin = (inner: Affine) => {
    const boxes = composition.layers.map((each) => paintedBounds(each, innerTime, project, outlinesAt, inner));
    if (boxes.includes(undefined)) return undefined;
    const shown = boxes.filter((box) => !!box);
    return shown.length ? boxAround(shown) : null;
  };
  const { width, height } = composition;
  const inFrame = boundsWithin(identity);
  if (!inFrame) return inFrame;
  if (Math.min(inFrame.minX, inFrame.minY) < 0 || inFrame.maxX > width || inFrame.maxY > height) return undefined;
  const stretch = scaling(pose.width / width, pose.height / height);
  return boundsWithin([placed, stretch, translation(-width / 2, -height / 2)].reduce(joinAffines));
}

function placement({ x, y, rotation: degrees, scaleX, scaleY, anchorX, anchorY }: Layer): Affine {
  return [translation(x, y), rotation(degrees), scaling(scaleX, scaleY), translation(-anchorX, -anchorY)].reduce(
    joinAffines,
  );
}

function outlineBounds(pose: Layer, contours: BezierContour[], place: Affine, reach: number): Box {
  const point = (each: Vector) => applyAffine(place, each);
  const tangent = (each: Vector) => turnAffine(place, each);
  const unplaced = { ...pose, x: 0, y: 0, anchorX: 0, anchorY: 0, rotation: 0, scaleX: 1, scaleY: 1, strokeWidth: 0 };
  const boxes = contours.map(({ v, i, o, c }) =>
    contourBounds(unplaced, { v: v.map(point), i: i.map(tangent), o: o.map(tangent), c }),
  );
  const { minX, minY, maxX, maxY } = boxAround(boxes);
  const [a, b, c, d] = place;
  const [besideX, besideY] = [reach * Math.hypot(a, c), reach * Math.hypot(b, d)];
  return { minX: minX - besideX, minY: minY - besideY, maxX: maxX + besideX, maxY: maxY + besideY };
}
