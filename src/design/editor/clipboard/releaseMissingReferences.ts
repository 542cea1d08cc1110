import {
  type CharacterStyle,
  type DesignNode,
  type FieldWith,
  findMainComponent,
  type InstanceOverrides,
  isAlias,
  overrideReference,
  propertyTypesOf,
  type SceneGraph,
  type VariableValue,
} from '#design/scene';

/** Lets copied layers go of styles, variables and components that weren't copied, such as those of libraries. They keep their looks. */
export function releaseMissingReferences(graph: SceneGraph): void {
  const nodes = [...graph.getAllNodes()];
  const styles = new Set(nodes.flatMap(({ sharedStyleType, source }) => (sharedStyleType && source.id) || []));
  const keptStyle = (id: string | null | undefined) => (id && styles.has(id) ? id : null);
  const isPart = ({ id }: DesignNode) =>
    graph.closest(id, ({ type }) => type === 'COMPONENT' || type === 'COMPONENT_SET');
  const properties = propertyTypesOf(nodes.filter(isPart).map((props) => ({ props })));
  const keptVariables = (bindings: Readonly<Record<string, string>>) =>
    Object.fromEntries(Object.entries(bindings).filter(([, id]) => graph.variables.has(id)));

  const released = (node: DesignNode): Pick<DesignNode, ReferringField> => ({
    componentId: graph.getNode(node.componentId ?? '') ? node.componentId : null,
    instanceOverrides: keptOverrides(graph, node.instanceOverrides),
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
    componentPropertyDefinitions: node.componentPropertyDefinitions.map((definition) => ({
      ...definition,
      defaultValue: keptValue(node, definition.id, definition.defaultValue),
    })),
    componentPropertyAssignments: Object.fromEntries(
      Object.entries(node.componentPropertyAssignments)
        .filter(([id]) => properties.has(id))
        .map(([id, value]) => [id, keptValue(node, id, value)]),
    ),
    styleRuns: node.styleRuns.map((run) => ({ ...run, style: releasedStyle(run.style) })),
  });

  /** Where a component was chosen that isn't there, the one that is shown in its place. */
  function keptValue(node: DesignNode, propertyId: string, value: string): string {
    if (properties.get(propertyId) !== 'INSTANCE_SWAP' || graph.getNode(value)) return value;
    const isShown = (each: DesignNode) =>
      each.componentPropertyReferences.some((link) => link.propertyId === propertyId && link.field === 'INSTANCE_SWAP');
    const shown = graph.flattenTree(node.id).find((each) => isShown(each.node))?.node;
    return (shown && findMainComponent(graph, shown)?.id) ?? '';
  }

  function releasedStyle({ fillStyleId, textStyleId, boundVariables, ...style }: CharacterStyle): CharacterStyle {
    return {
      ...style,
      ...(keptStyle(fillStyleId) && { fillStyleId }),
      ...(keptStyle(textStyleId) && { textStyleId }),
      ...(boundVariables && { boundVariables: keptVariables(boundVariables) }),
    };
  }

  // What takes its value from a missing variable has none, and layers keep theirs. Without a value of its own a mode would have another one's.
  for (const [id, variable] of graph.variables) {
    const kept = (value: VariableValue) =>
      isAlias(value) && !graph.variables.has(value.aliasId) ? { aliasId: id } : value;
    const values = Object.entries(variable.valuesByMode).map(([modeId, value]) => [modeId, kept(value)]);
    graph.variables.set(id, { ...variable, valuesByMode: Object.fromEntries(values) });
  }
  graph.preserveSourceMetadataDuring(() => {
    for (const node of nodes) {
      // A text says the same as before, and where its font is missing it can't be set again.
      const { derivedTextGlyphs, textPathData, textPicture, derivedLayout } = node;
      const letters = { derivedTextGlyphs, textPathData, textPicture, derivedLayout };
      graph.restoreNodeProperties(node.id, { ...released(node), ...letters }, []);
    }
  });
}

/** A pattern without its source shows nothing anyway, and what else these say is looked up among the definitions. */
type ReferringField = Exclude<FieldWith<'refers', true>, 'fills' | 'strokes' | 'variantPropSpecs' | 'pluginData'>;

/** What is still there stays changed, but no longer leads to what isn't. */
function keptOverrides(graph: SceneGraph, { self, descendants }: InstanceOverrides): InstanceOverrides {
  const isThere = (field: string, value: unknown) => {
    const { kind, id = '' } = overrideReference(field, value) ?? {};
    return !kind || (kind === 'node' ? graph.nodes : graph.variables).has(id);
  };
  const kept = (fields: ReadonlyMap<string, unknown>) =>
    new Map(
      [...fields].flatMap(([field, value]): [string, unknown][] => {
        if (isThere(field, value)) return [[field, value]];
        return field === 'sourceComponentId' ? [] : [[field, null]];
      }),
    );
  const layers = [...descendants].filter(([id]) => graph.getNode(id));
  return { self: kept(self), descendants: new Map(layers.map(([id, fields]) => [id, kept(fields)])) };
}
