import {
  type BezierContour,
  type Box,
  boxAround,
  boxContour,
  checkTime,
  commonBox,
  contourCubics,
  cubicExtremes,
  type Vector,
} from '#basics';
import { projectLimits } from '../checks/projectLimits';
import { isShownBackground } from '../colors/isShownBackground';
import { isLayerActiveAt, mapCompositionTime } from '../compositions/compositionTime';
import { layerPoseAt, propertyValueAt } from '../keyframes/layerPoseAt';
import type { AnimationProject, Composition, Layer } from '../project/AnimationProject';
import { layerTurn } from './layerMatrix';
import { layerBox, layerContours } from './layerOutline';
import { layerPlacement } from './layerPointToParent';
import { roundedLayerContours } from './roundedLayerContours';

/** The box that a posed layer takes up in its composition, half its stroke included. Corners count as if they were sharp. */
export function layerBounds(pose: Layer): Box {
  return boxAround(layerContours(pose).map((contour) => contourBounds(pose, contour)));
}

/** The same for a single contour in the layer's own coordinates. */
export function contourBounds(pose: Layer, contour: BezierContour): Box {
  const toParent = layerPlacement(pose);
  const vertices = contour.v.map(toParent);
  const curves = contourCubics(contour).map((cubic) => cubic.map(toParent));
  const [minX, maxX] = extent(vertices, curves, 0);
  const [minY, maxY] = extent(vertices, curves, 1);
  const [besideX, besideY] = strokeReach(pose);
  return { minX: minX - besideX, minY: minY - besideY, maxX: maxX + besideX, maxY: maxY + besideY };
}

/** What is known of a layer's bounds at a time: its box, null when it shows nothing, undefined when they are to be worked out. */
export type KnownBounds = (layer: Layer, time: number) => Box | null | undefined;

/**
 * Takes all corners as sharp: rounding those of a scribble, which may show a hundred times, takes as long as drawing it. For the same reason
 * what never moves is measured once.
 */
export function sharpBounds(layer: Layer, time: number): Box {
  const known = stillBounds.get(layer);
  if (known) return known;
  checkTime();
  const bounds = layerBounds(layerPoseAt(layer, time));
  if (!Object.values(layer.tracks).some((track) => track?.length)) stillBounds.set(layer, bounds);
  return bounds;
}

const stillBounds = new WeakMap<Layer, Box>();

/**
 * The box that a stored layer fills in its composition at `time`, or null when it shows nothing. An instance fills what its composition shows.
 * `chain` has the ids of the compositions around the layer.
 */
export function layerBoundsAt(
  layer: Layer,
  time: number,
  project: AnimationProject,
  chain: readonly string[] = [],
  override?: KnownBounds,
): Box | null {
  if (!layer.visible || !isLayerActiveAt(layer, time) || propertyValueAt(layer, 'opacity', time) <= 0) return null;
  const known = layer.compositionId ? undefined : override?.(layer, time);
  if (known !== undefined) return known;
  const pose = layerPoseAt(layer, time);
  if (!layer.compositionId) return boxAround(roundedLayerContours(pose).map((contour) => contourBounds(pose, contour)));
  const composition = project.compositions?.find(({ id }) => id === layer.compositionId);
  if (!composition || chain.includes(composition.id) || chain.length >= projectLimits.nesting)
    throw new Error('Некорректная вложенность композиции.');
  const innerTime = mapCompositionTime(layer, composition, time);
  if (innerTime < 0 || innerTime > composition.duration) return null;
  const innerChain = [...chain, composition.id];
  const boxAroundInner = (areInstances: boolean) =>
    boxAround(
      composition.layers
        .filter(({ compositionId }) => !!compositionId === areInstances)
        .flatMap((inner) => layerBoundsAt(inner, innerTime, project, innerChain, override) ?? []),
    );
  const measure = () => boxAroundInner(false);
  const drawn = override === sharpBounds ? rememberedBox(composition, innerTime, measure) : measure();
  return instanceBounds(layer, pose, composition, boxAround([drawn, boxAroundInner(true)]));
}

/**
 * The sharp box around all in a composition but its instances, whose own compositions change without it. The frame and the fields of a selected group ask for
 * it at each step of the group.
 */
function rememberedBox(composition: Composition, time: number, measure: () => Box): Box {
  const recent = recentBoxes.get(composition) ?? [];
  const found = recent.find((known) => known.time === time) ?? { time, box: measure() };
  recentBoxes.set(composition, [found, ...recent.filter((known) => known !== found)].slice(0, mostTimes));
  return found.box;
}

const recentBoxes = new WeakMap<Composition, readonly { time: number; box: Box }[]>();

/** Several instances may show one composition at different times. */
const mostTimes = 8;

function extent(vertices: Vector[], curves: Vector[][], axis: 0 | 1): [low: number, high: number] {
  let low = Infinity;
  let high = -Infinity;
  const include = (value: number) => {
    low = Math.min(low, value);
    high = Math.max(high, value);
  };
  for (const vertex of vertices) include(vertex[axis]);
  for (const [start, afterStart, beforeEnd, end] of curves) {
    const [a, b] = [afterStart[axis], beforeEnd[axis]];
    // A curve never leaves the hull of its control points, and most of these lie within what is known already.
    if (Math.min(a, b) < low || Math.max(a, b) > high) cubicExtremes(start[axis], a, b, end[axis]).forEach(include);
  }
  return [low, high];
}

/** How far half the stroke reaches beyond a contour, scaled and turned with the layer. */
function strokeReach(pose: Layer): Vector {
  const { compositionId, stroke, strokeWidth } = pose;
  if (compositionId || stroke === 'none' || !(strokeWidth > 0)) return [0, 0];
  const [a, b, c, d] = layerTurn(pose);
  const half = strokeWidth / 2;
  return [half * Math.hypot(a, c), half * Math.hypot(b, d)];
}

/** What an instance shows of the box around all in its composition: within the composition's frame, stretched to the instance's size and cut to its clip. */
function instanceBounds(layer: Layer, pose: Layer, composition: Composition, inner: Box): Box | null {
  const { width, height, background } = composition;
  const frame = { minX: 0, minY: 0, maxX: width, maxY: height };
  const isFilled = isShownBackground(background);
  const shown = isFilled ? frame : commonBox(inner, frame);
  if (!shown) return null;
  // A layer that is cut to its box keeps what it shows at its resting size while the cut moves.
  const { maxX: halfWidth, maxY: halfHeight } = layerBox(pose.clipToRoundedBounds ? layer : pose);
  const stretched = {
    minX: (shown.minX / width - 0.5) * 2 * halfWidth,
    minY: (shown.minY / height - 0.5) * 2 * halfHeight,
    maxX: (shown.maxX / width - 0.5) * 2 * halfWidth,
    maxY: (shown.maxY / height - 0.5) * 2 * halfHeight,
  };
  const visible = pose.clipToRoundedBounds ? commonBox(stretched, layerBox(pose)) : stretched;
  return visible && contourBounds(pose, boxContour(visible));
}
