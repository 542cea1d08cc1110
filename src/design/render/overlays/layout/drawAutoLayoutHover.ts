/*
 * Draws marks over a selected row or column frame while the pointer is on its paddings or gaps.
 * The hover's `kind` and `side` choose what gets a hatch and a number, while short marker lines
 * show all gaps and all paddings above 0 whatever the kind. Areas are worked out in the frame's
 * units and drawn through `inNode`, so they follow its turns; badges are placed on the screen
 * instead.
 */
import {
  type Color,
  type DesignNode,
  isRowOrColumn,
  LAYOUT_OVERLAY_STROKE_WIDTH,
  PADDING_BADGE_COLOR,
  PADDING_OVERLAY_FILL,
  PADDING_OVERLAY_STROKE,
  type Rect,
  rectCenter,
  SPACING_BADGE_COLOR,
  SPACING_OVERLAY_FILL,
  SPACING_OVERLAY_STROKE,
  VALUE_BADGE_HEIGHT,
  VALUE_BADGE_PADDING,
  VALUE_BADGE_RADIUS,
} from '#design/scene';
import { drawBadge } from '../drawBadge';
import { drawChildOutlines } from '../feedback/drawFeedback';
import { fillWith, inNode, type OverlayContext, strokeWith, WHITE } from '../OverlayContext';
import { strokeLine } from '../strokeOnPixels';

/** The paddings and gaps of the selected auto layout, where the pointer can change them. Areas lie in the frame's own space. */
export function drawAutoLayoutHover(context: OverlayContext): void {
  const { graph, state } = context;
  const hover = state.autoLayoutHover;
  const frame = hover && graph.getNode(hover.nodeId);
  // Keys let go of it while the pointer rests there.
  if (!frame || !state.selectedIds.has(frame.id) || !isRowOrColumn(frame)) return;
  const { kind, side } = hover;
  const paddings = paddingAreas(frame);
  const gaps = gapAreas(context, frame);

  if (kind === 'children') drawChildOutlines(context, frame);
  if (kind.startsWith('spacing')) {
    for (const gap of gaps) hatch(context, frame, gap, SPACING_OVERLAY_STROKE, SPACING_OVERLAY_FILL);
    // It is the same for all gaps, and stands still while the pointer goes over them.
    if (kind === 'spacing-value' && gaps.length) {
      drawValue(context, frame, gaps[0], frame.itemSpacing, SPACING_BADGE_COLOR);
    }
  }
  // A padding hover without a side draws no hatch. For a padding of 0, `hatch` drops the empty
  // area, yet the badge still reads 0.
  if (kind.startsWith('padding') && side) {
    const { area, value } = paddings[side];
    hatch(context, frame, area, PADDING_OVERLAY_STROKE, PADDING_OVERLAY_FILL);
    if (kind === 'padding-value') drawValue(context, frame, area, value, PADDING_BADGE_COLOR);
  }

  const isRow = frame.layoutMode === 'HORIZONTAL';
  for (const [name, { area, value }] of Object.entries(paddings)) {
    const isUpright = name === 'left' || name === 'right';
    if (value > 0) drawMarker(context, frame, area, isUpright, PADDING_OVERLAY_STROKE);
  }
  for (const gap of gaps) drawMarker(context, frame, gap, isRow, SPACING_OVERLAY_STROKE);
}

interface Padding {
  readonly area: Rect;
  readonly value: number;
}

/**
 * Each area takes the full length of its edge, so neighbours overlap in the corners. In a frame
 * 200 wide, a right padding of 20 runs from x 180 to 200.
 */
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
  // Hidden and absolutely placed children take no room in the flow; left in, they would split or
  // hide a real gap.
  const children = graph
    .getChildren(frame.id)
    .filter(({ visible, layoutPositioning }) => visible && layoutPositioning !== 'ABSOLUTE');
  return children.slice(1).flatMap((next, k): Rect[] => {
    const before = children[k];
    if (frame.layoutMode === 'HORIZONTAL') {
      // The gap is read from where the children stand: one that ends at 60 and a next one at 72
      // give a strip 12 wide at x 60. A next child that starts at or before `end` gives none.
      const end = before.x + before.width;
      const area = { x: end, y: paddingTop, width: next.x - end, height: height - paddingTop - paddingBottom };
      return next.x > end ? [area] : [];
    }
    const end = before.y + before.height;
    const area = { x: paddingLeft, y: end, width: width - paddingLeft - paddingRight, height: next.y - end };
    return next.y > end ? [area] : [];
  });
}

function hatch(context: OverlayContext, frame: DesignNode, area: Rect, line: Color, fill: Color): void {
  const { canvas, renderer, space, state, viewport } = context;
  // A zoomed area may be endless.
  const corners = [0, viewport.width].flatMap((x) =>
    [0, viewport.height].flatMap((y) => space.screenToLocal(frame, { x, y }, state) ?? []),
  );
  // Limits the area to a box around the screen's corners in the frame's space. If no corner can be
  // mapped back, the smallest is Infinity and the largest -Infinity, so the check below ends the
  // drawing.
  const [xs, ys] = [corners.map(({ x }) => x), corners.map(({ y }) => y)];
  const left = Math.max(area.x, Math.min(...xs));
  const top = Math.max(area.y, Math.min(...ys));
  const right = Math.min(area.x + area.width, Math.max(...xs));
  const bottom = Math.min(area.y + area.height, Math.max(...ys));
  if (!(right > left && bottom > top)) return;
  inNode(context, frame, (pixel) => {
    canvas.save();
    canvas.clipRect([left, top, right, bottom], renderer.drawing.ClipOp.Intersect, true);
    canvas.drawRect4f(left, top, right, bottom, fillWith(context, fill));
    const paint = strokeWith(context, line, { pixel });
    // Each line goes up by as much as to the right, and stays where it is while the view moves.
    const [first, last] = [left + top, right + bottom];
    const step = 8 * pixel;
    const start = area.x + area.y;
    // Along one line x + y is constant, so `sum` names it. Counting from the corner of the whole
    // area, not of its visible part, keeps the lines in place: with `start` 0, a step of 8 and
    // `first` 20, drawing begins at 24. The clip trims the ends that overshoot.
    for (let sum = start + Math.ceil((first - start) / step) * step; sum < last; sum += step)
      canvas.drawLine(sum - bottom, bottom, sum - top, top, paint);
    canvas.restore();
  });
}

/** Beside the middle of an area. */
function drawValue(context: OverlayContext, frame: DesignNode, area: Rect, value: number, color: Color): void {
  // The offset is added after the change to screen pixels, so the badge stays 18 right and 18 up
  // however the frame is turned or zoomed.
  const { x, y } = context.space.toScreen(frame, rectCenter(area), context.state);
  const look = {
    text: { color: WHITE, weight: 600 },
    plate: color,
    margin: VALUE_BADGE_PADDING,
    height: VALUE_BADGE_HEIGHT,
    radius: VALUE_BADGE_RADIUS,
  } as const;
  drawBadge(context, `${Math.round(value)}`, { x: x + 18, y: y - 18 }, look);
}

function drawMarker(context: OverlayContext, frame: DesignNode, area: Rect, isUpright: boolean, color: Color): void {
  const { x, y } = rectCenter(area);
  inNode(context, frame, (pixel) => {
    const [across, down] = isUpright ? [0, 12 * pixel] : [12 * pixel, 0];
    const look = { width: LAYOUT_OVERLAY_STROKE_WIDTH, pixel };
    strokeLine(context, [x - across, y - down, x + across, y + down], color, look);
  });
}
