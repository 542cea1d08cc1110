import {
  type DesignNode,
  followParent,
  GROUP_NODE_TYPES,
  getConstraints,
  getLockedAspectRatio,
  instancesAround,
  markInstanceOverrides,
  outlineAtSize,
  type Rect,
  resizeWithConstraintsExact,
  type SceneGraph,
  type Size,
} from '#design/scene';
import { sizeTolerance } from '../imported/sizeTolerance';

type Placed = Rect & Pick<DesignNode, 'rotation'>;

/** Lays out a frame by itself: as large as it says, but for the sides that are `given`. */
export type LayOut = (frameId: string, given?: Partial<Size>) => void;

/** Writes what differs of a box. The children outside the flow follow the change from `previous`, as their constraints say. */
export function writeBox(
  graph: SceneGraph,
  node: DesignNode,
  box: Partial<Placed>,
  previous: Size,
  layOut: LayOut,
  isForced = false,
): void {
  const changes = Object.fromEntries(
    Object.entries(box).filter(([field, value]) => isElsewhere(value, node[field as keyof Placed])),
  );
  // The file's sizes come with the file's places and outlines.
  const isFromFile = graph.isApplyingDerivedLayout && !isForced;
  const outline = isFromFile ? {} : outlineAtSize(node, changes);
  if (Object.keys(changes).length) graph.updateNode(node.id, { ...changes, ...outline });
  if (isFromFile || !resizable.has(node.type) || isSameSize(node, previous)) return;
  // A group takes everything along.
  const isGroup = GROUP_NODE_TYPES.has(node.type);
  for (const child of graph.getChildren(node.id)) {
    if (node.layoutMode !== 'NONE' && child.layoutPositioning !== 'ABSOLUTE') continue;
    const { width, height } = child;
    const { horizontalConstraint, verticalConstraint } = isGroup ? scaled : getConstraints(graph, child);
    const ratio = getLockedAspectRatio(child);
    const resized = followParent(child, child, previous, node, ratio, (room, from, to, shownRatio) =>
      resizeWithConstraintsExact(room, from, to, horizontalConstraint, verticalConstraint, shownRatio),
    );
    writeBox(graph, child, resized, { width, height }, layOut, true);
    keepGivenSize(graph, child, { width, height });
    if (child.layoutMode !== 'NONE' && !isSameSize(child, { width, height })) layOut(child.id);
  }
}

/**
 * Files and the layout engine have shorter numbers than nodes. So turned layers out of a file lie a hair beside their places, and further the
 * larger the number is.
 */
function isElsewhere(value: number, current: number): boolean {
  return Math.abs(value - current) > Math.max(sizeTolerance, Math.abs(current) * shortNumberStep);
}

/** Twice the way from one number of 32 bits to the next, as a part of it. */
const shortNumberStep = 2 ** -22;

/** What stands around an instance has given it another size than its component's, which stays when that changes. */
function keepGivenSize(graph: SceneGraph, node: DesignNode, before: Size): void {
  if (node.type !== 'INSTANCE' || isSameSize(node, before) || instancesAround(graph, node).length) return;
  markInstanceOverrides(
    graph,
    node.id,
    (['width', 'height'] as const).filter((side) => node[side] !== before[side] && !node.boundVariables[side]),
  );
}

const resizable: ReadonlySet<string> = new Set([
  'FRAME',
  'COMPONENT',
  'COMPONENT_SET',
  'INSTANCE',
  ...GROUP_NODE_TYPES,
]);
const scaled = { horizontalConstraint: 'SCALE', verticalConstraint: 'SCALE' } as const;

function isSameSize(node: Size, { width, height }: Size): boolean {
  return node.width === width && node.height === height;
}
