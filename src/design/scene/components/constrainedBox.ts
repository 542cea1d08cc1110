/*
 * Works out where a layer of an instance goes when the instance's frame is sized differently from
 * its component's. constrainedBox brings the source into the coordinates of the frame, boxInFrame
 * applies the constraints there, and the result is turned back into the coordinates of the layer's
 * own parent. Nodes that follow in parts are resolved through their children, recursively, down to
 * nodes that `resized` can handle by themselves.
 */
import type { NodeGraph } from '../document/NodeGraph';
import type { Rect, Size } from '../geometry/Rect';
import type { DesignNode } from '../nodes/DesignNode';
import { GROUP_NODE_TYPES } from '../nodes/DesignNodeType';
import { getLockedAspectRatio } from '../resizing/aspectRatio';
import { followsInParts, getConstraints } from '../resizing/getConstraints';
import { resizeAsItLies, roomOf } from '../resizing/resizeAsItLies';
import { resizeWithConstraintsExact } from '../resizing/resizeWithConstraints';
import { textInRoom } from '../resizing/textInRoom';
import type { FollowedRooms } from './followedRooms';

export type ConstrainedBox = ReturnType<typeof resizeAsItLies>;

/** Where a layer lies when the instance has another size than its component; null when both have the same. The source is given at the instance's scale. */
export function constrainedBox(
  graph: NodeGraph,
  source: DesignNode,
  { sources, copies }: FollowedRooms,
): ConstrainedBox | null {
  // The last room in each list is the frame that the constraints refer to; those before it lie
  // between the layer and that frame.
  const [sourceFrame, frame] = [sources[sources.length - 1], copies[copies.length - 1]];
  const scale = frame.componentScale / sourceFrame.componentScale;
  // The component's size at the instance's scale, so that scaling alone doesn't count as resizing:
  // 100 wide at scale 1 equals 200 wide at scale 2.
  const oldSize = { width: sourceFrame.width * scale, height: sourceFrame.height * scale };
  if (oldSize.width === frame.width && oldSize.height === frame.height) return null;
  // A group takes everything along.
  if (GROUP_NODE_TYPES.has(sourceFrame.type)) return resized(source, source, oldSize, frame, scaled);
  // How far the layer's parent lies from the frame's corner, on either side. The frame's own
  // position is left out, and without rooms between, both sums are 0.
  const [from, to] = [sources, copies].map((rooms) => ({
    x: rooms.slice(0, -1).reduce((sum, { x }) => sum + x, 0),
    y: rooms.slice(0, -1).reduce((sum, { y }) => sum + y, 0),
  }));
  const { x, y, width, height } = source;
  // Only the offset needs scaling, as the source already has the instance's scale. With x 10, an
  // offset of 20 and scale 2, the layer starts at 50.
  const old = { x: x + from.x * scale, y: y + from.y * scale, width, height };
  const box = boxInFrame(graph, source, old, scale, oldSize, frame);
  return { ...box, x: box.x - to.x, y: box.y - to.y };
}

/** `scale`: of the frame's layers to those of the component. */
function boxInFrame(
  graph: NodeGraph,
  node: DesignNode,
  box: Rect,
  scale: number,
  oldSize: Size,
  newSize: Size,
): ConstrainedBox {
  if (!followsInParts(graph, node)) return resized(node, box, oldSize, newSize, getConstraints(graph, node));
  const children = graph.getChildren(node.id);
  // Hidden parts don't shape the box unless all of them are hidden.
  const shown = children.filter(({ visible }) => visible);
  const rooms = (shown.length ? shown : children).map((part) => {
    const [x, y] = [box.x + part.x * scale, box.y + part.y * scale];
    const old = { x, y, width: part.width * scale, height: part.height * scale };
    const after = boxInFrame(graph, part, old, scale, oldSize, newSize);
    return [roomOf(part, old), roomOf({ ...part, ...after }, after)] as const;
  });
  const [before, after] = [rooms.map(([old]) => old), rooms.map(([, room]) => room)].map(edgesAround);
  // The box moves by as much as the edges around its parts do. If they spanned 10 to 60 and now
  // span 10 to 90, left is 0 and right is 30, so the width grows by 30.
  const [left, top, right, bottom] = after.map((edge, k) => edge - before[k]);
  return { x: box.x + left, y: box.y + top, width: box.width + right - left, height: box.height + bottom - top };
}

function resized(
  node: DesignNode,
  box: Rect,
  oldSize: Size,
  newSize: Size,
  { horizontalConstraint, verticalConstraint }: ReturnType<typeof getConstraints>,
): ConstrainedBox {
  const resizedRoom = resizeAsItLies(node, box, getLockedAspectRatio(node), (room, ratio) =>
    resizeWithConstraintsExact(room, oldSize, newSize, horizontalConstraint, verticalConstraint, ratio),
  );
  return textInRoom(node, box, oldSize, resizedRoom);
}

/**
 * What lies in a group stretches in proportion to it, whatever its own constraints say.
 */
const scaled = { horizontalConstraint: 'SCALE', verticalConstraint: 'SCALE' } as const;

/** Left, top, right and bottom. */
function edgesAround(rooms: readonly Rect[]): readonly number[] {
  return [
    Math.min(...rooms.map(({ x }) => x)),
    Math.min(...rooms.map(({ y }) => y)),
    Math.max(...rooms.map(({ x, width }) => x + width)),
    Math.max(...rooms.map(({ y, height }) => y + height)),
  ];
}
