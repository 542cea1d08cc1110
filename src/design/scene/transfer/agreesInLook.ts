import type { NodeGraph } from '../document/NodeGraph';
import type { Rect } from '../geometry/Rect';
import { roundTo } from '../geometry/roundTo';
import type { VectorNetwork } from '../geometry/VectorNetwork';
import { agreesOn } from '../nodes/agreesOn';
import type { DesignNode } from '../nodes/DesignNode';
import { strokeShapeFields } from '../paints/strokeShapeFields';
import { getSizingMode, isPlacedByLayout } from '../resizing/sizingModes';
import { boundPaintColors } from '../variables/boundValues';

/** Whether two layers show the same in these fields, though only one of them may have been in a file meanwhile. */
export function agreesInLook(
  graph: NodeGraph,
  fields: Iterable<string>,
  ...both: readonly [DesignNode, DesignNode]
): boolean {
  const [a, b] = both.map((node) => inFile({ ...node, ...boundPaintColors(graph, node), ...givenBox(graph, node) }));
  return agreesOn(fields, a, b, fileTolerance);
}

/** By what part numbers differ at most once a file has kept one of them. */
export const fileTolerance = 1e-6;

/** What layout gives follows from the rest, and is given only at the end of a step. Places of turned layers are worked out anew. */
function givenBox(graph: NodeGraph, node: DesignNode): Rect {
  const isPlaced = isPlacedByLayout(graph, node);
  return {
    x: isPlaced ? 0 : roundTo(node.x, 3),
    y: isPlaced ? 0 : roundTo(node.y, 3),
    width: getSizingMode(graph, node, 'HORIZONTAL') === 'FIXED' ? node.width : 0,
    height: getSizingMode(graph, node, 'VERTICAL') === 'FIXED' ? node.height : 0,
  };
}

/** Files also say what new layers leave out. */
function inFile(node: DesignNode): DesignNode {
  const { cornerRadius, independentCorners, vectorNetwork } = node;
  const strokes = node.strokes.map((stroke) => ({ ...usualStroke, ...stroke }));
  const [first] = strokes;
  return {
    ...node,
    ...(!independentCorners && cornersOf(cornerRadius)),
    fills: node.fills.map((fill) => ({ ...usualPaint, ...fill })),
    strokes,
    ...(first && Object.fromEntries(strokeShapeFields.map(([part, field]) => [field, first[part]]))),
    effects: node.effects.map((effect) => ({ ...usualEffect, ...effect })),
    // The outlines of a vector follow from its network.
    ...(vectorNetwork && { vectorNetwork: withMirroring(vectorNetwork), fillGeometry: [], strokeGeometry: [] }),
    componentPropertyDefinitions: node.componentPropertyDefinitions.map((each) => ({ preferredValues: [], ...each })),
    fontFeatures: node.fontFeatures.filter(({ tag, enabled }) => !enabled || !usualFeatures.has(tag)),
  };
}

function cornersOf(radius: number): Partial<DesignNode> {
  return { topLeftRadius: radius, topRightRadius: radius, bottomRightRadius: radius, bottomLeftRadius: radius };
}

function withMirroring({ vertices, ...network }: VectorNetwork): VectorNetwork {
  return { ...network, vertices: vertices.map((vertex) => ({ handleMirroring: 'NONE', ...vertex })) };
}

const usualPaint = { blendMode: 'NORMAL' } as const;
const usualStroke = { ...usualPaint, cap: 'NONE', join: 'MITER', dashPattern: [] } as const;
const usualEffect = { ...usualPaint, showShadowBehindNode: true } as const;
const usualFeatures: ReadonlySet<string> = new Set(['LIGA', 'CALT']);
