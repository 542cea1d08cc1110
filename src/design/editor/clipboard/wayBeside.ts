import { boundsInNodeSpace, type DesignNode, rectsOverlap, type SceneGraph } from '#design/scene';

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
