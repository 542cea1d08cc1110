import { boundsInNodeSpace, type DesignNode, type Point, rectsOverlap, type SceneGraph } from '#design/scene';

/** Where a copy goes: a frame or section of a page beside it, clear of everything there, and all else right on top. */
export function duplicatePosition(graph: SceneGraph, node: DesignNode): Point {
  const parent = graph.parentOf(node);
  const isOnPage = !parent || parent.type === 'CANVAS' || parent.type === 'SECTION';
  const isBeside = isOnPage && (node.type === 'FRAME' || node.type === 'SECTION');
  if (!parent || !isBeside) return { x: node.x, y: node.y };
  const boundsOf = (each: DesignNode) => boundsInNodeSpace([each], parent.id, graph);
  const others = graph.getChildren(parent.id).map(boundsOf);
  const bounds = boundsOf(node);
  let x = bounds.x + bounds.width + gap;
  for (;;) {
    const place = { ...bounds, x };
    const obstacle = others.find((other) => rectsOverlap(other, place));
    if (!obstacle) return { x: node.x + x - bounds.x, y: node.y };
    x = obstacle.x + obstacle.width + gap;
  }
}

const gap = 40;
