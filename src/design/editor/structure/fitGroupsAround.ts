import { computeGroupFit } from '#design/formats';
import { booleanBounds } from '#design/render';
import type { EditorContext } from '../core/EditorContext';

/** Gives the groups around the nodes the size of what they hold. */
export function fitGroupsAround({ graph, renderer }: EditorContext, nodeIds: Iterable<string>): void {
  computeGroupFit(graph, nodeIds, renderer && { booleanBounds: (node) => booleanBounds(renderer, node, graph) });
}
