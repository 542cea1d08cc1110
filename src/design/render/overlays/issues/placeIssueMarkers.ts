/*
 * Turns the markers of a design check into badges on the screen. Each marker gets an anchor, the
 * visible box of its node or of a frame around it; those in view get a badge at the anchor's top
 * right corner, the others one at the edge of the view. Both kinds are sorted by severity before
 * badges that would crowd each other are merged, because the first marker of a group decides its
 * severity, place and key. Drawing and hit testing rely on the order of the result.
 */
import { clamp } from '#basics';
import {
  type Bounds,
  boundsOfPoints,
  type DesignNode,
  intersectBounds,
  type Point,
  type Rect,
  RULER_SIZE,
  rectCorners,
  rectToBounds,
} from '#design/scene';
import type { DesignIssueMarker } from '../../core/DrawnState';
import type { OverlayContext } from '../OverlayContext';
import { showsRulers } from '../rulers/showsRulers';

/** A badge on the screen that counts what a check has found in some nodes. */
export interface PlacedIssueMarker {
  readonly key: string;
  readonly nodeIds: readonly string[];
  /**
   * That of the group's first marker, which is the worst one because markers are sorted before
   * they are merged.
   */
  readonly severity: string;
  readonly count: number;
  readonly rect: Rect;
  /** Towards nodes outside the view; their badges stand at its edge. */
  readonly direction: Point | null;
}

/** The worst first, so that their badges lie on top. */
export function placeIssueMarkers(context: OverlayContext, markers: readonly DesignIssueMarker[]): PlacedIssueMarker[] {
  const { state, viewport, renderer } = context;
  // Rulers take up the top and left of the view, so what lies under them doesn't count as in view.
  const inset = showsRulers(state) ? RULER_SIZE : 0;
  const view: Bounds = { minX: inset, minY: inset, maxX: viewport.width, maxY: viewport.height };
  const track = shrunk(view, 12);
  const middle = { x: (track.minX + track.maxX) / 2, y: (track.minY + track.maxY) / 2 };
  const found = markers.flatMap((marker) => {
    // No badge for a node whose text or shape is being edited.
    const isHidden = marker.nodeId === state.editingTextId || marker.nodeId === state.nodeEditState?.nodeId;
    const anchor = isHidden || marker.count <= 0 ? null : anchorBox(context, marker.nodeId);
    if (!anchor) return [];
    const away = { x: (anchor.minX + anchor.maxX) / 2 - middle.x, y: (anchor.minY + anchor.maxY) / 2 - middle.y };
    return [{ ...marker, anchor, isInView: touches(anchor, view, 0), distance: Math.hypot(away.x, away.y), away }];
  });
  const weigh = ({ severity }: DesignIssueMarker) => severityWeights[severity] ?? 1;

  const groups: Group[] = [];
  const inView = found.filter(({ isInView }) => isInView);
  // Equal severities go from top to bottom, then from right to left. This also settles which
  // marker founds a group and which ones join it.
  inView.sort((a, b) => weigh(b) - weigh(a) || a.anchor.minY - b.anchor.minY || b.anchor.maxX - a.anchor.maxX);
  for (const marker of inView) {
    const { maxX, minY } = marker.anchor;
    addTo(groups, context, marker, {
      gap: 2,
      // The badge is 16 high, so it ends 4 pixels above the anchor and starts 4 to the right of
      // it. Near the edge of the view, `area` pulls it back.
      place: (width) => ({ x: maxX + 4, y: minY - 20, width }),
      area: shrunk(view, 4),
    });
  }
  // Kept apart from `groups`, so a badge at the edge doesn't merge with one that stands at a node
  // in view.
  const outside: Group[] = [];
  const others = found.filter(({ isInView }) => !isInView);
  const obstacles = others.length ? renderer.getOverlayObstacles() : [];
  others.sort((a, b) => weigh(b) - weigh(a) || a.distance - b.distance);
  for (const marker of others) {
    const direction = { x: marker.away.x / (marker.distance || 1), y: marker.away.y / (marker.distance || 1) };
    // How far to go from the middle until the first edge of the track is met. With half sizes 400
    // and 300 and direction (0.6, 0.8), that is min(667, 375) = 375, a point 225 across and 300
    // down on the bottom edge. The 1e-9 stands in for a zero, so that the other axis decides.
    const reach = Math.min(
      (track.maxX - middle.x) / Math.abs(direction.x || 1e-9),
      (track.maxY - middle.y) / Math.abs(direction.y || 1e-9),
    );
    const [x, y] = [middle.x + direction.x * reach, middle.y + direction.y * reach];
    const place = (width: number) => ({ x: x - width / 2, y: y - badgeHeight / 2, width });
    addTo(outside, context, marker, { gap: 24, place, area: track, direction, obstacles });
  }
  // The prefix gives a badge at the edge another key than one at the node itself, even when both
  // begin with the same node.
  return [...groups, ...outside].map(({ nodeIds, severity, count, rect, direction = null }) => ({
    nodeIds,
    severity,
    count,
    rect,
    direction,
    key: direction ? `edge:${nodeIds[0]}` : nodeIds[0],
  }));
}

/** What a badge says. */
export function issueBadgeLabel(count: number): string {
  return count <= 1 ? '!' : count > 99 ? '99+' : `${count}`;
}

export function hitTestIssueMarker(markers: readonly PlacedIssueMarker[], { x, y }: Point): PlacedIssueMarker | null {
  // The first match is the topmost badge, since drawing runs through the list backwards.
  const hit = markers.find(
    ({ rect }) => x >= rect.x && x <= rect.x + rect.width && y >= rect.y && y <= rect.y + rect.height,
  );
  return hit ?? null;
}

const severityWeights: Readonly<Record<string, number | undefined>> = { error: 3, warning: 2, info: 1 };
/**
 * Also the least width, which makes a badge with a short text a circle.
 */
const badgeHeight = 16;

interface Placing {
  /** Badges so close to each other become one. */
  readonly gap: number;
  /**
   * Takes the width because it is known only once the text is measured, and changes when a group's
   * count grows.
   */
  readonly place: (width: number) => Omit<Rect, 'height'>;
  /** In which the badge stays. */
  readonly area: Bounds;
  readonly direction?: Point;
  readonly obstacles?: readonly Rect[];
}

/**
 * Keeps the placing of its first marker, so that its badge can be placed again after others have
 * joined.
 */
interface Group extends Placing {
  readonly nodeIds: string[];
  readonly severity: string;
  count: number;
  rect: Rect;
}

function addTo(groups: Group[], context: OverlayContext, marker: DesignIssueMarker, placing: Placing): void {
  const rect = badgeRect(context, marker.count, placing);
  // Compares the badge that the marker would have alone with those of the groups so far; the first
  // one near enough takes it in.
  const group = groups.find((each) => touches(rectToBounds(each.rect), rectToBounds(rect), placing.gap));
  if (!group) {
    groups.push({ ...placing, nodeIds: [marker.nodeId], severity: marker.severity, count: marker.count, rect });
    return;
  }
  group.nodeIds.push(marker.nodeId);
  group.count += marker.count;
  // A higher count can need a wider badge: 9 and 3 become 12, with two digits.
  group.rect = badgeRect(context, group.count, group);
}

function badgeRect({ texts }: OverlayContext, count: number, { place, area, obstacles = [] }: Placing): Rect {
  const text = texts.measure(issueBadgeLabel(count), { color: { r: 1, g: 1, b: 1, a: 1 }, size: 10 });
  // A text 12.4 wide gives ceil(22.4) = 23; one 3 wide gives 13, raised to 16.
  const width = Math.max(badgeHeight, Math.ceil(text.width + 10));
  const { x, y } = place(width);
  const rect = {
    x: Math.round(clamp(x, area.minX, area.maxX - width)),
    y: Math.round(clamp(y, area.minY, area.maxY - badgeHeight)),
    width,
    height: badgeHeight,
  };
  // Obstacles are taken in turn, each starting from where the one before left the badge.
  return obstacles.reduce((moved, obstacle) => besideObstacle(moved, obstacle, area), rect);
}

/** Moved along the edge of the area at which it stands, until nothing covers it. */
function besideObstacle(rect: Rect, obstacle: Rect, { minX, minY, maxX, maxY }: Bounds): Rect {
  if (!touches(rectToBounds(rect), rectToBounds(obstacle), 2)) return rect;
  const { x, y, width, height } = rect;
  const isAtTopOrBottom = Math.abs(y - minY) <= 1 || Math.abs(y + height - maxY) <= 1;
  return isAtTopOrBottom
    ? { ...rect, x: besideSpan(x, width, [obstacle.x, obstacle.x + obstacle.width], [minX, maxX]) }
    : { ...rect, y: besideSpan(y, height, [obstacle.y, obstacle.y + obstacle.height], [minY, maxY]) };
}

/** On the nearer side of the span, or on the other when there is no room. */
function besideSpan(
  at: number,
  size: number,
  [start, end]: readonly [number, number],
  [min, max]: readonly [number, number],
): number {
  const before = Math.floor(start - 2 - size);
  const after = Math.ceil(end + 2);
  const hasRoomAfter = after + size <= max;
  // At 105 with size 20 and a span from 90 to 130, `before` is 68 and `after` is 132. The second
  // is nearer, 27 against 37, and is taken if it fits. Equal distances go to `before`.
  if (before >= min && (at - before <= after - at || !hasRoomAfter)) return before;
  return Math.min(after, max - size);
}

/** What of a node can be seen inside the frames around it, or of the nearest around it that is large enough on the screen. */
function anchorBox({ graph, space, state }: OverlayContext, nodeId: string): Bounds | null {
  const path: DesignNode[] = [];
  // `unshift` answers with the new length, which is never below 0, so the search goes on up to the
  // page and gathers the path on its way, outermost first.
  const page = graph.closest(nodeId, (node) => node.type === 'CANVAS' || path.unshift(node) < 0);
  if (page?.id !== state.currentPageId || path.some(({ visible }) => !visible)) return null;
  const boxes: Bounds[] = [];
  let clip: Bounds | null = null;
  for (const node of path) {
    const { width, height } = node;
    const corners = rectCorners({ x: 0, y: 0, width, height }).map((corner) => space.toScreen(node, corner, state));
    const whole = boundsOfPoints(corners);
    // `clip` is itself already cut, so nested frames that clip narrow it further and further.
    const box: Bounds | null = whole && clip ? intersectBounds(whole, clip) : whole;
    // What lies in a frame that cuts nothing off can show where the frame itself doesn't.
    if (!box && (node.clipsContent || node.id === nodeId)) return null;
    if (!box) continue;
    // The innermost box comes first, so the search below finds the nearest large one. A node of 8
    // by 8 in a frame of 60 by 20 gets its badge at the frame.
    boxes.unshift(box);
    if (node.clipsContent) clip = box;
  }
  const isLarge = (box: Bounds) => Math.max(box.maxX - box.minX, box.maxY - box.minY) >= 24;
  return boxes.find(isLarge) ?? boxes.at(-1) ?? null;
}

function shrunk({ minX, minY, maxX, maxY }: Bounds, margin: number): Bounds {
  const [left, top] = [minX + margin, minY + margin];
  // Never turned inside out: 0 to 20 with a margin of 12 becomes 12 to 12, not 12 to 8.
  return { minX: left, minY: top, maxX: Math.max(left, maxX - margin), maxY: Math.max(top, maxY - margin) };
}

function touches(a: Bounds, b: Bounds, gap: number): boolean {
  const isAcross = a.minX <= b.maxX + gap && b.minX <= a.maxX + gap;
  return isAcross && a.minY <= b.maxY + gap && b.minY <= a.maxY + gap;
}
