import type { NodeGraph } from '../document/NodeGraph';
import type { Color } from '../paints/Color';
import type { Variable, VariableAlias, VariableValue } from './Variable';

/** Which mode counts where neither a node nor anything around it chooses one: drawing takes the active, design files the default one. */
export type ModeChoice = 'active' | 'default';

export type ResolvedValue = Exclude<VariableValue, VariableAlias>;

/** The variable's value in a mode, through all its aliases; undefined when they lead nowhere or in a circle. */
export function resolveVariable(
  graph: NodeGraph,
  id: string,
  modeId?: string,
  visited: Set<string> = new Set(),
): ResolvedValue | undefined {
  const variable = graph.variables.get(id);
  if (!variable || visited.has(id)) return undefined;
  const mode = modeId ?? getActiveModeId(graph, variable.collectionId);
  const value = valueInMode(graph, variable, mode);
  if (!isAlias(value)) return value;
  // The mode stays that of the first collection; another one has it only as a default.
  return resolveVariable(graph, value.aliasId, mode, visited.add(id));
}

/** What the variable itself says, which may lead to another one. Modes of other collections count as the default one. */
export function valueInMode(
  graph: NodeGraph,
  { valuesByMode, collectionId }: Variable,
  modeId: string,
): VariableValue | undefined {
  return (
    valuesByMode[modeId] ??
    valuesByMode[graph.variableCollections.get(collectionId)?.defaultModeId ?? ''] ??
    Object.values(valuesByMode)[0]
  );
}

export function getActiveModeId(graph: NodeGraph, collectionId: string): string {
  return graph.activeMode.get(collectionId) || (graph.variableCollections.get(collectionId)?.defaultModeId ?? '');
}

/** The mode that the node or the nearest around it chose for the collection. */
export function modeOfNode(
  graph: NodeGraph,
  nodeId: string,
  collectionId: string,
  choice: ModeChoice = 'active',
): string {
  const chosen = graph.closest(nodeId, ({ variableModes }) => Boolean(variableModes[collectionId]));
  if (chosen) return chosen.variableModes[collectionId];
  if (choice === 'active') return getActiveModeId(graph, collectionId);
  return graph.variableCollections.get(collectionId)?.defaultModeId ?? '';
}

export function resolveForNode(
  graph: NodeGraph,
  nodeId: string,
  variableId: string,
  choice: ModeChoice = 'active',
): ResolvedValue | undefined {
  const variable = graph.variables.get(variableId);
  return variable && resolveVariable(graph, variableId, modeOfNode(graph, nodeId, variable.collectionId, choice));
}

export function isAlias(value: VariableValue | undefined): value is VariableAlias {
  return typeof value === 'object' && 'aliasId' in value;
}

export function asColor(value: VariableValue | undefined): Color | undefined {
  return typeof value === 'object' && 'r' in value ? value : undefined;
}

export function asNumber(value: VariableValue | undefined): number | undefined {
  return typeof value === 'number' ? value : undefined;
}

export function asString(value: VariableValue | undefined): string | undefined {
  return typeof value === 'string' ? value : undefined;
}
