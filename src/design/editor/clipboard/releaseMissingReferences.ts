import { type CharacterStyle, type DesignNode, isAlias, type NodeChanges, type SceneGraph } from '#design/scene';

/** Lets copied layers go of styles, variables and components that weren't copied, such as those of libraries. They keep their looks. */
export function releaseMissingReferences(graph: SceneGraph): void {
  const nodes = [...graph.getAllNodes()];
  const styles = new Set(nodes.flatMap(({ sharedStyleType, source }) => (sharedStyleType && source.id) || []));
  const keptStyle = (id: string | null | undefined) => (id && styles.has(id) ? id : null);
  const properties = new Set(nodes.flatMap((node) => node.componentPropertyDefinitions.map(({ id }) => id)));
  const keptVariables = (bindings: Readonly<Record<string, string>>) =>
    Object.fromEntries(Object.entries(bindings).filter(([, id]) => graph.variables.has(id)));

  const released = (node: DesignNode): NodeChanges => ({
    fillStyleId: keptStyle(node.fillStyleId),
    strokeStyleId: keptStyle(node.strokeStyleId),
    textStyleId: keptStyle(node.textStyleId),
    effectStyleId: keptStyle(node.effectStyleId),
    gridStyleId: keptStyle(node.gridStyleId),
    boundVariables: keptVariables(node.boundVariables),
    variableModes: Object.fromEntries(
      Object.entries(node.variableModes).filter(([id, modeId]) =>
        graph.variableCollections.get(id)?.modes.some((mode) => mode.modeId === modeId),
      ),
    ),
    componentPropertyReferences: node.componentPropertyReferences.filter(({ propertyId }) =>
      properties.has(propertyId),
    ),
    componentPropertyAssignments: Object.fromEntries(
      Object.entries(node.componentPropertyAssignments).filter(([id]) => properties.has(id)),
    ),
    styleRuns: node.styleRuns.map((run) => ({ ...run, style: releasedStyle(run.style) })),
  });

  function releasedStyle({ fillStyleId, textStyleId, boundVariables, ...style }: CharacterStyle): CharacterStyle {
    return {
      ...style,
      ...(keptStyle(fillStyleId) && { fillStyleId }),
      ...(keptStyle(textStyleId) && { textStyleId }),
      ...(boundVariables && { boundVariables: keptVariables(boundVariables) }),
    };
  }

  for (const variable of graph.variables.values()) {
    const values = Object.entries(variable.valuesByMode);
    const leading = values.filter(([, value]) => !isAlias(value) || graph.variables.has(value.aliasId));
    if (leading.length < values.length)
      graph.variables.set(variable.id, { ...variable, valuesByMode: Object.fromEntries(leading) });
  }
  graph.preserveSourceMetadataDuring(() => {
    for (const node of nodes) {
      if (node.type === 'INSTANCE' && !graph.getMainComponent(node.id)) graph.detachInstance(node.id);
      graph.restoreNodeProperties(node.id, released(node), []);
    }
  });
}
