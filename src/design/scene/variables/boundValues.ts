/*
 * Works out which values a node's fields take from the variables bound to them, and hands those
 * values back instead of writing them. Numbers come first, because the stroke weight found there
 * is passed on to the separate strokes; text, visibility and style runs are then spread into the
 * same result. Colours take a path of their own through boundPaintColors, which replaces paints in
 * cloned lists. Each variable is resolved for the node's id, so one variable can give different
 * values at two places with different modes.
 */
import { clamp } from '#basics';
import { hasOwnValue } from '../components/hasOwnValue';
import type { NodeGraph } from '../document/NodeGraph';
import type { Point } from '../geometry/Point';
import type { Size } from '../geometry/Rect';
import { clonePaints, cloneStrokes } from '../nodes/cloneRecords';
import type { DesignNode, NodeChanges } from '../nodes/DesignNode';
import type { Color } from '../paints/Color';
import type { Paint } from '../paints/Paint';
import { getSizingMode, isPlacedByLayout } from '../resizing/sizingModes';
import { placeAtTextSize } from '../text/placeAtTextSize';
import type { CharacterStyle } from '../text/StyleRun';
import { isScaledBindingField, type ScalarBindingField, TEXT_RUN_BINDING_FIELDS } from './bindingFields';
import { asColor, asNumber, type ModeChoice, resolveForNode } from './resolveVariable';
import { variableValueToText } from './variableValueToText';

// Each answers with the fields whose variables say something else than the node has.

/** All but colours, which are looked up while drawing. */
export function boundValues(graph: NodeGraph, node: DesignNode): NodeChanges {
  const numbers = boundNumberValues(graph, node);
  return {
    ...numbers,
    ...boundStrokeWeights(node, numbers.strokeWeight),
    ...boundScalarValues(graph, node),
    ...boundTextRunValues(graph, node),
  };
}

/** With the place of a text whose width they change. */
export function boundNumberValues(
  graph: NodeGraph,
  node: DesignNode,
  choice: ModeChoice = 'active',
): Partial<Record<ScalarBindingField | 'x' | 'y', number>> {
  // Holds just the fields that differ from the node, so an empty result means that there is
  // nothing to apply.
  const values: Partial<Record<ScalarBindingField, number>> = {};
  for (const [field, variableId] of Object.entries(node.boundVariables)) {
    if (!isScaledBindingField(field)) continue;
    if ((field === 'width' || field === 'height') && !takesSize(graph, node, field)) continue;
    // A variable that is gone or holds no number becomes NaN, which the finite check below drops,
    // so the field keeps what it has.
    const resolved = asNumber(resolveForNode(graph, node.id, variableId, choice)) ?? Number.NaN;
    const scaled = resolved * (node.variableBindingScales[field] ?? 1);
    // The scale comes before the limits: 0.8 with a scale of 2 is 1.6 and gives an opacity of 1.
    const value = field === 'opacity' ? clamp(scaled, 0, 1) : scaled;
    // The unclamped number is tested, since clamping would turn an infinite one into a valid
    // opacity.
    if (Number.isFinite(scaled) && value !== node[field]) values[field] = value;
  }
  const { width } = values;
  const keepsAlignment =
    width !== undefined &&
    node.type === 'TEXT' &&
    node.textAutoResize === 'WIDTH_AND_HEIGHT' &&
    !isPlacedByLayout(graph, node);
  // The bound values are spread last, so they win over the same fields from the placing.
  return keepsAlignment ? { ...placeAtTextSize(node, { width }), ...values } : values;
}

/** Each stroke is drawn in its own weight, and a variable gives one for all. */
export function boundStrokeWeights(
  { strokes, strokeWeight, boundVariables }: DesignNode,
  weight = strokeWeight,
): Partial<Pick<DesignNode, 'strokes'>> {
  // Without a bound weight the strokes may differ from each other and are left alone. When the
  // caller passes undefined, the node's own weight is the measure, so strokes of 1 are still
  // brought to 5 on a node that already has 5.
  const isOther = boundVariables.strokeWeight && strokes.some((stroke) => stroke.weight !== weight);
  return isOther ? { strokes: strokes.map((stroke) => ({ ...stroke, weight })) } : {};
}

/** Where a text whose letters have changed lies, and how wide it is, when a variable says that; undefined when its letters do. */
export function boundTextWidth(graph: NodeGraph, text: DesignNode): Partial<Size & Point> | undefined {
  const variableId = text.boundVariables.width;
  if (!variableId || !takesSize(graph, text, 'width')) return undefined;
  if (asNumber(resolveForNode(graph, text.id, variableId)) === undefined) return undefined;
  const { x, y, width } = boundNumberValues(graph, text);
  // An empty object is not the same as undefined: the variable does decide the width, but there is
  // no new one to apply.
  return width === undefined ? {} : { ...(x !== undefined && { x }), ...(y !== undefined && { y }), width };
}

/** Not where somebody has resized the layer in its instance, nor where layout gives the size. */
function takesSize(graph: NodeGraph, node: DesignNode, side: 'width' | 'height'): boolean {
  const axis = side === 'width' ? 'HORIZONTAL' : 'VERTICAL';
  return !hasOwnValue(graph, node, side) && getSizingMode(graph, node, axis) === 'FIXED';
}

export function boundScalarValues(
  graph: NodeGraph,
  node: DesignNode,
  choice: ModeChoice = 'active',
): Partial<Pick<DesignNode, 'text' | 'visible'>> {
  const resolve = (field: 'text' | 'visible') => {
    const variableId = node.boundVariables[field];
    // A value that the layer has of its own in an instance wins, and undefined then leaves the
    // field out below.
    return variableId && !hasOwnValue(graph, node, field)
      ? resolveForNode(graph, node.id, variableId, choice)
      : undefined;
  };
  const text = node.type === 'TEXT' ? variableValueToText(resolve('text')) : undefined;
  const visible = resolve('visible');
  // An empty text and a false visibility are real values, so neither is tested for truth.
  return {
    ...(text !== undefined && text !== node.text && { text }),
    ...(typeof visible === 'boolean' && visible !== node.visible && { visible }),
  };
}

export function boundTextRunValues(
  graph: NodeGraph,
  node: DesignNode,
  choice: ModeChoice = 'active',
): Partial<Pick<DesignNode, 'styleRuns'>> {
  const styleRuns = node.styleRuns.map((run) => {
    const values = runValues(run.style, (id) => asNumber(resolveForNode(graph, node.id, id, choice)));
    // An untouched run is returned as the same object, which the comparison below relies on.
    return Object.keys(values).length ? { ...run, style: { ...run.style, ...values } } : run;
  });
  return styleRuns.some((run, k) => run !== node.styleRuns[k]) ? { styleRuns } : {};
}

function runValues(style: CharacterStyle, resolve: (variableId: string) => number | undefined): CharacterStyle {
  const values: Partial<Record<(typeof TEXT_RUN_BINDING_FIELDS)[number], number>> = {};
  for (const field of TEXT_RUN_BINDING_FIELDS) {
    const variableId = style.boundVariables?.[field];
    const value = variableId ? resolve(variableId) : undefined;
    // No scale is applied here, unlike for the node's own fields. A field that the run lacks
    // counts as different, so a variable of 9 adds a font size of 9.
    if (value !== undefined && Number.isFinite(value) && value !== style[field]) values[field] = value;
  }
  return values;
}

/** Every list with a colour that follows a variable, changed or not. */
export function boundPaintColors(
  graph: NodeGraph,
  node: DesignNode,
  choice: ModeChoice = 'active',
): Partial<Pick<DesignNode, 'fills' | 'strokes'>> {
  // Writes into the list that it is given, so callers have to pass a copy.
  const paint = <Kind extends Paint>(list: 'fills' | 'strokes', paints: Kind[]): Kind[] | undefined => {
    let isBound = false;
    for (const [k, each] of paints.entries()) {
      // The key names a position, such as fills/1/color for the second fill, so a binding belongs
      // to the place in the list and not to the paint.
      const variableId = node.boundVariables[`${list}/${k}/color`];
      const color = variableId ? asColor(resolveForNode(graph, node.id, variableId, choice)) : undefined;
      if (!color) continue;
      paints[k] = applyPaintColor(each, color);
      isBound = true;
    }
    return isBound ? paints : undefined;
  };
  if (!Object.keys(node.boundVariables).length) return {};
  const fills = paint('fills', clonePaints(node.fills));
  const strokes = paint('strokes', cloneStrokes(node.strokes));
  return { ...(fills && { fills }), ...(strokes && { strokes }) };
}

/** A paint keeps its transparency beside its colour. */
function applyPaintColor<Kind extends Paint>(paint: Kind, { r, g, b, a }: Color): Kind {
  // Half transparent blue becomes opaque blue with an opacity of 0.5, which replaces the opacity
  // that the paint had.
  return { ...paint, color: { r, g, b, a: 1 }, opacity: a };
}
