import { isDeepEqual } from '#basics';
import { boundPaintColors, type DesignNode, type Paint, type SceneGraph, type Stroke } from '#design/scene';

/** Fills with the variables that they follow. */
export type FollowedFills = Pick<DesignNode, 'fills' | 'boundVariables'>;

/** What a shape made of the node is painted with in `place`, so that it can be seen: where nothing is filled, with the paints of a line. */
export function paintsOfShape(graph: SceneGraph, node: DesignNode, place: DesignNode): FollowedFills {
  return shownPaints(graph, node, 'fills', place) ?? paintsOfLines(graph, node, place);
}

/** The same for a shape made of its lines. */
export function paintsOfLines(graph: SceneGraph, node: DesignNode, place: DesignNode): FollowedFills {
  return shownPaints(graph, node, 'strokes', place) ?? asFills(graph, node, 'fills', place);
}

/** The node's own, or those of the first layer in it that has some. */
function shownPaints(
  graph: SceneGraph,
  node: DesignNode,
  list: 'fills' | 'strokes',
  place: DesignNode,
): FollowedFills | undefined {
  if (node[list].some(({ visible }) => visible)) return asFills(graph, node, list, place);
  for (const child of graph.getChildren(node.id)) {
    const paints = child.visible ? shownPaints(graph, child, list, place) : undefined;
    if (paints) return paints;
  }
  return undefined;
}

/** In the colours that show. A variable that says something else in the new place is left behind. */
function asFills(graph: SceneGraph, node: DesignNode, list: 'fills' | 'strokes', place: DesignNode): FollowedFills {
  const colorOf = ({ id }: DesignNode, variableId: string) => graph.resolveColorVariableForNode(id, variableId);
  const paints = boundPaintColors(graph, node)[list] ?? node[list];
  const bindings = paints.flatMap((_, k) => {
    const variableId = node.boundVariables[`${list}/${k}/color`];
    const isSame = variableId && isDeepEqual(colorOf(node, variableId), colorOf(place, variableId));
    return isSame ? [[`fills/${k}/color`, variableId]] : [];
  });
  return { fills: paints.map(withoutLine), boundVariables: Object.fromEntries(bindings) };
}

function withoutLine(stroke: Paint & Partial<Stroke>): Paint {
  const { weight: _weight, align: _align, cap: _cap, join: _join, dashPattern: _dashes, ...paint } = stroke;
  return paint;
}
