import { type DesignNode, isRowOrColumn, type SceneGraph } from '#design/scene';
import { buildFlexLayoutNode } from '../boxes/buildFlexLayoutNode';
import { buildGridLayoutNode } from '../boxes/buildGridLayoutNode';
import { resolveLayoutDirection } from '../boxes/resolveLayoutDirection';
import { calculateLayout } from '../engine/calculateLayout';
import { isLaidOutByFile, noteEditsInside } from '../imported/trustsDerivedLayout';
import { applyLayoutResults } from './applyLayoutResults';
import { correctTextWidths } from './correctTextWidths';

/** Lays out one frame with auto layout. */
export function computeLayout(graph: SceneGraph, frameId: string): void {
  graph.withLayoutMutations(() => layOut(graph, frameId));
}

/** Lays out all frames of a part of the document, the inner ones first. */
export function computeAllLayouts(graph: SceneGraph, rootId: string = graph.rootId): void {
  graph.withLayoutMutations(() => {
    const nodes = childrenFirst(graph, rootId);
    noteEditsInside(graph, nodes);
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

function layOut(graph: SceneGraph, frameId: string): void {
  const frame = graph.getNode(frameId);
  if (!frame || frame.layoutMode === 'NONE') return;
  const build = frame.layoutMode === 'GRID' ? buildGridLayoutNode : buildFlexLayoutNode;
  const box = build(graph, frame, resolveLayoutDirection(graph, frame));
  calculateLayout(box);
  applyLayoutResults(graph, box, (id) => layOut(graph, id));
}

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
