/*
 * Keeps what control a component acts as in plugin data and finds it again from an instance. An
 * instance leads to its main component, that to the owner of the behaviour, and the owner's entry
 * is then decoded. Writing only builds a new list of entries, which the caller has to put on the
 * owner through the graph.
 */
import type { ComponentPropertyDefinition } from '../components/ComponentProperty';
import { findMainComponent } from '../components/mainComponent';
import type { NodeGraph } from '../document/NodeGraph';
import type { DesignNode } from '../nodes/DesignNode';
import type { PluginDataEntry } from '../nodes/PluginDataEntry';
import type { ComponentBehaviour } from './ComponentBehaviour';
import { readEngineMetadata, writeEngineMetadata } from './engineMetadata';
import { NodeMetadataKeys } from './nodeMetadataKeys';

/** Where a component's behaviour is kept: at its set, which all variants share, or at itself. */
export function getBehaviourOwner(graph: NodeGraph, node: DesignNode): DesignNode | null {
  if (node.type === 'COMPONENT_SET') return node;
  if (node.type !== 'COMPONENT') return null;
  // A variant answers with its set even when the set has no behaviour, so an entry on the variant
  // itself isn't looked at.
  const parent = graph.parentOf(node);
  return parent?.type === 'COMPONENT_SET' ? parent : node;
}

export function getComponentBehaviour({ pluginData }: Pick<DesignNode, 'pluginData'>): ComponentBehaviour | null {
  return readEngineMetadata(pluginData, NodeMetadataKeys.behaviour);
}

/** The node's plugin data with the behaviour, or without any. */
export function setComponentBehaviour(
  { pluginData }: Pick<DesignNode, 'pluginData'>,
  behaviour: ComponentBehaviour | null,
): PluginDataEntry[] {
  return writeEngineMetadata(pluginData, NodeMetadataKeys.behaviour, behaviour);
}

/** Whether an instance acts as a control. */
export function componentHasBehaviour(graph: NodeGraph, instance: DesignNode): boolean {
  const component = instance.type === 'INSTANCE' ? findMainComponent(graph, instance) : undefined;
  const owner = component && getBehaviourOwner(graph, component);
  return Boolean(owner && getComponentBehaviour(owner));
}

/** The properties of a component, or those of a set followed by its variants' own. */
export function getVariantProperties(graph: NodeGraph, node: DesignNode): ComponentPropertyDefinition[] {
  const variants = node.type === 'COMPONENT_SET' ? graph.getChildren(node.id) : [];
  const definitions = [node, ...variants].flatMap(({ componentPropertyDefinitions }) => componentPropertyDefinitions);
  // The first definition of an id wins, so a set's own comes before the same one on a variant.
  return definitions.filter(({ id }, k) => definitions.findIndex((other) => other.id === id) === k);
}

export function getTextPropertyId({ texts }: ComponentBehaviour, part: string): string | undefined {
  // Without the check for an own key, a part called "toString" would find what every object
  // inherits.
  return Object.hasOwn(texts, part) ? texts[part].propertyId : undefined;
}

/** A copy that refers to other properties. */
export function remapBehaviourIds(behaviour: ComponentBehaviour, map: (id: string) => string): ComponentBehaviour {
  const { booleans, texts, parts, states } = behaviour;
  const withNewId = <Part extends { propertyId: string }>(part: Part) => ({
    ...part,
    propertyId: map(part.propertyId),
  });
  // `numbers` has no property ids and is shared with the original. `states` is left out when
  // absent, so that the copy has no undefined key.
  return {
    ...behaviour,
    booleans: mapValues(booleans, withNewId),
    texts: mapValues(texts, withNewId),
    parts: mapValues(parts, map),
    ...(states && { states: withNewId(states) }),
  };
}

function mapValues<Value, Mapped>(
  record: Record<string, Value>,
  map: (value: Value) => Mapped,
): Record<string, Mapped> {
  return Object.fromEntries(Object.entries(record).map(([key, value]) => [key, map(value)]));
}
