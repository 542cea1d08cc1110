import {
  cloneSceneGraph,
  libraryKey,
  type SceneGraph,
  textVersion,
  type Variable,
  type VariableCollection,
} from '#design/scene';

/** The same design with a key for each variable and collection, by which other programs know them again. The given one stays as it is. */
export function withVariableKeys(graph: SceneGraph): SceneGraph {
  const isKeyed = ({ key }: Variable | VariableCollection) => Boolean(key);
  if ([...graph.variables.values(), ...graph.variableCollections.values()].every(isKeyed)) return graph;
  const keyed = cloneSceneGraph(graph);
  for (const each of keyed.variableCollections.values())
    if (!isKeyed(each)) Object.assign(each, identity('collection', each));
  for (const each of keyed.variables.values()) if (!isKeyed(each)) Object.assign(each, identity('variable', each));
  return keyed;
}

function identity(
  kind: 'variable' | 'collection',
  record: Variable | VariableCollection,
): { key: string; version: string } {
  return { key: libraryKey(kind, record), version: textVersion(JSON.stringify(record)) };
}
