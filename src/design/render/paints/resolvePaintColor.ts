import {
  type Color,
  type DesignNode,
  fillColorForNode,
  type Paint,
  resolveDocumentColor,
  type SceneGraph,
  strokeColorForNode,
} from '#design/scene';

/** The node whose paint it is. Paints of text runs and vector regions stand in no list of their node, so no variable colours them. */
export interface PaintOwner {
  readonly node: DesignNode;
  readonly list: 'fills' | 'strokes' | null;
  /** Its place there. */
  readonly index: number;
}

/**
 * The colour of a paint as the drawing library takes it: sRGB, with what only wider spaces show below 0 or above 1. So one recorded picture
 * looks right on every surface. A variable also says how opaque the paint is.
 */
export function resolvePaintColor(graph: SceneGraph, paint: Paint, { node, list, index }: PaintOwner): Color {
  const variableId = list && node.boundVariables[`${list}/${index}/color`];
  const bound = variableId && graph.resolveColorVariableForNode(node.id, variableId);
  if (bound) return toDrawingColor(graph, bound);
  const a = paint.opacity;
  if (!list || !node.pluginData.length) return { ...toDrawingColor(graph, paint.color), a };
  const colorForNode = list === 'fills' ? fillColorForNode : strokeColorForNode;
  const { documentColorSpace } = graph;
  return { ...toDrawingColor(graph, colorForNode(paint, index, node, { documentColorSpace }).color), a };
}

export function toDrawingColor({ documentColorSpace }: SceneGraph, color: Color): Color {
  return documentColorSpace === 'srgb'
    ? color
    : resolveDocumentColor(color, { documentColorSpace, colorSpace: 'srgb' }).color;
}
