import { boundsInNodeSpace, type DesignNode, type Point, rectsOverlap, type SceneGraph } from '#design/scene';

/** Where a copy goes: a frame or section of a page beside it, clear of everything there, and all else right on top. */
export function duplicatePosition(graph: SceneGraph, node: DesignNode): Point {
  return { x: node.x + wayBeside(graph, [node]), y: node.y };
}

/** How far to the right the copies of layers in one parent go together: with a frame or section of a page among them, clear of everything there. */
export function wayBeside(graph: SceneGraph, nodes: readonly DesignNode[]): number {
  const parent = graph.parentOf(nodes[0]);
  const isOnPage = parent?.type === 'CANVAS' || parent?.type === 'SECTION';
  if (!isOnPage || !nodes.some(({ type }) => type === 'FRAME' || type === 'SECTION')) return 0;
  const boundsOf = (each: readonly DesignNode[]) => boundsInNodeSpace(each, parent.id, graph);
  const others = graph.getChildren(parent.id).map((other) => boundsOf([other]));
  const bounds = boundsOf(nodes);
  let x = bounds.x + bounds.width + gap;
  for (;;) {
    const place = { ...bounds, x };
    const obstacle = others.find((other) => rectsOverlap(other, place));
    if (!obstacle) return x - bounds.x;
    x = obstacle.x + obstacle.width + gap;
  }
}

const gap = 40;
