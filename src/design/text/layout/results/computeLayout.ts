import { type DesignNode, isRowOrColumn, type SceneGraph, type Size } from '#design/scene';
import { isLaidOutByFile } from '../imported/trustsDerivedLayout';
import { applyLayoutResults } from './applyLayoutResults';
import { correctTextWidths } from './correctTextWidths';
import { distrustResized } from './distrustResized';
import { workOutLayout } from './workOutLayout';

/** Lays out one frame with auto layout. */
export function computeLayout(graph: SceneGraph, frameId: string): void {
  graph.withLayoutMutations(() => layOut(graph, frameId));
}

/** Lays out all frames of a part of the document, the inner ones first. */
export function computeAllLayouts(graph: SceneGraph, rootId: string = graph.rootId): void {
  layOutInOrder(graph, childrenFirst(graph, rootId), rootId);
}

/** Lays out the frames among these nodes, and those in whose flow they lie. */
export function layOutNodes(graph: SceneGraph, nodes: Iterable<DesignNode>): void {
  const concerned = new Set<DesignNode>();
  for (const node of nodes) {
    let next: DesignNode | undefined = node;
    while (next && !concerned.has(next)) {
      concerned.add(next);
      const parent = graph.parentOf(next);
      next = parent && parent.layoutMode !== 'NONE' ? parent : undefined;
    }
  }
  const depths = new Map<DesignNode, number>();
  const depthOf = (node: DesignNode): number => {
    const parent = graph.parentOf(node);
    const depth = depths.get(node) ?? (parent ? depthOf(parent) + 1 : 0);
    depths.set(node, depth);
    return depth;
  };
  const shaped = [...concerned].filter(({ type, layoutMode }) => type === 'TEXT' || layoutMode !== 'NONE');
  if (shaped.length)
    layOutInOrder(
      graph,
      shaped.sort((a, b) => depthOf(b) - depthOf(a)),
    );
}

/** `nodes` has children before their parents. */
function layOutInOrder(graph: SceneGraph, nodes: readonly DesignNode[], rootId?: string): void {
  graph.withLayoutMutations(() => {
    const frames = nodes.filter(
      (node) => !isLaidOutByFile(graph, node) && (node.id === rootId || !isLaidOutWithParent(graph, node)),
    );
    const layOutAll = () => {
      for (const { id } of frames) layOut(graph, id);
    };
    layOutAll();
    if (correctTextWidths(graph, nodes)) layOutAll();
  });
}

function layOut(graph: SceneGraph, frameId: string, given?: Partial<Size>): void {
  const frame = graph.getNode(frameId);
  if (!frame || frame.layoutMode === 'NONE') return;
  let box = workOutLayout(graph, frame, given);
  for (let level = 0; level < mostLevels && distrustResized(graph, box); level++)
    box = workOutLayout(graph, frame, given);
  applyLayoutResults(graph, box, (id, size) => layOut(graph, id, size));
}

/** A frame that no longer is as in its file can make one in it larger. */
const mostLevels = 8;

function childrenFirst(graph: SceneGraph, rootId: string): DesignNode[] {
  const nodes = new Set<DesignNode>();
  const visit = (node: DesignNode) => {
    for (const child of graph.getChildren(node.id)) visit(child);
    nodes.add(node);
  };
  const root = graph.getNode(rootId);
  if (root) visit(root);
  return [...nodes];
}

/** A row or column is worked out together with all that flows in it. */
function isLaidOutWithParent(graph: SceneGraph, node: DesignNode): boolean {
  const parent = graph.parentOf(node);
  if (!parent || !isRowOrColumn(parent) || isLaidOutByFile(graph, parent)) return false;
  return node.visible && node.layoutPositioning !== 'ABSOLUTE';
}
