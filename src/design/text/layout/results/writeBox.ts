import {
  type DesignNode,
  getLockedAspectRatio,
  type Rect,
  resizeWithConstraintsExact,
  type SceneGraph,
  type Size,
} from '#design/scene';

export type LayOut = (frameId: string) => void;

/** Writes what differs of a box. The children outside the flow follow the change from `previous`, as their constraints say. */
export function writeBox(
  graph: SceneGraph,
  node: DesignNode,
  box: Partial<Rect>,
  previous: Size,
  layOut: LayOut,
  isForced = false,
): void {
  const changes = Object.fromEntries(
    Object.entries(box).filter(([field, value]) => value !== node[field as keyof Rect]),
  );
  if (Object.keys(changes).length) graph.updateNode(node.id, changes);
  if (!resizable.has(node.type) || isSameSize(node, previous)) return;
  // The file's sizes come with the file's places.
  if (graph.isApplyingDerivedLayout && !isForced) return;
  for (const child of graph.getChildren(node.id)) {
    if (node.layoutMode !== 'NONE' && child.layoutPositioning !== 'ABSOLUTE') continue;
    const { width, height, horizontalConstraint, verticalConstraint } = child;
    const ratio = getLockedAspectRatio(child);
    const resized = resizeWithConstraintsExact(child, previous, node, horizontalConstraint, verticalConstraint, ratio);
    writeBox(graph, child, resized, { width, height }, layOut, true);
    if (child.layoutMode !== 'NONE' && !isSameSize(child, { width, height })) layOut(child.id);
  }
}

const resizable: ReadonlySet<string> = new Set(['FRAME', 'COMPONENT', 'COMPONENT_SET', 'INSTANCE']);

function isSameSize(node: Size, { width, height }: Size): boolean {
  return node.width === width && node.height === height;
}
