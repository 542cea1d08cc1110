import type { ComponentPropertyDefinition, SlotSettings } from '../components/ComponentProperty';
import type { SceneGraph } from '../document/SceneGraph';
import type { DesignNode } from '../nodes/DesignNode';
import { getSlotPropertyId } from './slotFrames';

export const DEFAULT_SLOT_SETTINGS: SlotSettings = {
  allowPreferredValuesOnly: false,
  displayEmptyByDefault: false,
  stretchChildOnInsert: false,
};

/** Whether the frame can become a slot. */
export function isSlotCandidate(graph: SceneGraph, node: DesignNode): boolean {
  return node.type === 'FRAME' && !getSlotPropertyId(node) && findOwningComponent(graph, node) !== undefined;
}

/** The component that the node is a part of; none for a part of an instance. */
export function findOwningComponent(graph: SceneGraph, { parentId }: DesignNode): DesignNode | undefined {
  const holder = parentId === null ? undefined : graph.closest(parentId, ({ type }) => boundaryTypes.has(type));
  return holder?.type === 'COMPONENT' ? holder : undefined;
}

const boundaryTypes: ReadonlySet<string> = new Set(['COMPONENT', 'INSTANCE', 'CANVAS']);

/** Makes a frame of a component a slot; null when it can't be one. */
export function createSlotProperty(
  graph: SceneGraph,
  frameId: string,
  propertyId: string,
): ComponentPropertyDefinition | null {
  const frame = graph.getNode(frameId);
  const component = frame && isSlotCandidate(graph, frame) && findOwningComponent(graph, frame);
  if (!component) return null;
  const { componentPropertyDefinitions: definitions } = component;
  const definition: ComponentPropertyDefinition = {
    id: propertyId,
    name: uniquePropertyName(frame.name.trim() || 'Slot', definitions),
    type: 'SLOT',
    defaultValue: '',
    preferredValues: [],
    slotSettings: { ...DEFAULT_SLOT_SETTINGS },
  };
  graph.updateNode(component.id, { componentPropertyDefinitions: [...definitions, definition] });
  graph.updateNode(frameId, {
    componentPropertyReferences: [...frame.componentPropertyReferences, { propertyId, field: 'SLOT_CONTENT' }],
  });
  return definition;
}

export type SlotPropertyChanges = Partial<Omit<ComponentPropertyDefinition, 'slotSettings'>> & {
  readonly slotSettings?: Partial<SlotSettings>;
};

/** Settings that aren't named stay. False when the component has no such slot. */
export function updateSlotProperty(
  graph: SceneGraph,
  componentId: string,
  propertyId: string,
  changes: SlotPropertyChanges,
): boolean {
  const definitions = graph.getNode(componentId)?.componentPropertyDefinitions ?? [];
  const index = definitions.findIndex(({ id, type }) => id === propertyId && type === 'SLOT');
  if (index < 0) return false;
  const definition = definitions[index];
  const slotSettings = { ...DEFAULT_SLOT_SETTINGS, ...definition.slotSettings, ...changes.slotSettings };
  graph.updateNode(componentId, {
    componentPropertyDefinitions: definitions.with(index, { ...definition, ...changes, slotSettings }),
  });
  return true;
}

/** The name itself, or with the first free number from 2 on. */
export function uniquePropertyName(name: string, definitions: readonly ComponentPropertyDefinition[]): string {
  const taken = new Set(definitions.map((definition) => definition.name));
  let unique = name;
  for (let number = 2; taken.has(unique); number++) unique = `${name} ${number}`;
  return unique;
}
