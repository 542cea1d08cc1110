import type { DesignNode, NodeChanges } from '#design/scene';
import { relayoutTextOnPath } from '../path/relayoutTextOnPath';
import { recomputeTextAutoSize } from './measuring/recomputeTextAutoSize';

/** Changes of a layer with what follows from them when it is a text: its size, and its letters along a path. */
export function withTextLayout(node: DesignNode, changes: NodeChanges): NodeChanges {
  return { ...recomputeTextAutoSize(node, changes), ...changes, ...relayoutTextOnPath(node, changes) };
}
