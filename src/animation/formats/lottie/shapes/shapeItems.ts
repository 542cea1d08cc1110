/*
 * Builds the parts of Lottie shape lists: plain values, groups with their transform, and solid
 * fills and strokes. Both paints get colour and opacity from one helper, so transparency is split
 * off in the same way. A stroke adds its style, with a width that may have keys.
 */
import type { FillRule, Layer } from '#animation/document';
import { encodeLottieProperty } from '../keys/encodeLottieProperty';
import type { GroupTransform, NumberProperty, PaintItem, ShapeGroup, ShapeItem } from '../LottieDocument';
import { requireHexColor } from './requireHexColor';

export function still<Value>(k: Value): { a: 0; k: Value } {
  return { a: 0, k };
}

/** The items in a group of their own, which `transform` places, turns or scales. */
export function wrapInGroup(items: ShapeItem[], transform: Partial<GroupTransform> = {}): ShapeGroup {
  return { ty: 'gr', it: [...items, lottieGroupTransform(transform)] };
}

function lottieGroupTransform(overrides: Partial<GroupTransform>): GroupTransform {
  // Scale and opacity are percentages, so 100 changes nothing. The overrides come last and replace
  // whole properties.
  return {
    ty: 'tr',
    p: still([0, 0]),
    a: still([0, 0]),
    s: still([100, 100]),
    r: still(0),
    o: still(100),
    sk: still(0),
    sa: still(0),
    ...overrides,
  };
}

export function solidFill(color: string, fillRule: FillRule | undefined): PaintItem {
  return { ty: 'fl', ...solidPaint(color), r: fillRuleCode(fillRule) };
}

export function solidStroke(layer: Layer, fps: number): PaintItem {
  return {
    ty: 'st',
    ...solidPaint(layer.stroke),
    ...lottieStrokeStyle(layer, encodeLottieProperty(layer, 'strokeWidth', fps)),
  };
}

/** The colour itself is opaque, since some players would make it transparent twice. */
function solidPaint(color: string) {
  const [red, green, blue, alpha] = requireHexColor(color);
  // Alpha moves into the opacity as a percentage: 0.502 becomes 50.2. The colour `none` gives
  // black with an opacity of 0.
  return { c: still([red, green, blue, 1]), o: still(alpha * 100) };
}

export function fillRuleCode(fillRule: FillRule | undefined): 1 | 2 {
  // A missing rule counts as nonzero, which is 1 in Lottie.
  return fillRule === 'evenodd' ? 2 : 1;
}

/** How a stroke is drawn, whatever it is painted with. */
export function lottieStrokeStyle(layer: Layer, width: NumberProperty) {
  // Without settings of its own a layer gets round caps and joins and a miter limit of 4.
  return {
    w: width,
    lc: lineCaps[layer.strokeLinecap ?? 'round'],
    lj: lineJoins[layer.strokeLinejoin ?? 'round'],
    ml: layer.strokeMiterlimit ?? 4,
  };
}

const lineCaps = { butt: 1, round: 2, square: 3 };
const lineJoins = { miter: 1, round: 2, bevel: 3 };
