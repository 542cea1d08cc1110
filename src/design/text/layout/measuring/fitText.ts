import { boundTextWidth, type DesignNode, isPlacedByLayout, type NodeChanges, type SceneGraph } from '#design/scene';
import { recomputeTextAutoSize } from './recomputeTextAutoSize';

/** What else changes on a text of the design that follows its letters. A variable for its width counts more than these. */
export function fitText(graph: SceneGraph, text: DesignNode, changes: NodeChanges): NodeChanges {
  const { x, y, width, ...others } = recomputeTextAutoSize(text, changes, isPlacedByLayout(graph, text));
  if (width === undefined) return others;
  const given = boundTextWidth(graph, Object.assign({ ...text }, changes));
  return { ...others, ...(given ?? { ...(x !== undefined && { x }), ...(y !== undefined && { y }), width }) };
}
