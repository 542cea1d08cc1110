/*
 * Manages properties as two halves: a definition on a component or set, and references on the
 * layers below that name it by id. Commands look up the owner and definition first, check names,
 * values and editability, and only then record a step, answering null or false when they refuse.
 * Linking a layer or changing a default also writes the default into the layers, so that
 * definition and layers show the same. Exposing a layer's value goes the other way, from the layer
 * into a new definition.
 */
import { isDeepEqual } from '#basics';
import {
  assertEditable,
  type ComponentPropertyDefinition,
  type ComponentPropertyType,
  componentPropertyBlocker,
  type DesignNode,
  findInstancesBelow,
  getEditability,
  layersBelow,
  newPropertyId,
  removeComponentProperty,
  typeOfPropertyField,
} from '#design/scene';
import type { EditorContext } from '../core/EditorContext';
import type { Variants } from './createVariants';
import { definesProperties, replaceDefinition } from './propertyDefinitions';
import {
  acceptsSourceValue,
  applySourceValue,
  isPropertyValue,
  leaveVariable,
  type PropertyField,
} from './propertySources';

/** What a component lets its instances choose. Commands that refuse change nothing. */
export function createComponentProperties(
  context: EditorContext,
  { reorderPropertyDefinitions }: Pick<Variants, 'reorderPropertyDefinitions'>,
) {
  const { recordStep } = context;

  /** Where a layer's properties are defined; null for what lies in no component. */
  function getComponentPropertyAuthoring(id: string) {
    const { graph } = context;
    const node = graph.getNode(id);
    if (!node) return null;
    // The search starts at the parent, so an instance placed in a component can have its own
    // fields linked. A layer inside that instance meets the instance first and gets null.
    const component = definesProperties(node)
      ? node
      : graph.closest(node.parentId ?? '', ({ type }) => type === 'COMPONENT' || type === 'INSTANCE');
    if (!component || component.type === 'INSTANCE') return null;
    const parent = graph.parentOf(component);
    // Variants share the properties of their set, so new ones made from a layer go there.
    const owner = parent?.type === 'COMPONENT_SET' ? parent : component;
    // The set comes first in owners, and its definition is the one found first when a layer is
    // linked. The component itself has no fields to link, only the layers in it.
    return {
      node,
      component,
      owner,
      owners: owner === component ? [owner] : [owner, component],
      fields:
        node === component
          ? []
          : propertyFields.filter((field) => !layerTypes[field] || layerTypes[field] === node.type),
      editable: getEditability(graph, id).editable,
    };
  }

  function ownerOf(id: string): DesignNode | undefined {
    const owner = context.graph.getNode(id);
    if (!owner || !definesProperties(owner)) return undefined;
    // Runs before the callers write anything, so a command on a locked owner doesn't get as far as
    // its step.
    assertEditable(context.graph, id);
    return owner;
  }

  // Types without a layer field, such as VARIANT and SLOT, count as not found. Renaming, deleting
  // and changing the default therefore refuse them.
  const definitionIn = (owner: DesignNode | undefined, propertyId: string) =>
    owner?.componentPropertyDefinitions.find(({ id, type }) => id === propertyId && type in fieldOfType);

  // A set and its variants share one space of names: a variant is compared with its set, a set
  // with its variants. Names must match exactly, so "Size" and "size" can stand side by side. When
  // renaming, exceptId keeps a property from colliding with itself.
  function isNameTaken(owner: DesignNode, name: string, exceptId?: string): boolean {
    const { graph } = context;
    const parent = graph.parentOf(owner);
    const holders = [
      owner,
      ...(parent?.type === 'COMPONENT_SET' ? [parent] : []),
      ...(owner.type === 'COMPONENT_SET' ? graph.getChildren(owner.id) : []),
    ];
    return holders.some((each) =>
      each.componentPropertyDefinitions.some((other) => other.name === name && other.id !== exceptId),
    );
  }

  const writeDefinitions = (owner: DesignNode, componentPropertyDefinitions: ComponentPropertyDefinition[]) =>
    context.graph.updateNode(owner.id, { componentPropertyDefinitions });

  /** The layers of a component that follow the property. Instances in it are looked at from outside. */
  function linkedLayers(ownerId: string, propertyId: string) {
    // Yields one entry per link, so a layer that follows the property in two fields appears twice.
    return layersBelow(context.graph, ownerId).flatMap((node) =>
      node.componentPropertyReferences
        .filter((link) => link.propertyId === propertyId)
        .map(({ field }) => ({ node, field })),
    );
  }

  function createComponentProperty(
    ownerId: string,
    text: string,
    type: ComponentPropertyType,
    defaultValue: string,
  ): string | null {
    const owner = ownerOf(ownerId);
    // Trimmed before the checks, so a name of nothing but spaces is refused and " Size " collides
    // with "Size".
    const name = text.trim();
    if (!owner || !name || isNameTaken(owner, name) || !isPropertyValue(context.graph, type, defaultValue)) return null;
    const id = newPropertyId();
    recordStep('Create component property', () =>
      writeDefinitions(owner, [...owner.componentPropertyDefinitions, { id, name, type, defaultValue }]),
    );
    return id;
  }

  function bindComponentProperty(nodeId: string, field: PropertyField, propertyId: string | null): boolean {
    const authoring = getComponentPropertyAuthoring(nodeId);
    if (!authoring?.fields.includes(field)) return false;
    const { node, owners } = authoring;
    // The layer and its owners are all checked before the first change, so that a link isn't left
    // half made.
    for (const { id } of [node, ...owners]) assertEditable(context.graph, id);
    const definition = owners.map((owner) => definitionIn(owner, propertyId ?? '')).find((each) => each !== undefined);
    // Detaching needs no definition. Linking needs one whose type belongs to this field, as
    // BOOLEAN does to VISIBLE, and whose default this layer can take.
    if (propertyId !== null) {
      const fits = definition && fieldOfType[definition.type] === field;
      if (!fits || !acceptsSourceValue(context.graph, node, field, definition.defaultValue)) return false;
    }
    // A field follows at most one property: a new link replaces the old one, while links of other
    // fields stay.
    const others = node.componentPropertyReferences.filter((link) => link.field !== field);
    const links = propertyId === null ? others : [...others, { propertyId, field }];
    if (isDeepEqual(links, node.componentPropertyReferences)) return true;
    recordStep(definition ? 'Link component property' : 'Detach component property', () => {
      context.graph.updateNode(nodeId, { componentPropertyReferences: links });
      // A detached layer keeps showing what it shows now; only the link goes.
      if (!definition) return;
      leaveVariable(context.graph, node, field);
      // The layer takes the default at once, otherwise it would differ from its property until the
      // default changes.
      applySourceValue(context, node, field, definition.defaultValue);
    });
    return true;
  }

  return {
    getComponentPropertyAuthoring,
    getComponentPropertyBindings: (ownerId: string, propertyId: string) =>
      linkedLayers(ownerId, propertyId).map(({ node, field }) => ({ nodeId: node.id, name: node.name, field })),
    getExposableInstances: (id: string) => findInstancesBelow(context.graph, id),
    createComponentProperty,

    /** Makes a property of what a layer shows now. */
    exposeComponentProperty(nodeId: string, field: PropertyField, name: string): string | null {
      const authoring = getComponentPropertyAuthoring(nodeId);
      if (!authoring?.fields.includes(field)) return null;
      const { node, owner } = authoring;
      // Defaults are strings whatever the type, so a visible layer gives "true".
      const values = { TEXT: node.text, VISIBLE: String(node.visible), INSTANCE_SWAP: node.componentId ?? '' };
      return recordStep('Create component property', () => {
        // Since the default is what the layer shows already, linking it next leaves its look as it
        // is.
        const id = createComponentProperty(owner.id, name, typeOfPropertyField[field], values[field]);
        // A refused name or value gives no id, and the layer then stays unlinked.
        if (id) bindComponentProperty(nodeId, field, id);
        return id;
      });
    },
    bindComponentProperty,

    renameComponentProperty(ownerId: string, propertyId: string, text: string): boolean {
      const owner = ownerOf(ownerId);
      const definition = definitionIn(owner, propertyId);
      const name = text.trim();
      if (!owner || !definition || !name || isNameTaken(owner, name, propertyId)) return false;
      recordStep('Rename component property', () => {
        // Keeping the same name counts as success but writes nothing.
        if (name !== definition.name) replaceDefinition(context.graph, owner, { ...definition, name });
      });
      return true;
    },

    /** All layers that follow the property show it, too. */
    setComponentPropertyDefault(ownerId: string, propertyId: string, defaultValue: string): boolean {
      const owner = ownerOf(ownerId);
      const definition = definitionIn(owner, propertyId);
      if (!owner || !definition || !isPropertyValue(context.graph, definition.type, defaultValue)) return false;
      // Links to slot content are left out of the checks and the writing below.
      const layers = linkedLayers(ownerId, propertyId).flatMap(({ node, field }) =>
        field === 'SLOT_CONTENT' ? [] : [{ node, field }],
      );
      // All or nothing: a single layer that can't take the value stops the change for the whole
      // property.
      if (!layers.every(({ node, field }) => acceptsSourceValue(context.graph, node, field, defaultValue)))
        return false;
      for (const { node } of layers) assertEditable(context.graph, node.id);
      // Comes after the checks, so an unchanged default still has to be acceptable to every linked
      // layer.
      if (definition.defaultValue === defaultValue) return true;
      recordStep('Change component property default', () => {
        replaceDefinition(context.graph, owner, { ...definition, defaultValue });
        for (const { node, field } of layers) applySourceValue(context, node, field, defaultValue);
      });
      return true;
    },

    deleteComponentProperty(ownerId: string, propertyId: string): boolean {
      if (!definitionIn(ownerOf(ownerId), propertyId)) return false;
      return recordStep('Delete component property', () => removeComponentProperty(context.graph, ownerId, propertyId));
    },

    /** Among those that are no slots, which keep their places. */
    moveComponentProperty(ownerId: string, propertyId: string, index: number): boolean {
      const owner = ownerOf(ownerId);
      const definitions = owner?.componentPropertyDefinitions ?? [];
      const movable = definitions.filter(({ type }) => type !== 'SLOT');
      const moved = movable.find(({ id }) => id === propertyId);
      if (!owner || !moved || index < 0 || index >= movable.length) return false;
      // The property is taken out before it is put in, so index is its final place among those
      // that aren't slots.
      const order = movable.filter((each) => each !== moved).toSpliced(index, 0, moved);
      // Slots stay put and the others fill the gaps in their new order. For A, slot, B, C, moving
      // C to 0 gives the order C, A, B and the list C, slot, A, B.
      const all = definitions.map((each) => (each.type === 'SLOT' ? each : (order.shift() ?? each)));
      // A set hands over all ids, slots included, to the command that also knows its variants.
      if (owner.type === 'COMPONENT_SET')
        return reorderPropertyDefinitions(
          ownerId,
          all.map(({ id }) => id),
        );
      recordStep('Reorder component properties', () => {
        if (!isDeepEqual(all, definitions)) writeDefinitions(owner, all);
      });
      return true;
    },

    /** Lets instances of the component around it choose its properties as well. */
    setInstanceExposed(id: string, isExposedInstance: boolean): boolean {
      const { graph } = context;
      const node = graph.getNode(id);
      if (node?.type !== 'INSTANCE') return false;
      assertEditable(graph, id);
      const blocker = componentPropertyBlocker(graph, node);
      // Any blocker prevents exposing. Hiding is still possible when nothing is left to expose, so
      // that an old mark can be removed.
      if (blocker && (isExposedInstance || blocker !== 'nothing-to-expose')) return false;
      if (node.isExposedInstance !== isExposedInstance)
        recordStep(isExposedInstance ? 'Expose nested instance' : 'Hide nested instance', () =>
          graph.updateNode(id, { isExposedInstance }),
        );
      return true;
    },
  };
}

const propertyFields = ['VISIBLE', 'TEXT', 'INSTANCE_SWAP'] as const;
/**
 * VISIBLE has no entry because every kind of layer can be shown or hidden.
 */
const layerTypes: Partial<Record<PropertyField, string>> = { TEXT: 'TEXT', INSTANCE_SWAP: 'INSTANCE' };
/**
 * Also decides which types the commands here handle: definitionIn finds a property only if its
 * type is a key of this table.
 */
const fieldOfType: Partial<Record<ComponentPropertyType, PropertyField>> = {
  BOOLEAN: 'VISIBLE',
  TEXT: 'TEXT',
  INSTANCE_SWAP: 'INSTANCE_SWAP',
};
