import { boundsInNodeSpace, type DesignNode, type SceneGraph } from '#design/scene';

/** Layers of a frame as they follow each other down or across, and how far they lie apart on average. */
export function inLine(
  graph: SceneGraph,
  nodes: readonly DesignNode[],
  frameId: string,
  layoutMode: 'VERTICAL' | 'HORIZONTAL',
): { ordered: DesignNode[]; gap: number } {
  const spans = nodes.map((node) => {
    const { x, y, width, height } = boundsInNodeSpace([node], frameId, graph);
    return layoutMode === 'VERTICAL'
      ? { node, start: y, end: y + height, across: x }
      : { node, start: x, end: x + width, across: y };
  });
  spans.sort((a, b) => a.start - b.start || a.across - b.across);
  // Layers beside each other have no gap.
  const gaps = spans.flatMap(({ start }, k) => (k && start >= spans[k - 1].end ? start - spans[k - 1].end : []));
  const sum = gaps.reduce((all, gap) => all + gap, 0);
  return { ordered: spans.map(({ node }) => node), gap: Math.round(sum / (gaps.length || 1)) };
}

/** Whether layers of a frame rather lie under than beside each other, however wide they are. */
export function isColumn(graph: SceneGraph, nodes: readonly DesignNode[], frameId: string): boolean {
  const whole = boundsInNodeSpace(nodes, frameId, graph);
  let [widths, heights] = [0, 0];
  for (const node of nodes) {
    const { width, height } = boundsInNodeSpace([node], frameId, graph);
    widths += width;
    heights += height;
  }
  // Layers below each other take up no more than the whole in height, and layers beside each other several times as much.
  return nodes.length < 2 || heights * whole.width < widths * whole.height;
}
