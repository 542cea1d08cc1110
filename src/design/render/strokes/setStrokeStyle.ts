import type { CanvasKit, StrokeOpts } from 'canvaskit-wasm';
import type { DesignNode, Stroke, StrokeCap, StrokeJoin } from '#design/scene';
import type { CanvasRenderer } from '../core/CanvasRenderer';
import { strokePrecision } from './strokePrecision';

/** Sets all of a stroke on `strokePaint` but its colour. Whoever draws with it takes the dashes off again. */
export function setStrokeStyle({ drawing, paints }: CanvasRenderer, node: DesignNode, stroke: Stroke, phase = 0): void {
  const { strokePaint } = paints;
  const { width = 0, cap, join, miter_limit = 4 } = strokeOptions(drawing, node, stroke);
  strokePaint.setStrokeWidth(width);
  if (cap) strokePaint.setStrokeCap(cap);
  if (join) strokePaint.setStrokeJoin(join);
  strokePaint.setStrokeMiter(miter_limit);
  const pattern = shownDashes(node, stroke);
  const dashes = pattern.length ? drawing.PathEffect.MakeDash(pattern, phase) : null;
  strokePaint.setPathEffect(dashes);
  dashes?.delete();
}

/** Dashes and gaps in turns; none for a stroke without gaps. */
export function shownDashes(node: DesignNode, stroke: Stroke): number[] {
  return isTooFine(node, stroke) ? [] : normalizeDashPattern(stroke.dashPattern);
}

/** Whether so many dashes run along the layer that nobody could tell them apart, and drawing them would hold the page for seconds. */
function isTooFine({ width, height }: DesignNode, { dashPattern = [] }: Stroke): boolean {
  const shortest = (width + height) / 20_000;
  return dashPattern.reduce((sum, length) => sum + length, 0) < shortest * dashPattern.length;
}

export function strokeOptions(drawing: CanvasKit, node: DesignNode, stroke: Stroke): StrokeOpts {
  return {
    width: stroke.weight,
    miter_limit: node.strokeMiterLimit,
    precision: strokePrecision,
    cap: toDrawingCap(drawing, stroke.cap ?? node.strokeCap),
    join: toDrawingJoin(drawing, stroke.join ?? node.strokeJoin),
  };
}

function toDrawingCap({ StrokeCap }: CanvasKit, cap: StrokeCap) {
  return cap === 'ROUND' ? StrokeCap.Round : cap === 'SQUARE' ? StrokeCap.Square : StrokeCap.Butt;
}

function toDrawingJoin({ StrokeJoin }: CanvasKit, join: StrokeJoin) {
  return join === 'ROUND' ? StrokeJoin.Round : join === 'BEVEL' ? StrokeJoin.Bevel : StrokeJoin.Miter;
}

/** The drawing library takes dashes and gaps in pairs; an odd list goes on with its gaps as dashes. Nothing for one without any length. */
function normalizeDashPattern(pattern: readonly number[] = []): number[] {
  if (!pattern.some((length) => length > 0)) return [];
  return pattern.length % 2 ? [...pattern, ...pattern] : [...pattern];
}
