/*
 * Switches the colour space of the document, either leaving the stored numbers alone or first
 * rewriting the colours of all nodes and colour variables for the new space. Conversion goes
 * through OKLCH, from the old space to the new one. The graph's space is set only after that, then
 * listeners are told and a render is requested.
 */
import {
  type Color,
  type ColorSpace,
  type DesignNode,
  type NodeChanges,
  okhclToDocumentColor,
  type Paint,
  toOklchColor,
  type VariableValue,
  withStyleIds,
} from '#design/scene';
import type { EditorContext } from '../core/EditorContext';

/** Reads the document's colours in another space, or has them look as they did there. No step of the history. */
export function setDocumentColorSpace(
  { graph, events, requestRender }: EditorContext,
  space: ColorSpace,
  mode: 'assign' | 'convert' = 'assign',
): void {
  const current = graph.documentColorSpace;
  // Also keeps colours from being converted when the space is already the right one.
  if (current === space) return;
  if (mode === 'convert') {
    const convert = (color: Color): Color =>
      okhclToDocumentColor(toOklchColor(color, current), { documentColorSpace: space }).color;
    // Goes through a copy of the nodes, as each one is updated on the way.
    for (const node of [...graph.getAllNodes()])
      graph.updateNode(node.id, withStyleIds(node, convertedNode(node, convert)));
    for (const variable of graph.getVariablesByType('COLOR')) {
      // Each mode's value is converted by itself. An alias stays as it is, since the variable it
      // points to is converted in its own turn.
      const values = Object.entries(variable.valuesByMode).map(([id, value]) => [
        id,
        isColor(value) ? convert(value) : value,
      ]);
      Object.assign(variable, { valuesByMode: Object.fromEntries(values) });
    }
  }
  graph.documentColorSpace = space;
  events.emit('document:color-space-changed', space);
  requestRender();
}

type Convert = (color: Color) => Color;

function convertedNode(node: DesignNode, convert: Convert): NodeChanges {
  const { fills, strokes, effects, styleRuns, pluginData } = node;
  return {
    // It remembers how colours were picked, which are still the same.
    pluginData,
    fills: fills.map((fill) => convertedPaint(fill, convert)),
    strokes: strokes.map((stroke) => convertedPaint(stroke, convert)),
    effects: effects.map((effect) => ({ ...effect, color: convert(effect.color) })),
    styleRuns: styleRuns.map((run) => ({
      ...run,
      style: run.style.fills
        ? { ...run.style, fills: run.style.fills.map((fill) => convertedPaint(fill, convert)) }
        : run.style,
    })),
  };
}

/** A paint with converted colours. All transparency of a plain one becomes its opacity. */
function convertedPaint<Each extends Paint>(paint: Each, convert: Convert): Each {
  // A missing opacity counts as 1. Gradient stops are converted with their own alpha, and the
  // paint's opacity stays apart from them.
  const { gradientStops, opacity = 1, color } = paint;
  if (gradientStops)
    return { ...paint, gradientStops: gradientStops.map((stop) => ({ ...stop, color: convert(stop.color) })) };
  // A paint without a type counts as plain. Opacity 0.5 with alpha 0.5 becomes opacity 0.25 with
  // alpha 1, which shows the same. Other paints come back untouched.
  return paint.type === 'SOLID' || !paint.type
    ? { ...paint, color: convert({ ...color, a: 1 }), opacity: opacity * color.a }
    : paint;
}

/**
 * Tells a colour from an alias, which is an object too but has no r.
 */
function isColor(value: VariableValue): value is Color {
  return typeof value === 'object' && 'r' in value;
}
