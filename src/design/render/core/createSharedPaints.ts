import type { CanvasKit, Paint } from 'canvaskit-wasm';
import { type Color, RULER_BACKGROUND, RULER_TEXT_COLOR, RULER_TICK_COLOR, SNAP_COLOR } from '#design/scene';

/**
 * The paints that all drawing of one renderer shares, so that no draw makes its own. Whoever uses one sets what it needs, and takes back
 * shaders, filters and blend modes.
 */
export type SharedPaints = Readonly<Record<keyof typeof looks, Paint>>;

export function createSharedPaints(drawing: CanvasKit): SharedPaints {
  const paints = Object.entries(looks).map(([name, look]) => [name, createPaint(drawing, look)]);
  return Object.fromEntries(paints);
}

interface PaintLook {
  readonly isStroke?: boolean;
  readonly isRound?: boolean;
  readonly width?: number;
  /** Black when absent. */
  readonly color?: Color;
  /** On and off. */
  readonly dash?: number[];
}

const white: Color = { r: 1, g: 1, b: 1, a: 1 };

const looks = {
  fillPaint: {},
  strokePaint: { isStroke: true },
  /** For effects, grids and overlays. */
  auxFill: {},
  auxStroke: { isStroke: true },
  /** The next five have the selection's colours. */
  selectionPaint: { isStroke: true, width: 1 },
  parentOutlinePaint: { isStroke: true, width: 1, dash: [4, 4] },
  penHandlePaint: { isStroke: true, width: 1 },
  penVertexStroke: { isStroke: true, width: 1 },
  penVertexFill: { color: white },
  snapPaint: { isStroke: true, width: 1, color: SNAP_COLOR },
  rulerBgPaint: { color: RULER_BACKGROUND },
  rulerTickPaint: { width: 1, color: RULER_TICK_COLOR },
  rulerTextPaint: { color: RULER_TEXT_COLOR },
  rulerHlPaint: {},
  rulerBadgePaint: {},
  rulerLabelPaint: { color: white },
  penPathPaint: { isStroke: true, width: 1, color: { r: 0.698, g: 0.698, b: 0.698, a: 1 } },
  penLiveStrokePaint: { isStroke: true, width: 2 },
  pencilStrokePaint: { isStroke: true, isRound: true },
} satisfies Record<string, PaintLook>;

function createPaint(drawing: CanvasKit, { isStroke, isRound, width, color, dash }: PaintLook): Paint {
  const paint = new drawing.Paint();
  paint.setAntiAlias(true);
  if (isStroke) paint.setStyle(drawing.PaintStyle.Stroke);
  if (width) paint.setStrokeWidth(width);
  if (color) paint.setColorComponents(color.r, color.g, color.b, color.a);
  if (isRound) {
    paint.setStrokeCap(drawing.StrokeCap.Round);
    paint.setStrokeJoin(drawing.StrokeJoin.Round);
  }
  if (dash) {
    const effect = drawing.PathEffect.MakeDash(dash);
    paint.setPathEffect(effect);
    effect.delete();
  }
  return paint;
}
