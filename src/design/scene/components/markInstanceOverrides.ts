import type { NodeGraph } from '../document/NodeGraph';
import { isOwnSlotContent } from '../slots/slotFrames';
import { cloneInstanceOverrides } from './InstanceOverrides';
import { findEnclosingInstance, setOverrideFlag } from './overrides';
import { OVERRIDABLE_FIELDS } from './syncFields';

/**
 * Lets these fields of a node keep its own values when its component changes; places always follow the component. What lies in a slot as the
 * instance's own content follows none.
 */
export function markInstanceOverrides(graph: NodeGraph, nodeId: string, fields: Iterable<string>): void {
  const named = [...fields].filter((field) => overridable.has(field));
  // How letters look is said of each by its place among the words.
  const kept = named.some((field) => ofLetters.has(field)) ? [...named, 'text'] : named;
  const instance = findEnclosingInstance(graph, nodeId);
  if (!instance || !kept.length) return;
  if (instance.id !== nodeId && isOwnSlotContent(graph, nodeId)) return;
  const instanceOverrides = cloneInstanceOverrides(instance.instanceOverrides);
  for (const field of kept) setOverrideFlag(instanceOverrides, instance.id, nodeId, field);
  graph.updateNode(instance.id, { instanceOverrides });
}

const overridable: ReadonlySet<string> = new Set(OVERRIDABLE_FIELDS);
const ofLetters: ReadonlySet<string> = new Set(['styleRuns', 'textParagraphs']);
