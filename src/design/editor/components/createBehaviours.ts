/*
 * Attaches to a component or set a record of the control it stands for, and builds the layers,
 * slots and variants that the record names. The add commands start from a behaviour that is
 * already there and answer null without one. Inside one step they first create the property with
 * what shows it, then write the record again with the property's id under the role. Texts and
 * slots stay on the owner, while boolean variants and states need a set, so a lone component is
 * wrapped and its record moves outward.
 */
import {
  type ComponentBehaviour,
  createSlotProperty,
  type DesignNode,
  getComponentBehaviour,
  layersBelow,
  newPropertyId,
  setComponentBehaviour,
} from '#design/scene';
import { recomputeTextAutoSize } from '#design/text';
import type { EditorContext } from '../core/EditorContext';
import { margin, type Variants } from './createVariants';
import { definesProperties } from './propertyDefinitions';
import { leaveVariable } from './propertySources';
import { resizeSet } from './resizeSet';

/** Which control a component stands for, and the layers, variants and slots that play a part in it. */
export function createBehaviours(context: EditorContext, variants: Variants) {
  const { recordStep, setSelectedIds } = context;
  // A set stands for its variants, so a text or slot lands in every one of them; a lone component
  // stands for itself.
  const componentsOf = (owner: DesignNode) =>
    owner.type === 'COMPONENT_SET'
      ? context.graph.getChildren(owner.id).filter(({ type }) => type === 'COMPONENT')
      : [owner];

  /** Instances out of a file have their component's behaviour with them, but nothing can be added to what they show. */
  function behaviourOf(id: string) {
    const owner = context.graph.getNode(id);
    // A component without a behaviour gives null as well, so setBehaviour has to come before any
    // of the add commands.
    const behaviour = owner && definesProperties(owner) && getComponentBehaviour(owner);
    return behaviour ? { owner, behaviour } : null;
  }

  function setBehaviour(id: string, behaviour: ComponentBehaviour | null): void {
    const owner = context.graph.getNode(id);
    if (!owner || !definesProperties(owner)) return;
    // Read before the update, since afterwards a first behaviour would look like an edited one.
    const change = getComponentBehaviour(owner) ? 'Edit' : 'Add';
    recordStep(`${behaviour ? change : 'Remove'} behaviour`, () =>
      context.graph.updateNode(id, { pluginData: setComponentBehaviour(owner, behaviour) }),
    );
  }

  /** The set of the component, to which its behaviour moves. */
  function setFor(owner: DesignNode, behaviour: ComponentBehaviour): DesignNode | undefined {
    if (owner.type === 'COMPONENT_SET') return owner;
    const setId = variants.wrapInSet([owner]);
    if (!setId) return undefined;
    // The component gives its record up before the set takes it, so the two don't both claim to be
    // the control. The record itself is still at hand in the argument.
    setBehaviour(owner.id, null);
    setBehaviour(setId, behaviour);
    return context.graph.getNode(setId);
  }

  /** Gives each variant copies with the other values of a new property, in one row. */
  function addValues(set: DesignNode, name: string, [first, ...others]: readonly string[]): string | undefined {
    const propertyId = variants.addPropertyDefinition(set.id, name, 'VARIANT', first);
    if (!propertyId) return undefined;
    // The variants are listed once, before copying, so copies aren't copied in turn. Two variants
    // and five state values give two rows of five: the variant itself for the first value, then
    // four copies.
    const rows = componentsOf(set).map((variant) => [
      variant.id,
      ...others.flatMap((value) => {
        const copy = variants.duplicateVariant(variant.id);
        if (copy) variants.setVariantPropertyValue(copy, propertyId, value);
        // A copy that couldn't be made adds nothing, and its row is just shorter.
        return copy ?? [];
      }),
    ]);
    arrangeVariants(set.id, rows);
    return propertyId;
  }

  function arrangeVariants(setId: string, rows: readonly (readonly string[])[]): void {
    const { graph } = context;
    const set = graph.getNode(setId);
    // Without rows, Math.max would run over nothing and give -Infinity as a size.
    if (!set || !rows.length) return;
    const nodes = rows.map((row) => graph.getNodes(row));
    // The widest variant of all rows sets the column width, so columns line up. With widths 80 and
    // 120, the second column starts at 120 plus two margins.
    const width = Math.max(...nodes.flat().map((node) => node.width));
    let y = margin;
    for (const row of nodes) {
      for (const [k, { id }] of row.entries()) graph.updateNode(id, { x: margin + k * (width + margin), y });
      // A row is as high as its highest variant. After the last row y already includes the margin
      // below it, and so serves as the height of the set.
      y += Math.max(...row.map(({ height }) => height)) + margin;
    }
    const columns = Math.max(...nodes.map(({ length }) => length));
    resizeSet(graph, set, { width: margin + columns * (width + margin), height: y });
  }

  return {
    setBehaviour,

    /** A text of the component, or a new one, becomes its label. */
    addBehaviourText(ownerId: string, role: string, name: string): string | null {
      const { graph } = context;
      const found = behaviourOf(ownerId);
      if (!found) return null;
      const { owner, behaviour } = found;
      // One id for all variants: their label layers link to the same property, which is defined
      // once on the owner.
      const propertyId = newPropertyId();
      return recordStep(`Add ${name} text`, () => {
        let defaultValue = name;
        for (const component of componentsOf(owner)) {
          // The first text that no text property drives yet is taken over; a component without one
          // gets a new layer.
          const layer = layersBelow(graph, component.id).find(isUnlinkedText) ?? addText(component, name);
          const componentPropertyReferences = [
            ...layer.componentPropertyReferences,
            { propertyId, field: 'TEXT' } as const,
          ];
          graph.updateNode(layer.id, { componentPropertyReferences });
          leaveVariable(graph, layer, 'TEXT');
          // The last variant with a non-empty text decides. Texts "Buy" and then "" leave "Buy";
          // if all are empty, the name remains.
          defaultValue = layer.text || defaultValue;
        }
        const definition = { id: propertyId, name, type: 'TEXT', defaultValue } as const;
        graph.updateNode(ownerId, {
          componentPropertyDefinitions: [...owner.componentPropertyDefinitions, definition],
        });
        // Other roles are kept, while a text already noted under this role is replaced.
        setBehaviour(ownerId, { ...behaviour, texts: { ...behaviour.texts, [role]: { propertyId } } });
        return propertyId;
      });
    },

    addBehaviourPart(ownerId: string, role: string, name: string): string | null {
      const { graph } = context;
      const found = behaviourOf(ownerId);
      if (!found) return null;
      const { owner, behaviour } = found;
      const propertyId = newPropertyId();
      return recordStep(`Add ${name} slot`, () => {
        for (const { id, width, height } of componentsOf(owner)) {
          const size = { width: fitted(width, 48), height: fitted(height, 24) };
          const frame = graph.createNode('FRAME', id, { name, x: 12, y: 12, ...size, fills: [] });
          // Each variant has its own frame, but the shared id makes them one slot of the
          // component.
          createSlotProperty(graph, frame.id, propertyId);
        }
        setBehaviour(ownerId, { ...behaviour, parts: { ...behaviour.parts, [role]: propertyId } });
        return propertyId;
      });
    },

    addBehaviourVariant(ownerId: string, role: string, name: string): string | null {
      const found = behaviourOf(ownerId);
      if (!found) return null;
      const { owner, behaviour } = found;
      return recordStep(`Add ${name} variants`, () => {
        // From here on set.id has to be used instead of ownerId, because a lone component has
        // handed its behaviour over.
        const set = setFor(owner, behaviour);
        const propertyId = set && addValues(set, name, ['Off', 'On']);
        if (!propertyId) return null;
        // These values have to match those given to addValues, or the control would look for
        // variants that don't exist.
        const booleans = { ...behaviour.booleans, [role]: { propertyId, on: 'On', off: 'Off' } };
        setBehaviour(set.id, { ...behaviour, booleans });
        setSelectedIds(new Set([set.id]));
        return propertyId;
      });
    },

    addBehaviourStates(ownerId: string): string | null {
      const found = behaviourOf(ownerId);
      if (!found) return null;
      const { owner, behaviour } = found;
      return recordStep('Add states', () => {
        const set = setFor(owner, behaviour);
        // Read from the set after wrapping, as that is where the new property will be defined.
        const taken = set?.componentPropertyDefinitions.map((definition) => definition.name) ?? [];
        // The first free name is used: with "State" taken it is "Interaction". With all three
        // taken no property is added and the answer is null.
        const name = ['State', 'Interaction', 'Interaction state'].find((each) => !taken.includes(each));
        const propertyId = set && name && addValues(set, name, Object.values(stateValues));
        if (!propertyId) return null;
        setBehaviour(set.id, { ...behaviour, states: { propertyId, ...stateValues } });
        setSelectedIds(new Set([set.id]));
        return propertyId;
      });
    },
  };

  function addText({ id, width }: DesignNode, name: string): DesignNode {
    const box = { x: 12, y: 12, width: Math.max(1, width - 24), height: 16 };
    const fields = { name, text: name, fontSize: 14, textAutoResize: 'HEIGHT' } as const;
    const text = context.graph.createNode('TEXT', id, { ...box, ...fields });
    // The width stays as given, and the height is worked out anew from the text.
    context.graph.updateNode(text.id, recomputeTextAutoSize(text, fields));
    return text;
  }
}

/**
 * The order counts: the first value belongs to the variants already there, the others become
 * copies from left to right. The keys go into the behaviour's states as they are.
 */
const stateValues = { rest: 'Default', hover: 'Hover', pressed: 'Pressed', focus: 'Focus', disabled: 'Disabled' };

/**
 * Leaves 12 on both sides, but at least 1 in size. With a limit of 48, an outer width of 100 gives
 * 48, 60 gives 36, and 20 gives 1 instead of -4.
 */
function fitted(outer: number, most: number): number {
  return Math.max(1, Math.min(outer - 24, most));
}

/**
 * A text whose visibility is linked still counts as unlinked; only a link of its text matters.
 */
function isUnlinkedText({ type, componentPropertyReferences }: DesignNode): boolean {
  return type === 'TEXT' && !componentPropertyReferences.some(({ field }) => field === 'TEXT');
}
