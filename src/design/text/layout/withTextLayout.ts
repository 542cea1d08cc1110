import type { DesignNode, NodeChanges, SceneGraph } from '#design/scene';
import { relayoutTextOnPath } from '../path/relayoutTextOnPath';
import { fitText } from './measuring/fitText';

/** Changes of a layer with what follows from them when it is a text: its size, and its letters along a path, unless they bring these. */
export function withTextLayout(graph: SceneGraph, node: DesignNode, changes: NodeChanges): NodeChanges {
  const letters = changes.derivedTextGlyphs ? {} : relayoutTextOnPath(node, changes);
  return { ...fitText(graph, node, changes), ...changes, ...letters };
}
