import type { NodeGraph } from '../document/NodeGraph';
import { fieldsWith, nodeFields } from '../fields/nodeFields';
import { textCaches } from '../fields/text';
import type { DesignNode, NodeField } from '../nodes/DesignNode';
import { agreesInLook } from './agreesInLook';
import { nodeReferences } from './nodeReferences';
import { remapNodeForTransfer } from './remapNodeForTransfer';
import type { TransferMaps } from './TransferMaps';
import type { PlannedNode, TransferPlan } from './TransferPlan';

/** Maps to which each component adds its layers and properties once it is joined. */
interface GrowingMaps extends TransferMaps {
  readonly node: Map<string, string>;
  readonly property: Map<string, string>;
}

/**
 * Finds the components that came along with copied layers and that the document has, too: from the same original, and still in the same form. The maps then
 * lead to the document's own. Answers with what came in vain.
 */
export function joinKnownComponents(graph: NodeGraph, plan: TransferPlan, maps: GrowingMaps): PlannedNode[] {
  const own = new Set(plan.nodes.map(({ id }) => id));
  const brought = plan.dependencyPageIds.flatMap((id) => childrenOf(graph, id)).filter(isComponent);
  const known = brought.length ? [...graph.getAllNodes()].filter((node) => isComponent(node) && !own.has(node.id)) : [];
  const joined = joinComponents(graph, brought, known, maps);
  return plan.nodes.filter(({ id }) => joined.has(id));
}

/**
 * The other way round: layers came before their components, which arrive only now, and brought hidden ones along. Answers with the layers of the hidden
 * ones, whose place the new ones take by these maps.
 */
export function joinHiddenComponents(graph: NodeGraph, plan: TransferPlan, maps: GrowingMaps): ReadonlySet<string> {
  const own = new Set(plan.nodes.map(({ id }) => id));
  const arrived = plan.rootIds.flatMap((id) => withInner(graph, graph.getNode(id))).filter(isComponent);
  const pages = arrived.length ? childrenOf(graph, graph.rootId) : [];
  const hidden = pages.filter(({ id, internalOnly }) => internalOnly && !own.has(id));
  const waiting = hidden.flatMap(({ id }) => childrenOf(graph, id)).filter(isComponent);
  return joinComponents(graph, waiting, arrived, maps);
}

/** Leads the maps from each of the first to one of the others that has the same original and form. */
function joinComponents(
  graph: NodeGraph,
  brought: readonly DesignNode[],
  others: readonly DesignNode[],
  maps: GrowingMaps,
): ReadonlySet<string> {
  /** The same original first. What came along earlier may have no number of its original, or another one in its file. */
  const candidatesFor = ({ name, source }: DesignNode) => {
    const isOriginal = (node: DesignNode) => source.id !== null && node.source.id === source.id;
    const cameAlong = (node: DesignNode) =>
      node.name === name && graph.getNode(graph.pageOf(node.id) ?? '')?.internalOnly;
    return [...others.filter(isOriginal), ...others.filter((node) => !isOriginal(node) && cameAlong(node))];
  };
  const holders = new Map(brought.flatMap((root) => withInner(graph, root).map(({ id }) => [id, root] as const)));
  const joined = new Set<string>();
  const seen = new Set<DesignNode>();

  /** After those that it shows itself. */
  const join = (root: DesignNode) => {
    if (seen.has(root)) return;
    seen.add(root);
    const layers = withInner(graph, root);
    for (const id of layers.flatMap(nodeReferences)) {
      const holder = holders.get(id);
      if (holder) join(holder);
    }
    const followed = (layer: DesignNode) => ({ ...layer, ...remapNodeForTransfer(layer, maps) });
    const lead = (targets: readonly DesignNode[]) => {
      for (const [k, layer] of layers.entries()) {
        maps.node.set(layer.id, targets[k].id);
        const properties = propertiesOf(targets[k]);
        for (const [place, id] of propertiesOf(layer).entries()) maps.property.set(id, properties[place] ?? id);
      }
    };
    for (const other of candidatesFor(root)) {
      const inner = withInner(graph, other);
      if (!layers.every(({ childIds }, k) => childIds.length === inner[k]?.childIds.length)) continue;
      lead(inner);
      if (
        layers.every((layer, k) =>
          agreesInLook(graph, layer === root ? formOfComponent : form, inner[k], followed(layer)),
        )
      ) {
        for (const { id } of layers) joined.add(id);
        return;
      }
      lead(layers);
    }
  };
  brought.forEach(join);
  return joined;
}

function isComponent({ type }: DesignNode): boolean {
  return type === 'COMPONENT' || type === 'COMPONENT_SET';
}

function childrenOf(graph: NodeGraph, id: string): DesignNode[] {
  return graph.getNode(id)?.childIds.flatMap((child) => graph.getNode(child) ?? []) ?? [];
}

function withInner(graph: NodeGraph, node: DesignNode | undefined): DesignNode[] {
  if (!node) return [];
  return [node, ...childrenOf(graph, node.id).flatMap((child) => withInner(graph, child))];
}

function propertiesOf({ componentPropertyDefinitions, componentPropertyReferences }: DesignNode): string[] {
  return [
    ...componentPropertyDefinitions.map(({ id }) => id),
    ...componentPropertyReferences.map(({ propertyId }) => propertyId),
  ];
}

/** What each document has for itself, or works out from the rest. */
const apart: ReadonlySet<string> = new Set([
  'id',
  'parentId',
  'childIds',
  'source',
  'expanded',
  'derivedLayout',
  // What instances change shows in their layers. Files leave out what their component says, too.
  'instanceOverrides',
  // Files say with these once more what `componentPropertyValues` does.
  'variantPropSpecs',
  // What the studio notes there for files shows in other fields.
  'pluginData',
  ...Object.keys(textCaches),
]);

const form = (Object.keys(nodeFields) as NodeField[]).filter((field) => !apart.has(field));

/** A component may lie anywhere. */
const formOfComponent = form.filter((field) => !fieldsWith('instances', 'always').some((each) => each === field));
