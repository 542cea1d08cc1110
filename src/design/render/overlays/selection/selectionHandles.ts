import type { DesignNode, NodeSpace, Point, Rect, ResizeHandle } from '#design/scene';
import { fitTextPathBox } from '#design/text';

/** What the pointer takes hold of around a selected node. */
export type SelectionHandle =
  { readonly kind: 'resize'; readonly handle: ResizeHandle } | { readonly kind: 'rotate'; readonly corner: Corner };

export type Corner = Extract<ResizeHandle, 'nw' | 'ne' | 'se' | 'sw'>;

/** Screen pixels, but for the share. */
const reach = {
  /** How far outside an edge or from a corner it can be taken hold of, to resize and to turn. */
  resize: 7.5,
  rotate: 16,
  /** How far inside: a share of the side across, at most so many pixels, and not at all in small boxes. */
  innerShare: 0.1,
  innerMost: 8,
  smallSide: 24,
  /** Below this on both sides a box has no handles. */
  leastSide: 10,
  tinyNode: 16,
  stem: 24,
} as const;

type Edge = 'w' | 'e' | 'n' | 's';

const corners: Readonly<Record<Corner, readonly [Edge, Edge]>> = {
  nw: ['w', 'n'],
  ne: ['e', 'n'],
  se: ['e', 's'],
  sw: ['w', 's'],
};
const cornerNames = ['nw', 'ne', 'se', 'sw'] as const;

export function hasHandleRoom(screenWidth: number, screenHeight: number): boolean {
  return screenWidth >= reach.leastSide || screenHeight >= reach.leastSide;
}

/** What the handles lie around, in the node's own coordinates. */
export function selectionBoxOf(node: DesignNode): Rect {
  const { textPathData, textPathBox, derivedTextGlyphs, width, height } = node;
  const fitted = textPathData && textPathBox && fitTextPathBox(textPathData, textPathBox, derivedTextGlyphs ?? []);
  return fitted ?? { x: 0, y: 0, width, height };
}

/** What lies under a point of the node's own space. */
export function hitTestSelectionHandle(point: Point, box: Rect, zoom: number): SelectionHandle | null {
  const [width, height] = [box.width * zoom, box.height * zoom];
  if (!hasHandleRoom(width, height)) return null;
  const [x, y] = [(point.x - box.x) * zoom, (point.y - box.y) * zoom];
  /** Pixels outside each edge, negative inside. */
  const away: Record<Edge, number> = { w: -x, e: x - width, n: -y, s: y - height };
  const isFlat = !width || !height;
  const isSmall = width < reach.smallSide || height < reach.smallSide;
  // Numbers of a turned box lie a hair beside its edge.
  const isOutside = (edge: Edge) => away[edge] > -0.01;

  const hitsEdge = (edge: Edge) => {
    const isUpright = edge === 'w' || edge === 'e';
    // A line is taken hold of at its ends.
    if (isFlat) return (isUpright ? width : height) > 0 && Math.hypot(away[edge], isUpright ? y : x) <= reach.resize;
    const isAlong = isUpright ? y >= 0 && y <= height : x >= 0 && x <= width;
    if (!isAlong || away[edge] > reach.resize) return false;
    if (isSmall) return edge === 'w' || edge === 'n' ? away[edge] > 0 : isOutside(edge);
    return -away[edge] < Math.min(reach.innerMost, reach.innerShare * (isUpright ? width : height));
  };
  const hitsCorner = (corner: Corner) => {
    if (isFlat) return false;
    const [across, down] = corners[corner];
    const isNear = Math.hypot(away[across], away[down]) <= reach.resize;
    if (isSmall) return isNear && isOutside(across) && isOutside(down);
    const touches = (edge: Edge, other: Edge) => hitsEdge(edge) && Math.abs(away[other]) <= reach.resize;
    return isNear || touches(across, down) || touches(down, across);
  };

  const handle = cornerNames.find(hitsCorner) ?? (['w', 'e', 'n', 's'] as const).find(hitsEdge);
  if (handle) return { kind: 'resize', handle };
  if (Object.values(away).every((distance) => distance <= 0)) return null;
  const distance = (corner: Corner) => Math.hypot(...corners[corner].map((edge) => away[edge]));
  const corner = cornerNames.reduce((nearest, each) => (distance(each) < distance(nearest) ? each : nearest));
  return distance(corner) <= reach.rotate ? { kind: 'rotate', corner } : null;
}

/** Nodes too small for handles are moved by a cross that is wider than they are. */
export function hitTestTinyNode(point: Point, box: Rect, zoom: number): boolean {
  const [width, height] = [box.width * zoom, box.height * zoom];
  if (hasHandleRoom(width, height)) return false;
  const [x, y] = [(point.x - box.x) * zoom, (point.y - box.y) * zoom];
  const isNear = (at: number, side: number) => Math.abs(at - side / 2) <= Math.max(reach.tinyNode / 2, side / 2);
  const isWithin = (at: number, side: number) => at >= 0 && at <= side;
  return (isNear(x, width) && isWithin(y, height)) || (isWithin(x, width) && isNear(y, height));
}

/** The handle that turns a node, above it on the screen, in the node's own coordinates. */
export function getRotateStem(
  node: DesignNode,
  space: NodeSpace,
  zoom: number,
  { x, y, width, height }: Rect = selectionBoxOf(node),
): { edge: Point; handle: Point } {
  const upwards = space.reflections(node).y;
  const edge = { x: x + width / 2, y: upwards < 0 ? y + height : y };
  return { edge, handle: { x: edge.x, y: edge.y - (upwards * reach.stem) / zoom } };
}
