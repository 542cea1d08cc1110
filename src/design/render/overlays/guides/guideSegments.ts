/*
 * Turns a guide's axis and position into a segment in screen pixels, and finds the guide nearest
 * to a point by measuring to that same segment. Drawing and hit testing thus agree on where a
 * guide lies, whatever the zoom and the pan.
 */
import { clamp } from '#basics';
import {
  type CanvasView,
  type DesignNode,
  type Guide,
  getNodeSpace,
  guidesOnPage,
  type Point,
  type SceneGraph,
  type Size,
} from '#design/scene';

/** The part of the canvas that a window shows. */
export type GuideView = CanvasView & Size;

export interface Segment {
  readonly x1: number;
  readonly y1: number;
  readonly x2: number;
  readonly y2: number;
}

/** Where a guide shows on the screen: a page's across the whole view, a frame's across the frame. */
export function guideScreenSegment(
  graph: SceneGraph,
  owner: DesignNode,
  { axis, position }: Pick<Guide, 'axis' | 'position'>,
  view: GuideView,
): Segment {
  if (owner.type === 'CANVAS') {
    // Zoom comes before pan: position 100 at zoom 2 with panX 30 stands at x 230.
    const x = position * view.zoom + view.panX;
    const y = position * view.zoom + view.panY;
    return axis === 'x' ? { x1: x, y1: 0, x2: x, y2: view.height } : { x1: 0, y1: y, x2: view.width, y2: y };
  }
  const space = getNodeSpace(graph);
  // Both ends are mapped on their own, so the guide of a turned frame comes out slanted with it.
  const start = space.toScreen(owner, axis === 'x' ? { x: position, y: 0 } : { x: 0, y: position }, view);
  const end = space.toScreen(
    owner,
    axis === 'x' ? { x: position, y: owner.height } : { x: owner.width, y: position },
    view,
  );
  return { x1: start.x, y1: start.y, x2: end.x, y2: end.y };
}

export interface GuideHit extends Pick<Guide, 'axis' | 'position'> {
  readonly ownerId: string;
  readonly guideId: string;
  /** Screen pixels. */
  readonly distance: number;
}

/** The guide nearest to a point of the screen. */
export function hitTestGuide(
  graph: SceneGraph,
  pageId: string,
  view: GuideView,
  point: Point,
  threshold = 5,
): GuideHit | null {
  let nearest: GuideHit | null = null;
  for (const owner of guidesOnPage(graph, pageId)) {
    for (const guide of owner.guides) {
      const distance = distanceTo(guideScreenSegment(graph, owner, guide, view), point);
      // A distance equal to the threshold still counts. Of two guides equally near, the first
      // found is kept.
      if (distance > threshold || (nearest && distance >= nearest.distance)) continue;
      const { id: guideId, axis, position } = guide;
      nearest = { ownerId: owner.id, guideId, axis, position, distance };
    }
  }
  return nearest;
}

function distanceTo({ x1, y1, x2, y2 }: Segment, { x, y }: Point): number {
  const [dx, dy] = [x2 - x1, y2 - y1];
  const length = dx * dx + dy * dy;
  // `length` is the squared length. From (0, 0) to (10, 0), the point (13, 4) gives 130 / 100,
  // held to 1, and so a distance of 5 from the end. A segment without length is measured from its
  // start, since 0 / 0 would be NaN.
  const share = length ? clamp(((x - x1) * dx + (y - y1) * dy) / length, 0, 1) : 0;
  return Math.hypot(x - x1 - share * dx, y - y1 - share * dy);
}
