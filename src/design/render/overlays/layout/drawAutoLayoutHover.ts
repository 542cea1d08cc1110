import {
  type Color,
  type DesignNode,
  isRowOrColumn,
  LAYOUT_OVERLAY_STROKE_WIDTH,
  PADDING_BADGE_COLOR,
  PADDING_OVERLAY_FILL,
  PADDING_OVERLAY_STROKE,
  type Rect,
  rectToBounds,
  SPACING_BADGE_COLOR,
  SPACING_OVERLAY_FILL,
  SPACING_OVERLAY_STROKE,
  VALUE_BADGE_HEIGHT,
  VALUE_BADGE_PADDING,
  VALUE_BADGE_RADIUS,
} from '#design/scene';
import { drawBadge } from '../drawBadge';
import { drawChildOutlines } from '../feedback/drawFeedback';
import { boundsOnScreen, fillWith, type OverlayContext, strokeWith, WHITE } from '../OverlayContext';

type Box = readonly [left: number, top: number, right: number, bottom: number];

/** The paddings and gaps of the selected auto layout, where the pointer can change them. */
export function drawAutoLayoutHover(context: OverlayContext): void {
  const { graph, state } = context;
  const hover = state.autoLayoutHover;
  const frame = hover && graph.getNode(hover.nodeId);
  // Keys let go of it while the pointer rests there.
  if (!frame || !state.selectedIds.has(frame.id) || !isRowOrColumn(frame)) return;
  const { kind, side } = hover;
  const paddings = paddingAreas(frame);
  const gaps = gapAreas(context, frame);
  const toBox = (area: Rect) => {
    const { x, y } = graph.getAbsolutePosition(frame.id);
    return boundsOnScreen(context, rectToBounds({ ...area, x: area.x + x, y: area.y + y }));
  };

  if (kind === 'children') drawChildOutlines(context, frame);
  if (kind.startsWith('spacing')) {
    for (const gap of gaps) hatch(context, toBox(gap), SPACING_OVERLAY_STROKE, SPACING_OVERLAY_FILL);
    // It is the same for all gaps, and stands still while the pointer goes over them.
    if (kind === 'spacing-value' && gaps.length) {
      drawValue(context, toBox(gaps[0]), frame.itemSpacing, SPACING_BADGE_COLOR);
    }
  }
  if (kind.startsWith('padding') && side) {
    const { area, value } = paddings[side];
    hatch(context, toBox(area), PADDING_OVERLAY_STROKE, PADDING_OVERLAY_FILL);
    if (kind === 'padding-value') drawValue(context, toBox(area), value, PADDING_BADGE_COLOR);
  }

  const isRow = frame.layoutMode === 'HORIZONTAL';
  for (const [name, { area, value }] of Object.entries(paddings)) {
    const isUpright = name === 'left' || name === 'right';
    if (value > 0) drawMarker(context, toBox(area), isUpright, PADDING_OVERLAY_STROKE);
  }
  for (const gap of gaps) drawMarker(context, toBox(gap), isRow, SPACING_OVERLAY_STROKE);
}

interface Padding {
  readonly area: Rect;
  readonly value: number;
}

function paddingAreas(frame: DesignNode): Record<'top' | 'right' | 'bottom' | 'left', Padding> {
  const { width, height, paddingTop, paddingRight, paddingBottom, paddingLeft } = frame;
  return {
    top: { value: paddingTop, area: { x: 0, y: 0, width, height: paddingTop } },
    right: { value: paddingRight, area: { x: width - paddingRight, y: 0, width: paddingRight, height } },
    bottom: { value: paddingBottom, area: { x: 0, y: height - paddingBottom, width, height: paddingBottom } },
    left: { value: paddingLeft, area: { x: 0, y: 0, width: paddingLeft, height } },
  };
}

/** Between neighbours that don't touch. */
function gapAreas({ graph }: OverlayContext, frame: DesignNode): Rect[] {
  const { width, height, paddingTop, paddingRight, paddingBottom, paddingLeft } = frame;
  if (!(frame.itemSpacing > 0)) return [];
  const children = graph
    .getChildren(frame.id)
    .filter(({ visible, layoutPositioning }) => visible && layoutPositioning !== 'ABSOLUTE');
  return children.slice(1).flatMap((next, k): Rect[] => {
    const before = children[k];
    if (frame.layoutMode === 'HORIZONTAL') {
      const end = before.x + before.width;
      const area = { x: end, y: paddingTop, width: next.x - end, height: height - paddingTop - paddingBottom };
      return next.x > end ? [area] : [];
    }
    const end = before.y + before.height;
    const area = { x: paddingLeft, y: end, width: width - paddingLeft - paddingRight, height: next.y - end };
    return next.y > end ? [area] : [];
  });
}

function hatch(context: OverlayContext, box: Box, line: Color, fill: Color): void {
  const { canvas, renderer } = context;
  const [left, top, right, bottom] = box;
  if (!(right > left && bottom > top)) return;
  canvas.drawRect4f(...box, fillWith(context, fill));
  canvas.save();
  canvas.clipRect([...box], renderer.drawing.ClipOp.Intersect, true);
  const height = bottom - top;
  const paint = strokeWith(context, line);
  // Only what can be seen: a zoomed area may be endless.
  const start = Math.max(left - height, -height - 8);
  const end = Math.min(right, context.viewport.width + height);
  for (let x = start - ((start - left) % 8); x < end; x += 8) canvas.drawLine(x, bottom, x + height, top, paint);
  canvas.restore();
}

/** Beside the middle of an area. */
function drawValue(context: OverlayContext, [left, top, right, bottom]: Box, value: number, color: Color): void {
  const place = { x: (left + right) / 2 + 18, y: (top + bottom) / 2 - 18 };
  const look = {
    text: { color: WHITE, weight: 600 },
    plate: color,
    margin: VALUE_BADGE_PADDING,
    height: VALUE_BADGE_HEIGHT,
    radius: VALUE_BADGE_RADIUS,
  } as const;
  drawBadge(context, `${Math.round(value)}`, place, look);
}

function drawMarker(context: OverlayContext, [left, top, right, bottom]: Box, isUpright: boolean, color: Color): void {
  const [x, y] = [(left + right) / 2, (top + bottom) / 2];
  const [across, down] = isUpright ? [0, 12] : [12, 0];
  context.canvas.drawLine(
    x - across,
    y - down,
    x + across,
    y + down,
    strokeWith(context, color, { width: LAYOUT_OVERLAY_STROKE_WIDTH }),
  );
}
