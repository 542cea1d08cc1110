import type { DesignNode, Paint, SceneGraph, Stroke } from '#design/scene';

/** What a shape made of the node is painted with, so that it can be seen: where nothing is filled, with the paints of a line. */
export function paintsOfShape(graph: SceneGraph, node: DesignNode): readonly Paint[] {
  return shownPaints(graph, node, 'fills') ?? paintsOfLines(graph, node);
}

/** The same for a shape made of its lines. */
export function paintsOfLines(graph: SceneGraph, node: DesignNode): readonly Paint[] {
  return shownPaints(graph, node, 'strokes')?.map(withoutLine) ?? node.fills;
}

/** The node's own, or those of the first layer in it that has some. */
function shownPaints<List extends 'fills' | 'strokes'>(
  graph: SceneGraph,
  node: DesignNode,
  list: List,
): DesignNode[List] | undefined {
  if (node[list].some(({ visible }) => visible)) return node[list];
  for (const child of graph.getChildren(node.id)) {
    const paints = child.visible ? shownPaints(graph, child, list) : undefined;
    if (paints) return paints;
  }
  return undefined;
}

function withoutLine(stroke: Paint & Partial<Stroke>): Paint {
  const { weight: _weight, align: _align, cap: _cap, join: _join, dashPattern: _dashes, ...paint } = stroke;
  return paint;
}
