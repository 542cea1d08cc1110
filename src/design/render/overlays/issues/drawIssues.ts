/*
 * Paints the results of a design check over the canvas: a tinted and outlined node for the
 * highlighted fault, and round-ended badges with counts for the rest. Badges are first placed on
 * the screen by placeIssueMarkers, then painted in reverse, and the placed list is handed back so
 * that the pointer is tested against just what was drawn.
 */
import {
  BLACK,
  type Color,
  ISSUE_BADGE_OUTSET,
  ISSUE_ERROR_COLOR,
  ISSUE_FILL_ALPHA,
  ISSUE_OTHER_COLOR,
  ISSUE_STROKE_WIDTH,
  ISSUE_WARNING_COLOR,
  type Point,
  type Rect,
  rectCenter,
} from '#design/scene';
import { type Box, roundBox } from '../../shapes/roundedRects';
import { drawPolygon } from '../drawPolygon';
import { drawBlurred, fillWith, inNode, type OverlayContext, WHITE } from '../OverlayContext';
import { strokeBox, strokeShape } from '../strokeOnPixels';
import { issueBadgeLabel, type PlacedIssueMarker, placeIssueMarkers } from './placeIssueMarkers';

/** The node that a found fault speaks of, and the size that it should have at least. */
export function drawIssueHighlight(context: OverlayContext): void {
  const { canvas, graph, state } = context;
  const highlight = state.designIssues?.highlight;
  // The highlight can name a node that the graph no longer has; then nothing is drawn.
  const node = highlight && graph.getNode(highlight.nodeId);
  if (!node) return;
  const color = severityColor(highlight.severity);
  const { width, height } = node;
  inNode(context, node, (pixel) => {
    canvas.drawRect4f(0, 0, width, height, fillWith(context, color, ISSUE_FILL_ALPHA));
    strokeShape(context, node, color, { width: ISSUE_STROKE_WIDTH, pixel });
    const { minSize } = highlight;
    if (!minSize || (width >= minSize.width && height >= minSize.height)) return;
    // What is lacking is split evenly between both sides. A node of 20 by 60 that should be 44 by
    // 44 gives x = 12 and y = 0, so the dashed box is 44 wide and keeps the height of 60.
    const [x, y] = [Math.max(0, minSize.width - width) / 2, Math.max(0, minSize.height - height) / 2];
    const look = { width: ISSUE_STROKE_WIDTH, dash: [3, 3], pixel } as const;
    strokeBox(context, [-x, -y, width + x, height + y], color, look);
  });
}

/** How many faults there are, beside the nodes that have them. Answers with the badges, for the pointer. */
export function drawIssueMarkers(context: OverlayContext): readonly PlacedIssueMarker[] {
  const { designIssues, penState } = context.state;
  // The empty list also leaves the pointer no badge to hit while the pen is at work.
  if (!designIssues?.markers.length || penState) return [];
  const placed = placeIssueMarkers(context, designIssues.markers);
  // The list begins with what should lie on top, so it is painted from its end. `toReversed`
  // copies, which leaves the returned order as hitTestIssueMarker needs it.
  for (const marker of placed.toReversed()) drawMarker(context, marker, marker.key === designIssues.hoveredMarkerKey);
  return placed;
}

function drawMarker(context: OverlayContext, marker: PlacedIssueMarker, isHovered: boolean): void {
  const { canvas, texts } = context;
  const { rect, severity, count } = marker;
  const color = severityColor(severity);
  // The radius grows with the box, so the ends stay round: a height of 16 grown by 4.5 is 25 high
  // with a radius of 12.5. `down` only shifts the shape.
  const pill = (grow: number, down = 0) => {
    const { x, y, width, height } = rect;
    const box: Box = [x - grow, y - grow + down, x + width + grow, y + height + grow + down];
    return roundBox(box, height / 2 + grow);
  };
  // From here on the order of painting matters: shadow, glow, pointer, white rim, colored pill.
  // Each later pill covers the middle of what came before and leaves a ring of it.
  drawBlurred(context, 1.5, fillWith(context, BLACK, 0.3), (shadow) =>
    canvas.drawRRect(pill(ISSUE_BADGE_OUTSET, 1), shadow),
  );
  if (isHovered) canvas.drawRRect(pill(4.5), fillWith(context, color, 0.28));
  drawPointer(context, marker, color);
  canvas.drawRRect(pill(ISSUE_BADGE_OUTSET), fillWith(context, WHITE));
  canvas.drawRRect(pill(0), fillWith(context, color));
  const look = { color: severity === 'warning' ? { ...BLACK, a: 0.85 } : WHITE, size: 10, weight: 600 } as const;
  const text = issueBadgeLabel(count);
  const size = texts.measure(text, look);
  const place = { x: rect.x + (rect.width - size.width) / 2, y: rect.y + (rect.height - size.height) / 2 };
  texts.draw(canvas, text, place, look);
}

/** Towards a node outside the view. */
function drawPointer(context: OverlayContext, marker: PlacedIssueMarker, color: Color): void {
  const { rect, direction } = marker;
  if (!direction) return;
  const edge = distanceToEdge(rect, direction);
  const { x, y } = rectCenter(rect);
  // The smaller colored triangle goes over the white one, which remains as a rim around it.
  for (const [length, half, fill] of [
    [8, 5.5, WHITE],
    [5, 4, color],
  ] as const) {
    const at = (along: number, across: number) => [
      x + direction.x * along - direction.y * across,
      y + direction.y * along + direction.x * across,
    ];
    // The base starts one pixel inside the edge, so that the pills painted afterwards hide the
    // seam.
    const corners = [...at(edge + length, 0), ...at(edge - 1, half), ...at(edge - 1, -half)];
    drawPolygon(context, corners, fillWith(context, fill));
  }
}

/** From the middle of a badge, whose ends are round. */
function distanceToEdge({ width, height }: Rect, { x }: Point): number {
  // For a badge of 30 by 16 this is 15 straight sideways and 8 straight up, with values between
  // for slanted directions. `x` has to come from a direction of length 1.
  return height / 2 + (Math.abs(x) * (width - height)) / 2;
}

function severityColor(severity: string): Color {
  return severity === 'error' ? ISSUE_ERROR_COLOR : severity === 'warning' ? ISSUE_WARNING_COLOR : ISSUE_OTHER_COLOR;
}
