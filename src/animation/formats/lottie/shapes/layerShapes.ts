/*
 * Builds what a layer draws as Lottie shapes: takes prepared paths or an outline of the layer,
 * adds the paints, and wraps the result in groups for anchor and scale. Strokes come before fills
 * because Lottie draws earlier items on top. A plain layer shares one outline between both paints;
 * with prepared paths or a gradient each paint gets its own group, so that it colours only the
 * paths beside it.
 */
import { type AnimatableProperty, type CompositionFrame, type Layer, restValue } from '#animation/document';
import { encodeGradientPaint } from '../gradients/encodeGradientPaint';
import { encodeLottieProperty } from '../keys/encodeLottieProperty';
import type { PathItem, ShapeItem } from '../LottieDocument';
import type { LottieSource } from '../LottieSource';
import type { PreparedLayerPaths } from '../PreparedVectorPaths';
import { isFilled, isStroked } from './layerPaints';
import { outlineItems } from './outlineItems';
import { solidFill, solidStroke, wrapInGroup } from './shapeItems';

/** Everything that a layer draws, topmost first, in groups that scale it about its anchor. */
export function layerShapes(
  layer: Layer,
  frame: CompositionFrame,
  { prepared, countPoints }: LottieSource,
): ShapeItem[] {
  const known = prepared.get(layer);
  let outline: PathItem[] | undefined;
  // Made on the first call and kept for the second paint. If all the paints that show have
  // prepared paths, no outline is made or counted.
  const outlineOnce = () => {
    if (!outline) {
      outline = outlineItems(layer, frame);
      countPoints(outline);
    }
    return outline;
  };
  const isPlain = !known && !layer.fillGradient && !layer.strokeGradient;
  const shapes = isPlain
    ? [...outlineOnce(), ...plainPaints(layer, frame)]
    : [strokeGroup(layer, frame, known, outlineOnce), fillGroup(layer, frame, known, outlineOnce)].flat();
  return aboutAnchor(layer, frame, shapes);
}

function plainPaints(layer: Layer, { fps }: CompositionFrame): ShapeItem[] {
  const stroke = isStroked(layer) ? [solidStroke(layer, fps)] : [];
  return isFilled(layer) ? [...stroke, solidFill(layer.fill, layer.fillRule)] : stroke;
}

function strokeGroup(
  layer: Layer,
  frame: CompositionFrame,
  prepared: PreparedLayerPaths | undefined,
  outline: () => PathItem[],
): ShapeItem[] {
  if (!isStroked(layer)) return [];
  // An empty prepared list is kept, since `??` falls back only on a missing one; the stroke is
  // then left out.
  const paths = prepared?.stroke ?? outline();
  if (!paths.length) return [];
  // An outlined stroke has its width in the paths already, so it is painted as a fill; stroking it
  // again would make it thicker.
  const isOutlined = prepared?.strokeOutlined;
  const fillRule = prepared?.clipsBaked ? 'evenodd' : 'nonzero';
  if (!layer.strokeGradient)
    return [wrapInGroup([...paths, isOutlined ? solidFill(layer.stroke, fillRule) : solidStroke(layer, frame.fps)])];
  // Given without a width, unlike the call below, because the paths are the stroke's own area.
  if (isOutlined) return [encodeGradientPaint({ ...layer, fillRule }, layer.strokeGradient, frame, paths)];
  const width = encodeLottieProperty(layer, 'strokeWidth', frame.fps);
  return [encodeGradientPaint(layer, layer.strokeGradient, frame, paths, width)];
}

function fillGroup(
  layer: Layer,
  frame: CompositionFrame,
  prepared: PreparedLayerPaths | undefined,
  outline: () => PathItem[],
): ShapeItem[] {
  if (!isFilled(layer)) return [];
  const paths = prepared?.fill ?? outline();
  if (!paths.length) return [];
  // Baked clips take precedence over the layer's own rule, which counts only without them.
  const fillRule = prepared?.clipsBaked ? 'evenodd' : (layer.fillRule ?? 'nonzero');
  if (layer.fillGradient) return [encodeGradientPaint({ ...layer, fillRule }, layer.fillGradient, frame, paths)];
  return [wrapInGroup([...paths, solidFill(layer.fill, fillRule)])];
}

/** Lottie's layers have no anchor and scale of two separate halves; groups around each other have them, the innermost first. */
function aboutAnchor(layer: Layer, { fps }: CompositionFrame, shapes: ShapeItem[]): ShapeItem[] {
  // Each round wraps the result of the one before, so the list's order is the order in which a
  // point is changed. With anchor 10 and scale 2, x = 30 becomes (30 - 10) * 2 = 40; scaled first,
  // it would become 50.
  return placements.reduce((items, { property, rest, field, convert }) => {
    // Keys call for a group even when the resting value is neutral, since they may lead away from
    // it.
    if (restValue(layer, property) === rest && !layer.tracks[property]?.length) return items;
    return [wrapInGroup(items, { [field]: encodeLottieProperty(layer, property, fps, convert) })];
  }, shapes);
}

interface Placement {
  property: AnimatableProperty;
  /** The value that moves nothing. */
  rest: number;
  field: 'p' | 's';
  convert(value: number): number[];
}

/**
 * Anchors must stay before scales. The axes have entries of their own because their keys may
 * differ in time and easing, while the other axis is held at 0 or 100 percent: a `scaleX` of 1.5
 * gives [150, 100].
 */
const placements: Placement[] = [
  { property: 'anchorX', rest: 0, field: 'p', convert: (x) => [-x, 0] },
  { property: 'anchorY', rest: 0, field: 'p', convert: (y) => [0, -y] },
  { property: 'scaleX', rest: 1, field: 's', convert: (x) => [x * 100, 100] },
  { property: 'scaleY', rest: 1, field: 's', convert: (y) => [100, y * 100] },
];
