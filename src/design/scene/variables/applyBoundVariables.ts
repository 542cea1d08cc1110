import { isDeepEqual } from '#basics';
import type { NodeGraph } from '../document/NodeGraph';
import { withStyleIds } from '../document/writeNode';
import type { DesignNode, NodeChanges, NodeField } from '../nodes/DesignNode';
import { outlineAtSize } from '../resizing/outlineAtSize';
import { boundValues } from './boundValues';
import { isAlias } from './resolveVariable';
import { lettersOfStyles, linkedTextStyles, stylesOfText, type TextStyles } from './textStyles';

/** All nodes when empty. */
export interface BindingScope {
  readonly subtrees?: Iterable<string>;
  /** Only nodes that follow one of these variables, however many aliases lie between. */
  readonly variables?: Iterable<string>;
}

/** Writes what variables say into the nodes that follow them, and answers with the ids of those that changed. Colours are looked up while drawing. */
export function applyBoundVariables(graph: NodeGraph, scope: BindingScope = {}): string[] {
  const changed = new Set<string>();
  const write = (node: DesignNode, said: NodeChanges) => {
    const isNew = ([field, value]: [string, unknown]) => !isDeepEqual(value, node[field as NodeField]); // only fields have values
    const values: NodeChanges = Object.fromEntries(Object.entries(said).filter(isNew));
    if (!Object.keys(values).length) return;
    // A shared style lasts: nobody replaced it.
    graph.updateNode(node.id, withStyleIds(node, { ...outlineAtSize(node, values), ...values }));
    changed.add(node.id);
  };
  const styles = linkedTextStyles(graph);
  for (const node of bindingTargets(graph, scope, styles)) {
    write(node, boundValues(graph, node));
    write(node, lettersOfStyles(graph, node, styles));
  }
  return [...changed];
}

/** The nodes that follow one of the variables or one that takes its value. */
export function usersOfVariables(graph: NodeGraph, variableIds: Iterable<string>): DesignNode[] {
  const ids = withAliases(graph, variableIds);
  return [...graph.getAllNodes()].filter((node) => variablesOfNode(node).some((id) => ids.has(id)));
}

function bindingTargets(graph: NodeGraph, { subtrees, variables }: BindingScope, styles: TextStyles): DesignNode[] {
  if (variables) {
    const users = new Set<DesignNode | undefined>(usersOfVariables(graph, variables));
    const isInStyle = (node: DesignNode) => stylesOfText(node).some((id) => users.has(styles.get(id)));
    return [...graph.getAllNodes()].filter((node) => users.has(node) || isInStyle(node));
  }
  if (!subtrees) return [...graph.getAllNodes()];
  const targets: DesignNode[] = [];
  const waiting = [...subtrees];
  for (let id = waiting.pop(); id !== undefined; id = waiting.pop()) {
    const node = graph.getNode(id);
    if (!node) continue;
    targets.push(node);
    for (const childId of node.childIds) waiting.push(childId);
  }
  return targets;
}

/** These variables, and all that take their values, also through others. */
export function withAliases(graph: NodeGraph, variableIds: Iterable<string>): Set<string> {
  const ids = new Set(variableIds);
  for (let known = -1; known < ids.size; ) {
    known = ids.size;
    for (const { id, valuesByMode } of graph.variables.values()) {
      if (Object.values(valuesByMode).some((value) => isAlias(value) && ids.has(value.aliasId))) ids.add(id);
    }
  }
  return ids;
}

function variablesOfNode({ boundVariables, styleRuns }: DesignNode): string[] {
  const runBindings = styleRuns.flatMap(({ style }) => Object.values(style.boundVariables ?? {}));
  return [...Object.values(boundVariables), ...runBindings];
}
