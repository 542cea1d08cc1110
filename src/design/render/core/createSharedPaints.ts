import type { CanvasKit, Paint } from 'canvaskit-wasm';

/**
 * The paints that all drawing of one renderer shares, so that no draw makes its own. Whoever uses one sets what it needs, and takes back
 * shaders, filters and blend modes. The last two are for effects, grids and what lies over the document.
 */
export type SharedPaints = Readonly<Record<'fillPaint' | 'strokePaint' | 'auxFill' | 'auxStroke', Paint>>;

export function createSharedPaints(drawing: CanvasKit): SharedPaints {
  const createPaint = (style = drawing.PaintStyle.Fill) => {
    const paint = new drawing.Paint();
    paint.setAntiAlias(true);
    paint.setStyle(style);
    return paint;
  };
  const { Stroke } = drawing.PaintStyle;
  return {
    fillPaint: createPaint(),
    strokePaint: createPaint(Stroke),
    auxFill: createPaint(),
    auxStroke: createPaint(Stroke),
  };
}
