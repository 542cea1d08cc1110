/*
 * Turns a component with a control behaviour into a plan that says which of its layers become UI
 * kit tags, which attributes those get and which frames dissolve into their children. The
 * component itself gets its root tag and the attributes made from its behaviour. A walk through
 * its layers then hands slots to `planPart` and texts to `planText`, which both write into the
 * collections that are returned at the end. Parts are looked up by role in the kit's table, so a
 * new part there needs no change here as long as an existing role describes it.
 */
import {
  type BehaviourKind,
  type ComponentBehaviour,
  type DesignNode,
  findMainComponent,
  getComponentBehaviour,
  getSlotPropertyId,
  getTextPropertyId,
  type SceneGraph,
} from '#design/scene';
import type { JsxProperties } from '../jsx/JsxProperties';
import { describeComponentBehaviour } from './describeComponentBehaviour';
import { findUiKitPart } from './uiKitPartRoles';

/** Which layers are written as parts of the UI kit. All by node id. */
export interface TagPlan {
  readonly tags: ReadonlyMap<string, string>;
  /** Written behind the layer's own properties. */
  readonly props: ReadonlyMap<string, JsxProperties>;
  /** Layers whose children stand in their place. */
  readonly flatten: ReadonlySet<string>;
}

export const BEHAVIOUR_KIND_TAGS: Readonly<Record<BehaviourKind, string>> = {
  button: 'Button.Root',
  toggle: 'Toggle.Root',
  switch: 'Switch.Root',
  checkbox: 'Checkbox.Root',
  radio: 'RadioGroup.Item',
  radioGroup: 'RadioGroup.Root',
  toggleGroup: 'ToggleGroup.Root',
  slider: 'Slider.Root',
  progress: 'Progress.Root',
  tabs: 'Tabs.Root',
  collapsible: 'Collapsible.Root',
  accordion: 'Accordion.Root',
  numberField: 'NumberField.Root',
  textField: 'TextField.Root',
  textarea: 'Textarea.Root',
};

/** How a component that acts as a control is written; undefined for every other layer. */
export function buildTagPlan(graph: SceneGraph, node: DesignNode): TagPlan | undefined {
  const isComponent = node.type === 'COMPONENT' || node.type === 'COMPONENT_SET';
  const behaviour = isComponent && getComponentBehaviour(node);
  if (!behaviour) return undefined;
  const tag = BEHAVIOUR_KIND_TAGS[behaviour.kind];
  // The parts are looked up under the name before the dot. A radio has the tag `RadioGroup.Item`,
  // so its "indicator" slot becomes `RadioGroup.Indicator`.
  const [component] = tag.split('.');
  const tags = new Map([[node.id, tag]]);
  const props = new Map([[node.id, behaviourProperties(graph, node, behaviour)]]);
  const flatten = new Set<string>();
  // The behaviour maps parts to property ids, but the walk starts from a layer and knows the id,
  // so both maps are turned round. If two parts share a property, the later one wins.
  const partOfSlot = new Map(Object.entries(behaviour.parts).map(([part, propertyId]) => [propertyId, part]));
  const keyOfText = new Map(Object.keys(behaviour.texts).map((key) => [getTextPropertyId(behaviour, key), key]));

  for (const { node: layer } of graph.flattenTree(node.id)) {
    // An instance is never planned as a slot or text itself. It can still get a tag from
    // `planPart` as the child of a slot.
    if (layer.type === 'INSTANCE') continue;
    const part = partOfSlot.get(getSlotPropertyId(layer) ?? '');
    if (part !== undefined) planPart(part, layer);
    else if (layer.type === 'TEXT') planText(layer);
  }
  return { tags, props, flatten };

  function planPart(part: string, slot: DesignNode): void {
    const own = findUiKitPart(component, (role) => role.role === 'part' && role.part === part);
    // A slot without a part of its own must not leave a wrapper behind. For tabs, "list" gives
    // `Tabs.List`, while "panels" finds nothing and is flattened.
    if (own) tags.set(slot.id, own);
    else flatten.add(slot.id);
    // Independent of the slot's own tag: children of "list" become `Tabs.Trigger` and those of
    // "panels" `Tabs.Content`, although only the first slot has a tag.
    const repeated = findUiKitPart(component, (role) => role.role === 'repeat' && role.container === part);
    for (const child of graph.getChildren(slot.id)) {
      if (repeated) tags.set(child.id, repeated);
      // Instances in "items" name the component they follow. Without a main component the child
      // keeps whatever tag it has so far.
      const main = part === 'items' && child.type === 'INSTANCE' ? findMainComponent(graph, child) : undefined;
      if (!main) continue;
      const parent = graph.parentOf(main);
      // Put together by hand because the items have the role "root" in the table, as controls in
      // their own right, so a search for "part" or "repeat" would not find them.
      tags.set(child.id, `${component}.Item`);
      // For a variant the whole set is named, so items that show different variants of one set
      // share the same `of`.
      props.set(child.id, { of: parent?.type === 'COMPONENT_SET' ? parent.id : main.id });
    }
  }

  function planText({ id, componentPropertyReferences }: DesignNode): void {
    const reference = componentPropertyReferences.find(({ field }) => field === 'TEXT');
    const key = reference && keyOfText.get(reference.propertyId);
    // The key decides, not the layer: a text bound to "value" becomes the input of a `TextField`,
    // but a `NumberField` expects the key "text". Other texts stay untagged.
    const tag = key && findUiKitPart(component, (role) => role.role === 'input' && role.valueId === key);
    if (tag) tags.set(id, tag);
  }
}

function behaviourProperties(graph: SceneGraph, node: DesignNode, behaviour: ComponentBehaviour): JsxProperties {
  const { values = {}, numbers, states } = describeComponentBehaviour(graph, node, behaviour);
  // The description mixes booleans and texts in one record. Keys of texts are taken out, since a
  // text is written by its layer and not as an attribute of the root.
  const booleans = Object.entries(values).filter(([key]) => !Object.hasOwn(behaviour.texts, key));
  // Just the number called "value" becomes a range; 0 to 100 in steps of 1 with default 50 gives
  // `min`, `max`, `step` and `defaultValue={50}`.
  const range = numbers && Object.hasOwn(numbers, 'value') ? numbers.value : undefined;
  return {
    ...Object.fromEntries(booleans.map(([key, value]) => [key === 'value' ? 'modelValue' : key, value])),
    ...(range && { min: range.min, max: range.max, step: range.step, defaultValue: range.default }),
    states: states?.property,
  };
}
