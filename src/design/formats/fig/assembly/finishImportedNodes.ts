import {
  boundNumberValues,
  boundPaintColors,
  boundScalarValues,
  boundStrokeWeights,
  boundTextRunValues,
  type ComponentPropertyDefinition,
  type DesignNode,
  forEachOverride,
  type NodeChanges,
  remapTextRunReferences,
  type SceneGraph,
  withStyleIds,
} from '#design/scene';
import { bindingScalesFor } from '../reading/variableBindings';
import { stretchesInParent } from '../writing/layout/stretchesInParent';
import { absentSourceId, type ReaderState } from './ReaderState';

/** What one pass has made, and by how much the file shows it larger. */
export interface NewLayers {
  readonly nodes: readonly DesignNode[];
  readonly layoutScales: ReadonlyMap<DesignNode, number>;
}

/** What can only be said once all layers are there: references to them, names of properties, and the values of variables. */
export function finishImportedNodes(
  { graph, sources, savedSizeNodes }: ReaderState,
  { nodes, layoutScales }: NewLayers,
): void {
  const update = (node: DesignNode, changes: NodeChanges) => {
    // A variable says a shared style's values as well.
    if (Object.keys(changes).length) graph.updateNode(node.id, withStyleIds(node, changes));
  };
  const swaps = swapPropertyIds(graph);
  const resizedIds = resizedInInstances(nodes);
  for (const node of nodes) {
    update(node, remappedReferences(node, sources, swaps));
    update(node, alignmentWithParent(graph, node));
    update(node, variantValues(graph, node));
    update(node, boundTextRunValues(graph, node));
    if (!Object.keys(node.boundVariables).length) continue;
    const scale = layoutScales.get(node) ?? 1;
    update(node, {
      variableBindingScales: bindingScalesFor(node.boundVariables, scale, node.variableBindingScales),
    });
    const keepsSize = savedSizeNodes.has(node.id) || resizedIds.has(node.id);
    update(node, boundNumbers(graph, node, keepsSize));
    update(node, boundStrokeWeights(node));
    update(node, boundPaintColors(graph, node));
    update(node, boundScalarValues(graph, node));
  }
}

function resizedInInstances(nodes: readonly DesignNode[]): ReadonlySet<string> {
  const resized = new Set<string>();
  for (const { id, type, instanceOverrides } of nodes) {
    if (type !== 'INSTANCE') continue;
    forEachOverride(instanceOverrides, (nodeId, field) => {
      if (field === 'width' || field === 'height') resized.add(nodeId || id);
    });
  }
  return resized;
}

/** Files keep numbers in 32 bits: a difference below that is none. */
function boundNumbers(graph: SceneGraph, node: DesignNode, keepsSize: boolean): NodeChanges {
  const values = Object.entries(boundNumberValues(graph, node)).filter(([field, value]) => {
    if (keepsSize && boxFields.has(field)) return false;
    return Math.fround(value) !== Math.fround(Number(Reflect.get(node, field)));
  });
  return Object.fromEntries(values);
}

const boxFields: ReadonlySet<string> = new Set(['x', 'y', 'width', 'height']);

/** The properties that choose a component. */
function swapPropertyIds(graph: SceneGraph): ReadonlySet<string> {
  const definitions = [...graph.getAllNodes()].flatMap((node) => node.componentPropertyDefinitions);
  return new Set(definitions.filter(isSwap).map(({ id }) => id));
}

function isSwap({ type }: ComponentPropertyDefinition): boolean {
  return type === 'INSTANCE_SWAP';
}

/** Links and properties name records of the file, and then the layers that these became. */
function remappedReferences(
  { styleRuns, componentPropertyDefinitions, componentPropertyAssignments }: DesignNode,
  sources: ReadonlyMap<string, string>,
  swaps: ReadonlySet<string>,
): NodeChanges {
  const assignments = Object.entries(componentPropertyAssignments);
  if (!styleRuns.length && !componentPropertyDefinitions.length && !assignments.length) return {};
  const layerOf = (id: string) => sources.get(id) ?? absentSourceId(id);
  const isSame = (id: string) => id;
  return {
    ...(styleRuns.some(({ style }) => style.hyperlink?.type === 'NODE') && {
      styleRuns: remapTextRunReferences(styleRuns, { variable: isSame, style: isSame, node: layerOf }),
    }),
    ...(componentPropertyDefinitions.some(isSwap) && {
      componentPropertyDefinitions: componentPropertyDefinitions.map((definition) =>
        isSwap(definition) ? { ...definition, defaultValue: layerOf(definition.defaultValue) } : definition,
      ),
    }),
    ...(assignments.some(([id]) => swaps.has(id)) && {
      componentPropertyAssignments: Object.fromEntries(
        assignments.map(([id, value]) => [id, swaps.has(id) ? layerOf(value) : value]),
      ),
    }),
  };
}

/** Files say of each layer that it is stretched, also where the frame around it stretches all that it holds. */
function alignmentWithParent(graph: SceneGraph, node: DesignNode): NodeChanges {
  if (node.layoutAlignSelf !== 'STRETCH') return {};
  const isAuto = stretchesInParent(graph, { ...node, layoutAlignSelf: 'AUTO' });
  return isAuto ? { layoutAlignSelf: 'AUTO' } : {};
}

/** Variants name their properties by id, where their set has the names. */
function variantValues(graph: SceneGraph, node: DesignNode): NodeChanges {
  const set = node.type === 'COMPONENT' && node.variantPropSpecs.length ? graph.parentOf(node) : undefined;
  if (set?.type !== 'COMPONENT_SET') return {};
  const names = new Map(set.componentPropertyDefinitions.map(({ id, name }) => [id, name]));
  const values = node.variantPropSpecs.map(({ propDefId, value }) => [names.get(propDefId) ?? propDefId, value]);
  return { componentPropertyValues: Object.fromEntries(values) };
}
