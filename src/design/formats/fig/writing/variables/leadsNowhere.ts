import type { DesignNode, SceneGraph } from '#design/scene';

/** Whether a field keeps the last value of a variable that has none any more, as when the one is removed from which it took that. */
export function leadsNowhere(graph: SceneGraph, { id, boundVariables }: DesignNode, field: string): boolean {
  const variableId = boundVariables[field];
  return (
    variableId !== undefined &&
    graph.variables.has(variableId) &&
    graph.resolveVariableForNode(id, variableId) === undefined
  );
}
