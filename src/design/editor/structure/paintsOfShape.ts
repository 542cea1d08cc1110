import { isDeepEqual, Matrix2D } from '#basics';
import {
  affineToMatrix,
  boundPaintColors,
  type DesignNode,
  getWorldMatrix,
  type Paint,
  type Rect,
  type SceneGraph,
  type Stroke,
} from '#design/scene';

/** Fills with the variables that they follow. */
export type FollowedFills = Pick<DesignNode, 'fills' | 'boundVariables'>;

type PaintList = 'fills' | 'strokes';

/** Where the new shape lies. */
export interface ShapePlace {
  readonly parent: DesignNode;
  readonly box: Rect;
}

/** What a shape made of the node is painted with, so that it can be seen: where nothing is filled, with the paints of a line. */
export function paintsOfShape(graph: SceneGraph, node: DesignNode, place: ShapePlace): FollowedFills {
  return shownPaints(graph, node, 'fills', place) ?? paintsOfLines(graph, node, place);
}

/** The same for a shape made of its lines. */
export function paintsOfLines(graph: SceneGraph, node: DesignNode, place: ShapePlace): FollowedFills {
  return shownPaints(graph, node, 'strokes', place) ?? asFills(graph, node, 'fills', place);
}

/** The strokes that a shape made of the node's area goes on having. */
export function strokesOfArea(graph: SceneGraph, node: DesignNode, place: ShapePlace): Partial<DesignNode> {
  const { strokeWeight, strokeAlign, strokeCap, strokeJoin, strokeMiterLimit, dashPattern } = node;
  const strokes = boundPaintColors(graph, node).strokes ?? node.strokes;
  return {
    strokes: strokes.map((stroke) => keepGradient(graph, node, stroke, place)),
    strokeWeight,
    strokeAlign,
    strokeCap,
    strokeJoin,
    strokeMiterLimit,
    dashPattern,
    boundVariables: followedColors(graph, node, ['strokes', 'strokes'], place),
  };
}

/** The node's own, or those of the first layer in it that has some. */
function shownPaints(
  graph: SceneGraph,
  node: DesignNode,
  list: PaintList,
  place: ShapePlace,
): FollowedFills | undefined {
  if (node[list].some(({ visible }) => visible)) return asFills(graph, node, list, place);
  for (const child of graph.getChildren(node.id)) {
    const paints = child.visible && !child.isMask ? shownPaints(graph, child, list, place) : undefined;
    if (paints) return paints;
  }
  return undefined;
}

function asFills(graph: SceneGraph, node: DesignNode, list: PaintList, place: ShapePlace): FollowedFills {
  const paints: readonly (Paint & Partial<Stroke>)[] = boundPaintColors(graph, node)[list] ?? node[list];
  return {
    fills: paints.map(withoutLine).map((paint) => keepGradient(graph, node, paint, place)),
    boundVariables: followedColors(graph, node, [list, 'fills'], place),
  };
}

/** The variables of a list's colours, by their names in the new one. One that says something else in the new place is left behind. */
function followedColors(
  graph: SceneGraph,
  node: DesignNode,
  [list, newList]: readonly [PaintList, PaintList],
  { parent }: ShapePlace,
): DesignNode['boundVariables'] {
  const colorOf = ({ id }: DesignNode, variableId: string) => graph.resolveColorVariableForNode(id, variableId);
  const bindings = node[list].flatMap((_, k) => {
    const variableId = node.boundVariables[`${list}/${k}/color`];
    const isSame = variableId && isDeepEqual(colorOf(node, variableId), colorOf(parent, variableId));
    return isSame ? [[`${newList}/${k}/color`, variableId]] : [];
  });
  return Object.fromEntries(bindings);
}

/** The new shape isn't turned, and may have another box. A gradient goes on running as it did. */
function keepGradient<Kind extends Paint>(
  graph: SceneGraph,
  node: DesignNode,
  paint: Kind,
  { parent, box }: ShapePlace,
): Kind {
  const toParent = Matrix2D.invert(getWorldMatrix(parent, graph)) ?? Matrix2D.identity();
  const [a, b, x, c, d, y] = Matrix2D.multiply(toParent, getWorldMatrix(node, graph));
  if (!paint.gradientTransform || !box.width || !box.height) return paint;
  const moved = Matrix2D.multiply(
    Matrix2D.scaled(1 / box.width, 1 / box.height),
    [a, b, x - box.x, c, d, y - box.y, 0, 0, 1],
    Matrix2D.scaled(node.width, node.height),
  );
  const back = Matrix2D.invert(moved);
  if (!back) return paint;
  const [m00, m01, m02, m10, m11, m12] = Matrix2D.multiply(affineToMatrix(paint.gradientTransform), back);
  return { ...paint, gradientTransform: { m00, m01, m02, m10, m11, m12 } };
}

function withoutLine(stroke: Paint & Partial<Stroke>): Paint {
  const { weight: _weight, align: _align, cap: _cap, join: _join, dashPattern: _dashes, ...paint } = stroke;
  return paint;
}
