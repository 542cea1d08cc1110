/*
 * Places the handles for the corners, the number of points and the depth of rectangles, polygons
 * and stars, and turns a dragged pointer back into those values. Placing a corner's handle and
 * reading its radius from the pointer both rest on cornerHandleGeometry, so that a handle stays
 * under the pointer between its limits. Handles are placed and hit in screen pixels, while dragged
 * values are worked out in the node's own coordinates. Nodes are left as they are:
 * cornerRadiusChanges only returns the fields to change.
 */
import { clamp } from '#basics';
import {
  analyzeCornerVertices,
  type CanvasView,
  type CornerVertex,
  cornerRadii,
  type DesignNode,
  type NodeChanges,
  type NodeSpace,
  type Point,
  roundTo,
} from '#design/scene';

/**
 * The order matters: radii from cornerRadii are matched to these names by index.
 */
const rectCorners = ['topLeft', 'topRight', 'bottomRight', 'bottomLeft'] as const;

type RectCorner = (typeof rectCorners)[number];

/** "point" rounds the corners of a polygon or star. */
export type CornerHandle = RectCorner | 'point';

/** A handle that changes a shape's corners, their number, or how deep a star goes. */
export type ShapeHandle = CornerHandle | 'count' | 'ratio';

export interface PlacedShapeHandle {
  readonly handle: ShapeHandle;
  /** On the screen. */
  readonly point: Point;
}

/** Screen pixels. */
export const SHAPE_HANDLE_METRICS = {
  minShapeSize: 108,
  minInset: 12.5,
  dotRadius: 1,
  hitRadius: 7,
  snapStep: 10,
  labelOffset: { x: 10, y: -20 },
} as const;

/** How far a corner's handle lies along `inward` says its radius, times `factor`. */
export interface CornerHandleGeometry {
  readonly corner: CornerHandle;
  /**
   * Where the edges would meet if the corner were sharp, in the node's own coordinates.
   */
  readonly vertex: Point;
  /**
   * Of length 1, so that distances along it are true ones.
   */
  readonly inward: Point;
  /**
   * The sine of half the corner's angle: the centre of a rounding with radius r lies r / factor
   * from the vertex.
   */
  readonly factor: number;
  readonly radius: number;
  readonly max: number;
}

/** The handles of a rectangle, polygon or star that is large enough on the screen, those of the corners first. */
export function shapeHandlePositions(node: DesignNode, space: NodeSpace, view: CanvasView): PlacedShapeHandle[] {
  const { minShapeSize, minInset } = SHAPE_HANDLE_METRICS;
  // The shorter side decides, as it looks on the screen: 200 units at zoom 0.5 are 100 pixels, too
  // few for handles.
  if (Math.min(node.width, node.height) * view.zoom < minShapeSize) return [];
  // Divided by the diagonal's share, so that a right corner's handle is 12.5 pixels in on each
  // axis, about 17.7 along the diagonal; divided by the zoom, as places are still in node units
  // here.
  const inset = minInset / Math.SQRT1_2 / view.zoom;
  // As far from the corner as from the middle, by which people move the shape.
  const corners = cornerHandleGeometry(node).map(({ corner, vertex, inward, factor, radius, max }) => ({
    handle: corner,
    point: along(vertex, inward, clamp(radius / factor, inset, Math.max(inset, max / factor - inset))),
  }));
  return [...corners, ...shapeParameterHandles(node)].map(({ handle, point }) => ({
    handle,
    point: space.toScreen(node, point, view),
  }));
}

/**
 * Four entries for a rectangle, one for a polygon or star, whose corners share a radius, and none
 * for other types.
 */
export function cornerHandleGeometry(node: DesignNode): CornerHandleGeometry[] {
  const { width, height } = node;
  if (isRectangle(node)) {
    const max = Math.min(width, height) / 2;
    const radii = cornerRadii(node);
    return rectCorners.map((corner, k) => {
      const [isRight, isLow] = [k === 1 || k === 2, k > 1];
      return {
        corner,
        vertex: { x: isRight ? width : 0, y: isLow ? height : 0 },
        inward: { x: isRight ? -Math.SQRT1_2 : Math.SQRT1_2, y: isLow ? -Math.SQRT1_2 : Math.SQRT1_2 },
        factor: Math.SQRT1_2,
        radius: Math.min(radii[k], max),
        max,
      };
    });
  }
  if (!isPointed(node)) return [];
  const [top] = analyzeCornerVertices(node);
  // The huge radius asks for more than fits, and what comes back is taken as the largest radius
  // this shape can have.
  const [sharpest] = analyzeCornerVertices({ ...node, cornerRadius: 1e9 });
  // Half the turn and half the corner's angle add up to 90°, so this cosine is the sine that
  // `factor` needs. A turn of 120°, as in an even triangle, gives 0.5: radius 10 has its centre 20
  // from the vertex.
  const factor = Math.cos(top.turn / 2);
  return [
    { corner: 'point', vertex: top.vertex, inward: inwardOf(top), factor, radius: top.radius, max: sharpest.radius },
  ];
}

/** In the node's own coordinates, on its outline. */
function shapeParameterHandles(node: DesignNode): { handle: ShapeHandle; point: Point }[] {
  if (!isPointed(node)) return [];
  const corners = analyzeCornerVertices(node);
  // From the vertex to the centre of the rounding, then back by the radius, which ends on the arc.
  // With a turn of 90° and radius 10 that is 14.14 - 10 = 4.14.
  const onOutline = (corner: CornerVertex) =>
    along(corner.vertex, inwardOf(corner), corner.radius / Math.cos(corner.turn / 2) - corner.radius);
  if (node.type === 'POLYGON') return [{ handle: 'count', point: onOutline(corners[1]) }];
  return [
    { handle: 'ratio', point: onOutline(corners[1]) },
    { handle: 'count', point: onOutline(corners[2]) },
  ];
}

/** Files have two types of them. */
function isRectangle({ type }: DesignNode): boolean {
  return type === 'RECTANGLE' || type === 'ROUNDED_RECTANGLE';
}

function isPointed({ type }: DesignNode): boolean {
  return type === 'POLYGON' || type === 'STAR';
}

function inwardOf({ incoming, outgoing }: CornerVertex): Point {
  const [x, y] = [outgoing.x - incoming.x, outgoing.y - incoming.y];
  // Where the path runs straight on, both directions are equal and the length is 0; dividing by 1
  // then gives a zero vector instead of NaN.
  const length = Math.hypot(x, y) || 1;
  return { x: x / length, y: y / length };
}

function along({ x, y }: Point, direction: Point, distance: number): Point {
  return { x: x + direction.x * distance, y: y + direction.y * distance };
}

export function hitTestShapeHandle(handles: readonly PlacedShapeHandle[], { x, y }: Point): ShapeHandle | null {
  // The first match wins, so corners go before the other handles where they overlap.
  const hit = handles.find(({ point }) => Math.hypot(point.x - x, point.y - y) <= SHAPE_HANDLE_METRICS.hitRadius);
  return hit?.handle ?? null;
}

export function isCornerHandle(handle: ShapeHandle): handle is CornerHandle {
  return handle !== 'count' && handle !== 'ratio';
}

/** Whether a drag changes one corner alone. `alternate` turns that around. */
export function editsSingleCorner(node: DesignNode, alternate: boolean): boolean {
  if (!isRectangle(node)) return false;
  // The radii themselves are compared, so four equal ones count as a common radius even if the
  // node keeps them apart.
  const hasOwnCorners = new Set(cornerRadii(node)).size > 1;
  return hasOwnCorners !== alternate;
}

export function shapeHandleValueText(node: DesignNode, handle: ShapeHandle): string {
  if (handle === 'count') return `${node.pointCount}`;
  if (handle === 'ratio') return `${Math.round(node.starInnerRadius * 100)}%`;
  const radius = handle === 'point' ? node.cornerRadius : cornerRadii(node)[rectCorners.indexOf(handle)];
  return `${Math.round(radius)}`;
}

/** The next four take the pointer in the node's own coordinates. */
export function pointCountFromPointer(node: DesignNode, point: Point): number {
  const { x, y } = fromCenter(node, point);
  // Clockwise from the top, where the second corner of an even shape with n points lies at 1/n of
  // a turn.
  const angle = Math.atan2(x, -y);
  // Angles left of the middle are negative and get a full turn added. So does 0: straight above
  // gives 1 and then 3, not 60.
  const count = Math.round((2 * Math.PI) / (angle > 0 ? angle : angle + 2 * Math.PI));
  return clamp(count, 3, 60);
}

export function starRatioFromPointer(node: DesignNode, point: Point): number {
  const { x, y } = fromCenter(node, point);
  return Math.min(1, roundTo(Math.hypot(x, y), 2));
}

/** 1 at the node's edges. */
function fromCenter({ width, height }: DesignNode, { x, y }: Point): Point {
  return { x: (x - width / 2) / (width / 2), y: (y - height / 2) / (height / 2) };
}

export function cornerRadiusFromPointer(node: DesignNode, corner: CornerHandle, point: Point, snap: boolean): number {
  const geometry = cornerHandleGeometry(node).find((each) => each.corner === corner);
  if (!geometry) return 0;
  const { vertex, inward, factor, max } = geometry;
  // Only the way along the diagonal counts: a pointer 30 right of and 10 below the top left corner
  // gives the radius 20.
  const distance = (point.x - vertex.x) * inward.x + (point.y - vertex.y) * inward.y;
  const step = snap ? SHAPE_HANDLE_METRICS.snapStep : 1;
  // Limited after rounding, so that a largest radius of 47 can be reached while snapping: 46
  // rounds to 50 and comes back to 47.
  return clamp(Math.round((distance * factor) / step) * step, 0, max);
}

export function cornerRadiusChanges(
  node: DesignNode,
  corner: CornerHandle,
  radius: number,
  single: boolean,
): NodeChanges {
  if (corner === 'point') return { cornerRadius: radius };
  // For a single corner the others are written with the radii they have now, so that they keep
  // their look once corners are independent.
  const radii = cornerRadii(node).map((own, k) => (!single || rectCorners[k] === corner ? radius : own));
  const [topLeftRadius, topRightRadius, bottomRightRadius, bottomLeftRadius] = radii;
  const corners = { topLeftRadius, topRightRadius, bottomRightRadius, bottomLeftRadius };
  return single
    ? { ...corners, independentCorners: true }
    : { ...corners, cornerRadius: radius, independentCorners: false };
}
