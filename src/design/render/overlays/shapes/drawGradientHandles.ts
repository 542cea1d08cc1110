/*
 * Draws the handles of the gradient under edit from bottom to top: the ellipse if there is one,
 * the line, the round end points and then the colour stops. Places come from the overlay and
 * colours from the edited paint, joined by the index of each stop. Light shapes get a blurred dark
 * copy beneath them.
 */
import type { Canvas, Paint } from 'canvaskit-wasm';
import {
  BLACK,
  type Color,
  GRADIENT_HANDLE_METRICS,
  type GradientOverlay,
  getGradientEditTarget,
  gradientOverlayForEdit,
  type Point,
} from '#design/scene';
import { toDrawingColor } from '../../paints/resolvePaintColor';
import { drawPolygon } from '../drawPolygon';
import { drawBlurred, fillWith, type OverlayContext, strokeWith, WHITE } from '../OverlayContext';

/** The line, the points and the stops of the gradient that is edited. Answers false when there is none. */
export function drawGradientHandles(context: OverlayContext): boolean {
  const { graph, state, canvas } = context;
  const overlay = gradientOverlayForEdit(graph, state.gradientEdit, state, state.rotationPreview);
  const stops = getGradientEditTarget(graph, state.gradientEdit)?.paint.gradientStops;
  if (!overlay || !stops) return false;
  const { line, dots, ellipse } = overlay;
  if (ellipse) drawShadowed(context, (paint) => drawEllipse(canvas, ellipse, paint));
  drawShadowed(context, (paint) => canvas.drawLine(line.from.x, line.from.y, line.to.x, line.to.y, paint));
  for (const { point } of dots) {
    const { dotRadius } = GRADIENT_HANDLE_METRICS;
    drawBlurred(context, 1, fillWith(context, BLACK, 0.35), (shadow) =>
      canvas.drawCircle(point.x, point.y + 0.5, dotRadius, shadow),
    );
    canvas.drawCircle(point.x, point.y, dotRadius, fillWith(context, WHITE));
  }
  const selected = state.gradientEdit?.stop ?? null;
  // Sorting puts the selected stop last, so it lies over neighbours that it overlaps. The others
  // keep their order, and the overlay's own list stays as it was.
  const markers = overlay.stops.toSorted(
    (one, other) => Number(one.index === selected) - Number(other.index === selected),
  );
  for (const { index, center, pointing } of markers) {
    // A stop without a counterpart in the paint, or whose colour cannot be resolved, is left out.
    const color = stops[index] && toDrawingColor(graph, stops[index].color);
    if (color) drawStop(context, center, pointing, color, index === selected);
  }
  return true;
}

/** White lines have to show on white, too. */
function drawShadowed(context: OverlayContext, draw: (paint: Paint) => void): void {
  drawBlurred(context, 1, strokeWith(context, BLACK, { alpha: 0.35 }), draw);
  draw(strokeWith(context, WHITE));
}

/**
 * Draws a circle through a matrix that bends it into the ellipse. The columns are the two radii
 * divided by the length of the first: with radii of 100 and 50 the circle has radius 100, and its
 * second axis is halved. Skewed radii work as well, since each column keeps its own direction.
 */
function drawEllipse(canvas: Canvas, ellipse: NonNullable<GradientOverlay['ellipse']>, paint: Paint): void {
  const { center, radiusX, radiusY } = ellipse;
  const width = paint.getStrokeWidth();
  // A first radius of no length would divide by zero; 1 stands in for it.
  const length = Math.hypot(radiusX.x - center.x, radiusX.y - center.y) || 1;
  canvas.save();
  // biome-ignore format: a list reads best in lines.
  canvas.concat([
    (radiusX.x - center.x) / length, (radiusY.x - center.x) / length, center.x,
    (radiusX.y - center.y) / length, (radiusY.y - center.y) / length, center.y,
    0, 0, 1,
  ]);
  paint.setStrokeWidth(width);
  canvas.drawCircle(0, 0, length, paint);
  canvas.restore();
}

function drawStop(context: OverlayContext, { x, y }: Point, pointing: Point, color: Color, isSelected: boolean): void {
  const { canvas } = context;
  const border = isSelected ? selectedBorder : plainBorder;
  const half = GRADIENT_HANDLE_METRICS.stopSize / 2;
  // Each square covers the middle of the one before: insets of 0, 2 and 3 leave a border two
  // pixels wide, then a white ring of one pixel around the colour.
  const square = (inset: number) => [x - half + inset, y - half + inset, x + half - inset, y + half - inset] as const;
  const [tipX, tipY] = [x + pointing.x * (half + 3), y + pointing.y * (half + 3)];
  // A small triangle on the side that `pointing` names. Its base is three pixels to either side,
  // along the direction turned by a quarter, and its tip three pixels further out. Pointing down,
  // (0, 1), the base runs from x - 3 to x + 3 on the lower edge.
  const corners = [
    x + pointing.x * half - pointing.y * 3,
    y + pointing.y * half + pointing.x * 3,
    tipX,
    tipY,
    x + pointing.x * half + pointing.y * 3,
    y + pointing.y * half - pointing.x * 3,
  ];
  drawPolygon(context, corners, fillWith(context, border));
  canvas.drawRect4f(...square(0), fillWith(context, border));
  canvas.drawRect4f(...square(2), fillWith(context, WHITE));
  canvas.drawRect4f(...square(3), fillWith(context, color));
}

const selectedBorder: Color = { r: 75 / 255, g: 158 / 255, b: 244 / 255, a: 1 };
const plainBorder: Color = { r: 208 / 255, g: 208 / 255, b: 208 / 255, a: 1 };
