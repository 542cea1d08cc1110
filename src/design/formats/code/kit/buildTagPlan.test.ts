/*
 * Builds small components that act as controls and compares the JSX printed for them with the
 * exact expected text. `createComponent` sets up a new graph for a test, the test adds layers
 * through the returned helpers, and `code()` then prints the component. The tag plan is thus
 * checked through `nodesToJSXCode`, not by looking at its maps, so a change in how JSX is laid out
 * can fail these tests too.
 */
import { expect, test } from 'vitest';
import {
  type ComponentBehaviour,
  type ComponentPropertyDefinition,
  type DesignNode,
  SceneGraph,
  setComponentBehaviour,
} from '#design/scene';
import { nodesToJSXCode } from '../jsx/nodesToJSX';

const noBox = { name: '', width: 0, height: 0 };

/**
 * The names serve as both id and name of the properties, so a behaviour can point at "Checked"
 * directly. `code` is a function because the layers are added after this returns, and printing any
 * earlier would miss them.
 */
function createComponent(
  behaviour: Partial<ComponentBehaviour> & Pick<ComponentBehaviour, 'kind'>,
  ...names: string[]
) {
  const graph = new SceneGraph();
  const page = graph.getPages()[0].id;
  const whole = { booleans: {}, texts: {}, numbers: {}, parts: {}, ...behaviour };
  const definitions = names.map(
    (name): ComponentPropertyDefinition => ({ id: name, name, type: 'SLOT', defaultValue: '' }),
  );
  const component = graph.createNode('COMPONENT', page, {
    ...noBox,
    componentPropertyDefinitions: definitions,
    pluginData: setComponentBehaviour({ pluginData: [] }, whole),
  });
  const add = (parentId: string, type: 'FRAME' | 'TEXT' | 'GROUP', fields: Partial<DesignNode> = {}) =>
    graph.createNode(type, parentId, { ...noBox, ...fields }).id;
  // A frame counts as a slot through its reference to the property id. No definition has to exist
  // for that, which is why the tabs below pass no names.
  const slot = (propertyId: string) =>
    add(component.id, 'FRAME', { componentPropertyReferences: [{ propertyId, field: 'SLOT_CONTENT' }] });
  return { graph, page, id: component.id, add, slot, code: () => nodesToJSXCode([component.id], graph) };
}

// The "gone" property and the hover state show what is dropped: a boolean without a definition
// leaves no attribute, and of the states just the property's name is written.
test.each<[ComponentBehaviour['kind'], Partial<ComponentBehaviour>, string]>([
  ['checkbox', { booleans: { checked: { propertyId: 'Checked' } } }, '<Checkbox.Root checked="Checked" />'],
  [
    'toggle',
    { booleans: { value: { propertyId: 'Checked', on: 'On', off: 'Off' }, gone: { propertyId: 'gone' } } },
    '<Toggle.Root modelValue={{ property: "Checked", on: "On", off: "Off" }} />',
  ],
  [
    'slider',
    { numbers: { value: { min: 0, max: 100, step: 1, default: 50 } }, states: { propertyId: 'State', hover: 'Hover' } },
    '<Slider.Root min={0} max={100} step={1} defaultValue={50} states="State" />',
  ],
])('a %s says what its properties do', (kind, behaviour, code) => {
  expect(createComponent({ kind, ...behaviour }, 'Checked', 'State').code()).toBe(code);
});

// "list" has a part of its own, `Tabs.List`, while "panels" has none, so its frame vanishes and
// its two groups stand directly in the root as `Tabs.Content`.
test('the layers of tabs become their parts, and a slot without a part only hands over what it holds', () => {
  const tabs = createComponent({ kind: 'tabs', parts: { list: 'l', panels: 'p' } });
  const [list, panels] = [tabs.slot('l'), tabs.slot('p')];
  for (const parent of [list, list, panels, panels]) tabs.add(parent, 'GROUP');
  expect(tabs.code()).toBe(`<Tabs.Root>
  <Tabs.List>
    <Tabs.Trigger />
    <Tabs.Trigger />
  </Tabs.List>
  <Tabs.Content />
  <Tabs.Content />
</Tabs.Root>`);
});

// Both instances come from a variant inside a set, so `of` holds the id of the set and not that of
// the variant. The text field gets no `modelValue`, as its value is already shown by the layer
// that becomes the input.
test('items name the components that they follow, and a text field its input', () => {
  const group = createComponent({ kind: 'radioGroup', parts: { items: 'i' } });
  const set = group.graph.createNode('COMPONENT_SET', group.page, noBox).id;
  const variant = group.graph.createNode('COMPONENT', set, noBox).id;
  const slot = group.slot('i');
  for (const _ of [1, 2]) group.graph.createInstance(variant, slot);
  const item = `<RadioGroup.Item of="${set}" />`;
  expect(group.code()).toBe(`<RadioGroup.Root>\n  ${item}\n  ${item}\n</RadioGroup.Root>`);

  const field = createComponent({ kind: 'textField', texts: { value: { propertyId: 't' } } }, 't');
  const reference = { propertyId: 't', field: 'TEXT' } as const;
  field.add(field.id, 'TEXT', {
    text: 'Name',
    componentPropertyReferences: [reference],
    textAutoResize: 'WIDTH_AND_HEIGHT',
  });
  expect(field.code()).toBe(
    `<TextField.Root>\n  <TextField.Input color="#000000">Name</TextField.Input>\n</TextField.Root>`,
  );
});
