import {
  type AnimationProject,
  compositionMatrix,
  contourBounds,
  isLayerActiveAt,
  isShownBackground,
  type Layer,
  layerMatrix,
  layerPoseAt,
  mapCompositionTime,
  unplaced,
} from '#animation/document';
import {
  type Affine,
  applyAffine,
  type BezierContour,
  type Box,
  boxAround,
  joinAffines,
  turnAffine,
  type Vector,
} from '#basics';
import { isBlank } from '../../lottie/shapes/layerPaints';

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
): Box | null | undefined {
  const outlines = paintedOutlines(layer, time, project, outlinesAt);
  return outlines && (outlines.length ? boundsOf(outlines) : null);
}

/** What one layer draws, and where that lies in the composition that is looked at. */
interface PlacedOutline extends ReturnType<KnownOutlines> {
  pose: Layer;
  place: Affine;
}

function paintedOutlines(
  layer: Layer,
  time: number,
  project: AnimationProject,
  outlinesAt: KnownOutlines,
): PlacedOutline[] | undefined {
  if (!layer.visible || !isLayerActiveAt(layer, time)) return [];
  const pose = layerPoseAt(layer, time);
  if (pose.opacity <= 0 || isBlank(pose)) return [];
  if (!layer.compositionId) {
    const outline = { pose, place: layerMatrix(pose), ...outlinesAt(layer, time) };
    return outline.contours.length ? [outline] : [];
  }

  const composition = project.compositions?.find(({ id }) => id === layer.compositionId);
  if (!composition || isShownBackground(composition.background) || pose.clipToRoundedBounds) return undefined;
  const innerTime = mapCompositionTime(layer, composition, time);
  if (innerTime < 0 || innerTime > composition.duration) return [];
  const inside: PlacedOutline[] = [];
  for (const each of composition.layers) {
    const outlines = paintedOutlines(each, innerTime, project, outlinesAt);
    if (!outlines) return undefined;
    inside.push(...outlines);
  }
  const { width, height } = composition;
  const { minX, minY, maxX, maxY } = boundsOf(inside);
  if (Math.min(minX, minY) < 0 || maxX > width || maxY > height) return undefined;
  const around = compositionMatrix(pose, composition);
  return inside.map((outline) => ({ ...outline, place: joinAffines(around, outline.place) }));
}

/** The layer where its own coordinates are those of its composition, without its stroke. */
export function unplacedOutline(layer: Layer): Layer {
  return { ...layer, ...unplaced, strokeWidth: 0 };
}

function boundsOf(outlines: readonly PlacedOutline[]): Box {
  return boxAround(outlines.map(outlineBounds));
}

function outlineBounds({ pose, contours, place, reach }: PlacedOutline): Box {
  const point = (each: Vector) => applyAffine(place, each);
  const tangent = (each: Vector) => turnAffine(place, each);
  const boxes = contours.map(({ v, i, o, c }) =>
    contourBounds(unplacedOutline(pose), { v: v.map(point), i: i.map(tangent), o: o.map(tangent), c }),
  );
  const { minX, minY, maxX, maxY } = boxAround(boxes);
  const [a, b, c, d] = place;
  const [besideX, besideY] = [reach * Math.hypot(a, c), reach * Math.hypot(b, d)];
  return { minX: minX - besideX, minY: minY - besideY, maxX: maxX + besideX, maxY: maxY + besideY };
}
