/*
 * Finds out whether what a layer paints stays on the canvas, going from quick estimates to exact
 * outlines. The paths of drawn layers are collected once, then placed by the layer's pose at each
 * moment. A simplified box is tried first, the real contours next, and for groups the outlines
 * inside them last. The first one that fits settles that moment, and a single moment where none
 * fits makes the layer fail.
 */
import {
  type AnimationProject,
  contourBounds,
  type KnownBounds,
  type Layer,
  layerBoundsAt,
  layerPoseAt,
} from '#animation/document';
import { type BezierContour, type Box, boxAround, boxContour } from '#basics';
import { frameTimes } from '../../frames/frameCount';
import type { PathItem } from '../../lottie/LottieDocument';
import { shownLayers } from '../../lottie/layers/shownLayers';
import type { PreparedVectorPaths } from '../../lottie/PreparedVectorPaths';
import { isBlank, isFilled, isStroked } from '../../lottie/shapes/layerPaints';
import { outlineItems } from '../../lottie/shapes/outlineItems';
import { preparedPathAt } from '../../lottie/shapes/preparedPathAt';
import { paintedBounds, unplacedOutline } from './paintedBounds';

/** Pixels that a layer may reach beyond the canvas. */
const tolerance = 0.02;

/** Tells of a layer whether it stays on the canvas on every frame and at the end. */
export function createBoundsCheck(project: AnimationProject, prepared: PreparedVectorPaths): (layer: Layer) => boolean {
  const { width, height, duration, fps } = project;
  const outlines = shownOutlines(project, prepared);
  const exact = boundsOf(outlines, fps);
  const rough = boundsOf(new Map([...outlines].map(([layer, outline]) => [layer, roughOutline(layer, outline)])), fps);
  // The end is looked at beside the frames, so a pose reached only there counts too.
  const times = [...frameTimes(project), duration];
  // No box means that nothing is painted, which counts as inside. On a canvas 512 wide, x may run
  // from -0.02 to 512.02.
  const isInside = (box: Box | null) =>
    !box ||
    (Math.min(box.minX, box.minY) >= -tolerance && box.maxX <= width + tolerance && box.maxY <= height + tolerance);
  const outlinesAt = (layer: Layer, time: number) => drawnOutline(outlines.get(layer), layer, time, fps);
  // Turned boxes around the outlines are quick to place, and mostly tell.
  return (layer) =>
    times.every((time) => {
      // The exact outlines are worked out only if the rough box does not fit. A rough box that
      // reaches too far proves nothing, as it may be larger than the shape.
      if ([rough, exact].some((known) => isInside(layerBoundsAt(layer, time, project, [], known)))) return true;
      const painted = layer.compositionId ? paintedBounds(layer, time, project, outlinesAt) : undefined;
      // Undefined, where the outlines alone cannot tell, counts as leaving the canvas.
      return painted !== undefined && isInside(painted);
    });
}

/** The paths that a layer is written with. */
interface ShownOutline {
  paths: PathItem[];
  /** Half the stroke reaches beyond the paths. */
  isStroked: boolean;
}

function shownOutlines(project: AnimationProject, prepared: PreparedVectorPaths): Map<Layer, ShownOutline> {
  const drawn = shownLayers(project).filter(({ layer }) => layer.compositionId === undefined);
  return new Map(
    drawn.map(({ layer, frame }) => {
      const { fill, stroke } = prepared.get(layer) ?? {};
      const filled = fill ?? outlineItems(layer, frame);
      if (!stroke) return [layer, { paths: filled, isStroked: isStroked(layer) }];
      // A prepared stroke is already an outline of its own, so isStroked is false; otherwise the
      // stroke's width would be added around it a second time.
      return [layer, { paths: isFilled(layer) ? [...filled, ...stroke] : stroke, isStroked: false }];
    }),
  );
}

function boundsOf(outlines: ReadonlyMap<Layer, ShownOutline>, fps: number): KnownBounds {
  return (layer, time) => {
    const { contours, reach } = drawnOutline(outlines.get(layer), layer, time, fps);
    if (!contours.length) return null;
    // Replaces the pose's own stroke width: a stroke 10 wide has a reach of 5 and gets its 10
    // back, while a prepared one has a reach of 0 and adds nothing.
    const placed = { ...layerPoseAt(layer, time), strokeWidth: 2 * reach };
    return boxAround(contours.map((contour) => contourBounds(placed, contour)));
  };
}

/**
 * Layers without an entry, such as groups, give no contours, and so do blank poses.
 */
function drawnOutline(outline: ShownOutline | undefined, layer: Layer, time: number, fps: number) {
  const { paths, isStroked } = outline ?? { paths: [], isStroked: false };
  const pose = layerPoseAt(layer, time);
  if (isBlank(pose)) return { contours: [], reach: 0 };
  const contours = paths.map((path) => preparedPathAt(path, time, fps)).filter(isSpread);
  return { contours, reach: isStroked ? Math.max(0, pose.strokeWidth) / 2 : 0 };
}

/** The box around paths that never change, in their place. */
function roughOutline(layer: Layer, outline: ShownOutline): ShownOutline {
  const contours = outline.paths.flatMap(({ ks }) => (ks.a === 0 ? [ks.k] : []));
  // One animated path is enough to keep the outline as it is, since a box around the others would
  // miss it.
  if (!contours.length || contours.length < outline.paths.length) return outline;
  const box = boxContour(boxAround(contours.map((contour) => contourBounds(unplacedOutline(layer), contour))));
  return { ...outline, paths: [{ ty: 'sh', ks: { a: 0, k: box } }] };
}

/** Contours that show on some frames only are a single point on the others. */
function isSpread({ v, i, o }: BezierContour): boolean {
  // Such a point would stretch the box to a place where nothing is painted. A contour with more
  // than one place, or with a tangent that isn't zero, is kept.
  return v.some(([x, y], k) => x !== v[0][0] || y !== v[0][1] || [...i[k], ...o[k]].some((tangent) => tangent !== 0));
}
