import { isDeepEqual } from '#basics';
import { TEXT_STYLE_KEYS } from '../document/fieldSets';
import type { NodeGraph } from '../document/NodeGraph';
import type { DesignNode, NodeChanges, NodeField } from '../nodes/DesignNode';
import { isPlacedByLayout } from '../resizing/sizingModes';
import { boundValues } from '../variables/boundValues';
import { resolveForNode } from '../variables/resolveVariable';
import { lettersOfStyles } from '../variables/textStyles';
import type { PropertyValues } from './propertyValues';
import { keepTextPlace } from './syncedChanges';

/** What a layer takes over from its component, as it is where the layer lies: variables may say something else there. `chosen`: by properties. */
export function inOwnMode(
  graph: NodeGraph,
  node: DesignNode,
  taken: NodeChanges,
  chosen: PropertyValues = {},
): NodeChanges {
  const changes = 'boundVariables' in taken ? taken : withoutLostValues(graph, node, taken);
  const fields = Object.keys(changes) as NodeField[];
  if (!fields.length) return changes;
  const after: DesignNode = Object.assign({ ...node }, changes);
  const isRebound = 'boundVariables' in changes;
  // A text's place comes with its width.
  const isTaken = (field: string) =>
    isRebound || field in changes || ((field === 'x' || field === 'y') && 'width' in changes);
  // The styles are looked up among all of the design.
  const followsStyles = after.type === 'TEXT' && (isRebound || fields.some(isOfStyle));
  const letters = followsStyles ? lettersOfStyles(graph, after) : {};
  const own = Object.entries({ ...letters, ...boundValues(graph, after) }).filter(
    ([field]) => isTaken(field) && !(field in chosen),
  );
  if (!own.length) return changes;
  const merged: NodeChanges = { ...changes, ...Object.fromEntries(own) };
  const isSettled =
    !isRebound && Object.entries(merged).every(([field, value]) => isDeepEqual(value, node[field as NodeField]));
  return isSettled ? {} : merged;
}

/** Whether the styles of a text can have a say in a field. */
const isOfStyle = (field: string) => field === 'styleRuns' || TEXT_STYLE_KEYS.has(field);

/** Where a variable leads nowhere in the layer's mode, the field stays as it is. */
function withoutLostValues(graph: NodeGraph, node: DesignNode, changes: NodeChanges): NodeChanges {
  const isLost = (field: string) => {
    const variableId = node.boundVariables[field];
    return variableId !== undefined && resolveForNode(graph, node.id, variableId) === undefined;
  };
  if (!Object.keys(changes).some(isLost)) return changes;
  const kept = Object.fromEntries(Object.entries(changes).filter(([field]) => !isLost(field)));
  if (!isPlacedByLayout(graph, node)) keepTextPlace(kept, Object.assign({ ...node }, changes), node);
  return kept;
}
