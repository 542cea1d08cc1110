/*
 * Swaps freshly transferred copies for equal resources that the document had before, in three
 * rounds: variables, then styles and components, then hidden components that real ones replace.
 * Each round fills its own set of id maps, and `refer` applies these to the nodes that stay.
 * Variables go first because styles are compared by their bound variables too, which must lead to
 * the same ids by then. A later round needs no earlier map, since the nodes have been rewritten
 * already.
 */
import { isDeepEqual } from '#basics';
import { type ComponentPropertyType, typeOfPropertyField } from '../components/ComponentProperty';
import type { NodeGraph } from '../document/NodeGraph';
import { fieldsWith } from '../fields/nodeFields';
import { styleFields } from '../fields/styleFields';
import type { DesignNode } from '../nodes/DesignNode';
import { agreesInLook } from './agreesInLook';
import { joinHiddenComponents, joinKnownComponents } from './joinKnownComponents';
import { joinKnownVariables } from './joinKnownVariables';
import { nodeReferences } from './nodeReferences';
import { remapNodeForTransfer } from './remapNodeForTransfer';
import { removeTransferred } from './revertTransfer';
import { keyOfStyle, setStyleKey } from './styleKeys';
import type { TransferPlan } from './TransferPlan';

/**
 * Has nodes that were just transferred follow the variables, shared styles and components that the document has from the same place, as long as these still
 * say the same. Their own ones go. Those that stay beside others of the same key lose it, since files would take both for one. `showVariables` gives them
 * the values of the modes that show here.
 */
export function joinKnownResources(graph: NodeGraph, plan: TransferPlan, showVariables: () => void): void {
  // Read before any round removes nodes, so that the types of properties stay known to all three.
  const types = typesOfProperties(graph);
  const variables = openMaps(types);
  if (joinKnownVariables(graph, plan, variables)) {
    for (const { id } of plan.nodes) refer(graph, graph.getNode(id), variables);
    showVariables();
  }
  followKnown(graph, plan, openMaps(types));
  replaceHidden(graph, plan, openMaps(types));
}

/** Layers that came before their components follow those that arrive now. The hidden ones that they had brought along go. */
function replaceHidden(graph: NodeGraph, plan: TransferPlan, maps: OpenMaps): void {
  const replaced = joinHiddenComponents(graph, plan, maps);
  if (!replaced.size) return;
  // Asked for while the components are still there; once they are deleted, nothing would tell
  // which pages they leave empty.
  const pages = new Set([...replaced].map((id) => graph.pageOf(id)));
  // `has` sees just the entries that were really added, although `get` answers for every id.
  const isConcerned = (id: string) => replaced.has(id) || maps.property.has(id);
  // The copied list keeps the loop apart from changes to the graph. The check of references spares
  // unconcerned layers the remapping.
  for (const each of [...graph.getAllNodes()])
    if (!replaced.has(each.id) && nodeReferences(each).some(isConcerned)) refer(graph, each, maps);
  for (const id of replaced) graph.deleteNode(id);
  for (const id of pages) if (id && !graph.getNode(id)?.childIds.length) graph.deleteNode(id);
}

type OpenMaps = ReturnType<typeof openMaps>;

/** They leave everything as it is that isn't added to them. */
function openMaps(types: PropertyTypes) {
  // An id without an entry maps to itself: `get('v1')` gives 'v1' until `set('v1', 'v7')` makes it
  // 'v7'. Properties of unknown type count as text, whose values remapping leaves alone.
  const toItself = () => new OpenMap((id) => id);
  return {
    variable: toItself(),
    collection: toItself(),
    mode: toItself(),
    style: toItself(),
    node: toItself(),
    property: toItself(),
    propertyTypes: new OpenMap<ComponentPropertyType>(() => 'TEXT', types),
  };
}

/** Answers for what it doesn't have, too. */
class OpenMap<Value> extends Map<string, Value> {
  readonly #otherwise: (id: string) => Value;

  constructor(otherwise: (id: string) => Value, entries: readonly (readonly [string, Value])[] = []) {
    super(entries);
    this.#otherwise = otherwise;
  }

  override get(id: string): Value {
    return super.get(id) ?? this.#otherwise(id);
  }
}

type PropertyTypes = readonly (readonly [string, ComponentPropertyType])[];

function typesOfProperties(graph: NodeGraph): PropertyTypes {
  return [...graph.getAllNodes()].flatMap((node) => [
    ...node.componentPropertyReferences.map(
      ({ propertyId, field }) => [propertyId, typeOfPropertyField[field]] as const,
    ),
    ...node.componentPropertyDefinitions.map(({ id, type }) => [id, type] as const),
  ]);
}

/**
 * Collects the replacements of styles and components in `maps`, then rewrites the layers that
 * stay. Styles are matched first, so that `joinKnownComponents` gets maps that already have them.
 */
function followKnown(graph: NodeGraph, plan: TransferPlan, maps: OpenMaps): void {
  const own = new Set(plan.nodes.map(({ id }) => id));
  const known = [...graph.getAllNodes()].filter(({ id, sharedStyleType }) => sharedStyleType && !own.has(id));
  const keys = new Set(known.map(keyOfStyle));
  const styles = plan.nodes.filter(({ id }) => {
    const style = graph.getNode(id);
    if (!style?.sharedStyleType || !style.source.id) return false;
    const key = keyOfStyle(style);
    // Name and look must both agree; a shared key alone isn't enough. Among several, the one with
    // the same key wins, else the first.
    const alike = known.filter(
      (each) => each.source.id && each.name === style.name && agreesInLook(graph, lookFields, each, style),
    );
    const same = alike.find((each) => keyOfStyle(each) === key) ?? alike[0];
    // Layers refer to a style by its source id, not by its node id, so the map leads from one
    // source id to the other.
    if (same?.source.id) maps.style.set(style.source.id, same.source.id);
    else if (keys.has(key)) setStyleKey(graph, style, undefined);
    return same !== undefined;
  });
  removeTransferred(graph, { nodes: styles, variables: [], collections: [] });
  const components = joinKnownComponents(graph, plan, maps);
  if (!styles.length && !components.length) return;
  const left = new Set(components);
  // Styles that were just removed are in the plan still; `refer` skips them, as the graph no
  // longer has them.
  for (const node of plan.nodes) if (!left.has(node)) refer(graph, graph.getNode(node.id), maps);
  removeTransferred(graph, { nodes: components, variables: [], collections: [] });
  for (const id of plan.dependencyPageIds) if (!graph.getNode(id)?.childIds.length) graph.deleteNode(id);
}

function refer(graph: NodeGraph, node: DesignNode | undefined, maps: Parameters<typeof remapNodeForTransfer>[1]): void {
  if (!node) return;
  const remapped = remapNodeForTransfer(node, maps);
  // Remapping always builds new objects, so only a deep comparison tells what changed. `source` is
  // written along with the changes, since it lists the edited fields, but is no reason to write by
  // itself.
  const changed = referring.filter((field) => !isDeepEqual(remapped[field], node[field]));
  const changes = Object.fromEntries([...changed, 'source' as const].map((field) => [field, remapped[field]]));
  if (changed.length) graph.restoreNodeProperties(node.id, changes, []);
}

const referring = fieldsWith('refers', true);

const lookFields = ['sharedStyleType', 'boundVariables', ...fieldsWith('style', ...styleFields)];
