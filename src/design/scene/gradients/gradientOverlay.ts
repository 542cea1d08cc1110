import type { Point } from '../geometry/Point';
import type { AffineTransform, GradientStop } from '../paints/Paint';
import { type GradientHandle, gradientHandlePoints, gradientStopPoint } from './gradientHandles';
import type { GradientType } from './gradientTransforms';

/** What is drawn over a node while one of its gradients is edited, in screen pixels. */
export interface GradientOverlay {
  readonly type: GradientType;
  readonly dots: readonly { readonly handle: GradientHandle; readonly point: Point }[];
  readonly line: { readonly from: Point; readonly to: Point };
  readonly ellipse?: { readonly center: Point; readonly radiusX: Point; readonly radiusY: Point };
  readonly stops: readonly GradientStopMarker[];
}

export interface GradientStopMarker {
  /** In the paint's list. */
  readonly index: number;
  /** Where the stop lies on the gradient. */
  readonly anchor: Point;
  readonly center: Point;
  /** From the marker towards its anchor, one pixel long. */
  readonly pointing: Point;
}

/** Pixels: the marker of a stop, the gap between it and its anchor, and the radius of a handle. */
export const GRADIENT_HANDLE_METRICS = { stopSize: 24, stopGap: 5.5, dotRadius: 4 } as const;

const { stopSize, stopGap, dotRadius } = GRADIENT_HANDLE_METRICS;

export function gradientOverlay(
  type: GradientType,
  transform: AffineTransform,
  stops: readonly GradientStop[],
  width: number,
  height: number,
  toScreen: (localPoint: Point) => Point,
): GradientOverlay {
  const handles = gradientHandlePoints(type, transform, width, height);
  const [start, end, center] = [handles.start, handles.end, handles.center].map(toScreen);
  const radiusY = handles.radiusY && toScreen(handles.radiusY);
  const along = unitVector(start, end);
  const beside = { x: along.y, y: -along.x };
  const markers = stops.map(({ position }, index) => {
    const anchor = toScreen(gradientStopPoint(type, transform, width, height, position));
    const outwards = type === 'GRADIENT_ANGULAR' ? unitVector(center, anchor) : beside;
    const distance = stopGap + stopSize / 2;
    return {
      index,
      anchor,
      center: { x: anchor.x + outwards.x * distance, y: anchor.y + outwards.y * distance },
      pointing: { x: -outwards.x, y: -outwards.y },
    };
  });
  const line = { from: start, to: end };
  if (!radiusY) {
    const dots = [
      { handle: 'start', point: start },
      { handle: 'end', point: end },
    ] as const;
    return { type, dots, line, stops: markers };
  }
  return {
    type,
    dots: [
      { handle: 'center', point: center },
      { handle: 'radius-x', point: end },
      { handle: 'radius-y', point: radiusY },
    ],
    line,
    ...(type === 'GRADIENT_ANGULAR' && { ellipse: { center, radiusX: end, radiusY } }),
    stops: markers,
  };
}

export type GradientOverlayHit =
  { readonly kind: 'stop'; readonly index: number } | { readonly kind: 'handle'; readonly handle: GradientHandle };

/** What lies under a point of the screen: markers before handles, what is drawn later first. */
export function hitGradientOverlay({ stops, dots }: GradientOverlay, point: Point): GradientOverlayHit | null {
  const half = stopSize / 2;
  const marker = stops.findLast(
    ({ center }) => Math.abs(point.x - center.x) <= half && Math.abs(point.y - center.y) <= half,
  );
  if (marker) return { kind: 'stop', index: marker.index };
  const dot = dots.find((each) => distance(point, each.point) <= dotRadius + 3);
  if (dot) return { kind: 'handle', handle: dot.handle };
  const stop = stops.find(({ anchor }) => distance(point, anchor) <= half);
  return stop ? { kind: 'stop', index: stop.index } : null;
}

function unitVector(from: Point, to: Point): Point {
  const length = distance(from, to) || 1;
  return { x: (to.x - from.x) / length, y: (to.y - from.y) / length };
}

function distance(a: Point, b: Point): number {
  return Math.hypot(b.x - a.x, b.y - a.y);
}
