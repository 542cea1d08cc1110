import { expect, test, vi } from 'vitest';
import { Matrix2D } from '#basics';
import { serializeDesign } from '#design/formats';
import { readDesign } from '#design/formats/testing';
import { type DesignNode, getLocalMatrix, getNodeSpace, getSlotPropertyId, type SceneGraph } from '#design/scene';
import { createRichDocument, layerNamed, solid } from '#design/scene/testing';
import { computeAllLayouts } from '#design/text';
import type { ClipboardSnapshot } from '../clipboard/createCopySnapshot';
import type { Editor } from '../core/createEditor';
import { type CommandScene, openEditor, openRichEditor, settled, testCommands } from '../testing/testCommands';

/** A set of three buttons, with the id of its first property. */
function openSet({ editor, graph, ids, variables }: CommandScene = openRichEditor()) {
  const names = ['Button/Primary/Large', 'Button/Secondary/Large', 'Button/Primary/Small'];
  const variants = names.map((name, k) => graph.createNode('COMPONENT', ids.pageId, { name, x: 2000 + k * 150 }).id);
  editor.select(variants);
  editor.createComponentSetFromComponents();
  const [setId] = editor.state.selectedIds;
  const [kind, size] = graph.getNode(setId)?.componentPropertyDefinitions ?? [];
  return { editor, graph, ids, variables, setId, variants, kind, size };
}

const button = { kind: 'switch', booleans: {}, texts: {}, numbers: {}, parts: {} } as const;
const select = ({ editor }: CommandScene, ...ids: string[]) => editor.select(ids);

test.each<[string, string[], (editor: Editor, ids: readonly string[]) => unknown, string[]]>([
  [
    'another variant',
    ['Card', 'Card'],
    ({ addVariant }, [, id]) => addVariant(id),
    ['Default', 'Variant2', 'Variant3'],
  ],
  ['another one of named ones', ['Sun', 'Moon'], ({ addVariant }, [id]) => addVariant(id), ['Sun', 'Moon', 'Variant2']],
  [
    'names that say values',
    ['Card', 'Card'],
    ({ renameNode }, ids) => ids.map((id, k) => renameNode(id, `State=${k ? 'Off' : 'On'}`)),
    ['On', 'Off'],
  ],
])('a set of components that say no values can be switched once it gets %s', (_, names, change, options) => {
  const { editor, graph, ids } = openRichEditor();
  const variants = names.map((name, k) => graph.createNode('COMPONENT', ids.pageId, { name, x: 2000 + k * 150 }).id);
  editor.select(variants);
  editor.createComponentSetFromComponents();
  const [setId] = editor.state.selectedIds;
  change(editor, variants);
  const [property] = editor.getComponentSetPropertyDefs(setId);
  expect(property?.variantOptions).toEqual(options);
  const instance = graph.createInstance(variants[0], ids.pageId)?.id ?? '';
  expect(editor.switchInstanceVariant(instance, property.name, options[1])).toMatchObject({ componentId: variants[1] });
});

test.each<[string, (editor: Editor) => unknown, number[]]>([
  ['two layers', () => {}, [0, 200, 40, 80]],
  ['a group', (editor) => editor.groupSelected(), [0, 200, 40, 80]],
  ['a group around a group', (editor) => [editor.groupSelected(), editor.groupSelected()], [0, 200, 40, 80]],
  ['a frame', (editor) => editor.frameSelection(), [0, 100, 20, 40]],
  [
    'a group that keeps to two edges',
    (editor) => {
      editor.groupSelected();
      for (const id of editor.state.selectedIds) editor.updateNodeWithUndo(id, { horizontalConstraint: 'STRETCH' });
    },
    [0, 200, 20, 140],
  ],
])('a larger instance of what was %s before shows its layers as that did', (_, prepare, shown) => {
  const { editor, graph, ids } = openRichEditor();
  const layers = [0, 20].map((x) =>
    graph.createNode('RECTANGLE', ids.pageId, { x, width: 100 - 3 * x, height: 50, name: `at ${x}` }),
  );
  editor.select(layers.map(({ id }) => id));
  prepare(editor);
  editor.createComponentFromSelection();
  const [componentId] = editor.state.selectedIds;
  const instance = graph.getNode(editor.createInstanceFromComponent(componentId) ?? '');
  editor.updateNodeWithUndo(instance?.id ?? '', { width: 200 });
  const places = layers.flatMap(({ name }) => {
    const { id, width } = layerNamed(graph, instance?.id ?? '', name);
    return [graph.getAbsolutePosition(id).x - (instance?.x ?? 0), width];
  });
  expect(places).toEqual(shown);
});

test('a component follows the frame around it as the group did that it was', () => {
  const { editor, graph, ids } = openRichEditor();
  const frame = graph.createNode('FRAME', ids.pageId, { width: 300, height: 300 });
  const layer = graph.createNode('RECTANGLE', frame.id, { x: 200, width: 50, horizontalConstraint: 'MAX' });
  editor.select([layer.id]);
  editor.groupSelected();
  editor.createComponentFromSelection();
  const [component] = editor.getSelectedNodes();
  expect(component).toMatchObject({ type: 'COMPONENT', horizontalConstraint: 'MAX', verticalConstraint: 'MIN' });
});

test.each<[string, (editor: Editor) => unknown]>([
  ['duplicated', (editor) => editor.duplicateSelected()],
  ['pasted', (editor) => editor.pasteSnapshot(editor.copySelected() as ClipboardSnapshot)],
])('a %s variant lies below the others, and instances can choose it', (_, copyVariant) => {
  const { editor, graph, setId, variants, kind } = openSet();
  editor.select([variants[1]]);
  copyVariant(editor);
  const [copy] = editor.getSelectedNodes();
  expect(copy.parentId).toBe(setId);
  expect(copy.y).toBeGreaterThanOrEqual(Math.max(...graph.getNodes(variants).map(({ y, height }) => y + height)));
  expect(editor.getComponentSetVariantConflicts(setId)).toEqual([]);
  const instance = graph.createInstance(variants[0], graph.pageOf(setId) ?? '')?.id ?? '';
  const value = copy.componentPropertyValues[kind.name];
  expect(editor.switchInstanceVariant(instance, kind.name, value)).toMatchObject({ kind: 'changed' });

  editor.select(variants);
  copyVariant(editor);
  const copies = editor.getSelectedNodes();
  expect(copies.map(({ x }) => x)).toEqual(graph.getNodes(variants).map(({ x }) => x));
  expect(copies.map(({ y }) => y)).toEqual(copies.map(() => copy.y + copy.height + 20));
});

test('only variants that cover others go below them', () => {
  const { editor, graph, ids } = openRichEditor();
  const variants = [0, 50, 300].map((x) => graph.createNode('COMPONENT', ids.pageId, { x, width: 100, height: 40 }).id);
  editor.select(variants);
  editor.createComponentSetFromComponents();
  editor.settleVariants(variants.slice(1));
  expect(graph.getNodes(variants).map(({ x, y }) => [x, y])).toEqual([
    [20, 20],
    [70, 80],
    [320, 20],
  ]);
});

testCommands({
  'a frame becomes a component': (scene) => {
    select(scene, scene.ids.list);
    scene.editor.createComponentFromSelection();
  },
  'a shape becomes a component': (scene) => {
    select(scene, scene.ids.star);
    scene.editor.createComponentFromSelection();
  },
  'an instance is placed': ({ editor, ids }) => editor.createInstanceFromComponent(ids.icon) && 1,
  'an instance in a slot': ({ editor, graph, ids }) =>
    editor.createInstanceFromComponent(ids.icon, 0, 0, layerNamed(graph, ids.other, 'Slot').id) && 1,
  'an instance is let go': (scene) => {
    select(scene, scene.ids.other);
    scene.editor.detachInstance();
  },
  'components become a set': (scene) => {
    const { ids, editor } = scene;
    select(scene, ids.union);
    editor.createComponentFromSelection();
    select(scene, ids.icon, ...editor.state.selectedIds);
    editor.createComponentSetFromComponents();
    return 2;
  },
  'a lone component gets a variant': ({ editor, ids }) => editor.addVariant(ids.icon) && 1,
  'a variant is copied': ({ editor, ids }) => editor.duplicateVariant(ids.bold) && 1,
  'a variant goes': ({ editor, ids }) => void editor.removeVariant(ids.plain),
  'another variant': ({ editor, ids }) => {
    editor.addPropertyDefinition(ids.variants, 'Style', 'VARIANT', 'Plain');
    const [style] = editor.getComponentSetPropertyDefs(ids.variants);
    editor.setVariantPropertyValue(ids.bold, style.id, 'Bold');
    editor.switchInstanceVariant(ids.other, 'Style', 'Bold');
    return 3;
  },
  'properties and values of a set': ({ editor, ids }) => {
    const id = editor.addPropertyDefinition(ids.variants, 'Size', 'VARIANT', 'Big') ?? '';
    const other = editor.addPropertyDefinition(ids.variants, 'Tone') ?? '';
    editor.addVariantValue(ids.variants, id, 'Small');
    editor.renameVariantValue(ids.variants, id, 'Big', 'Huge');
    editor.reorderVariantValues(ids.variants, id, ['Small', 'Huge']);
    editor.removeVariantValue(ids.variants, id, 'Huge', 'Small');
    editor.renamePropertyDefinition(ids.variants, id, 'Width');
    editor.reorderPropertyDefinitions(ids.variants, [other, id]);
    editor.removePropertyDefinition(ids.variants, other);
    return 8;
  },
  'properties of a component': ({ editor, graph, ids }) => {
    const owner = ids.icon;
    const id = editor.exposeComponentProperty(ids.shape, 'VISIBLE', 'Shown') ?? '';
    const title = editor.createComponentProperty(owner, 'Title', 'TEXT', 'Hi') ?? '';
    editor.renameComponentProperty(owner, id, 'Visible');
    editor.setComponentPropertyDefault(owner, id, 'false');
    editor.moveComponentProperty(owner, title, 0);
    editor.bindComponentProperty(ids.shape, 'VISIBLE', null);
    editor.deleteComponentProperty(owner, title);
    expect(graph.getNode(owner)?.componentPropertyDefinitions).toMatchObject([{ name: 'Visible' }]);
    return 7;
  },
  'an instance chooses': ({ editor, ids }) => {
    editor.setInstanceComponentProperty(ids.other, 'label', 'Buy');
    editor.setInstanceComponentProperty(ids.other, 'has icon', 'false');
    return 2;
  },
  'a nested instance is exposed': ({ editor, ids, graph }) => {
    editor.createComponentProperty(ids.icon, 'Title', 'TEXT', 'Hi');
    expect(editor.setInstanceExposed(layerNamed(graph, ids.plain, 'Icon').id, true)).toBe(true);
    return 2;
  },
  'slots of a component': ({ editor, graph, ids }) => {
    editor.select([layerNamed(graph, ids.plain, 'Label').id]);
    const id = editor.createSlot() ?? '';
    editor.updateSlot(ids.plain, id, { slotSettings: { stretchChildOnInsert: true } });
    editor.removeSlot(ids.plain, id);
    return 3;
  },
  'slots of an instance': ({ editor, graph, ids }) => {
    const { id } = layerNamed(graph, ids.other, 'Slot');
    editor.addInstanceToSlot(id, ids.icon);
    editor.clearSlot(id);
    editor.resetSlot(id);
    return 3;
  },
  'layers lie in a row': (scene) => {
    select(scene, scene.ids.list, scene.ids.line);
    scene.editor.wrapInAutoLayout();
  },
  'a control with its parts': ({ editor, ids }) => {
    editor.setBehaviour(ids.icon, button);
    editor.addBehaviourText(ids.icon, 'label', 'Label');
    editor.addBehaviourPart(ids.icon, 'thumb', 'Thumb');
    editor.addBehaviourVariant(ids.icon, 'checked', 'Checked');
    return 4;
  },
  'the states of a control': ({ editor, ids }) => {
    editor.setBehaviour(ids.icon, button);
    editor.addBehaviourStates(ids.icon);
    return 2;
  },
});

test('the label that a narrow control gets is as high as its lines', () => {
  const { editor, graph, ids } = openRichEditor();
  editor.setBehaviour(ids.icon, button);
  editor.addBehaviourText(ids.icon, 'label', 'Two words');
  expect(layerNamed(graph, ids.icon, 'Two words').height).toBeGreaterThan(30);
});

test('a group in a slot that an instance shows as it is has the size that it has in the component', () => {
  const { editor, graph, ids } = openRichEditor();
  const group = graph.createNode('GROUP', layerNamed(graph, ids.plain, 'Slot').id, { name: 'Loose', width: 90 });
  graph.createNode('RECTANGLE', group.id, { width: 50 });
  const instance = editor.createInstanceFromComponent(ids.plain) ?? '';
  expect(layerNamed(graph, instance, 'Loose').width).toBe(90);
});

test('a slot that is a group stays in its place, whatever an instance has in it', () => {
  const { editor, graph, ids } = openRichEditor();
  editor.convertLayerType(layerNamed(graph, ids.plain, 'Slot').id, 'GROUP');
  const slot = layerNamed(graph, ids.other, 'Slot');
  const place = { x: slot.x, y: slot.y };
  const icon = editor.addInstanceToSlot(slot.id, ids.icon) ?? '';
  editor.updateNodeWithUndo(icon, { x: -40, y: -90 });
  graph.syncInstances(ids.plain);
  expect([slot, graph.getNode(icon)]).toMatchObject([
    { type: 'GROUP', ...place },
    { x: -40, y: -90 },
  ]);
});

test('a layer that was put into a slot takes the width of its variable, also after it was resized', () => {
  const { editor, graph, ids, variables } = openRichEditor();
  const slot = layerNamed(graph, ids.other, 'Slot').id;
  const box = editor.createShape('RECTANGLE', 0, 0, 30, 30, slot);
  editor.updateNodeWithUndo(box, { width: 47 });
  editor.bindVariable(box, 'width', variables.gap);
  expect(graph.getNode(box)?.width).toBe(12);
});

test('an instance in a slot keeps the size that it was given', () => {
  const { editor, graph, ids } = openRichEditor();
  const icon = editor.addInstanceToSlot(layerNamed(graph, ids.other, 'Slot').id, ids.icon) ?? '';
  editor.updateNodeWithUndo(icon, { width: 47 });
  graph.syncInstances(ids.icon);
  expect(graph.getNode(icon)?.width).toBe(47);
});

test('a resized instance takes the width of a variable that it is to follow, and keeps it without that', () => {
  const { editor, graph, ids, variables } = openRichEditor();
  const widthAfter = (act: () => void) => {
    act();
    graph.syncInstances(ids.plain);
    return graph.getNode(ids.other)?.width;
  };
  expect(widthAfter(() => editor.updateNodeWithUndo(ids.other, { width: 47 }))).toBe(47);
  expect(widthAfter(() => editor.bindVariable(ids.other, 'width', variables.gap))).toBe(12);
  expect(widthAfter(() => editor.unbindVariable(ids.other, 'width'))).toBe(12);
});

test('a layer of an instance stays as it is where its variable leads nowhere', () => {
  const { editor, graph, ids, variables } = openRichEditor();
  editor.bindVariable(layerNamed(graph, ids.plain, 'Slot').id, 'itemSpacing', variables.gap);
  const slot = layerNamed(graph, ids.other, 'Slot');
  expect(slot.itemSpacing).toBe(12);
  const [mode] = editor.getCollection(variables.theme)?.modes ?? [];
  editor.updateVariableValue(variables.gap, mode.modeId, { aliasId: variables.wideGap });
  editor.updateVariableValue(variables.gap, variables.dark, 7);
  graph.syncInstances(ids.plain);
  expect([layerNamed(graph, ids.plain, 'Slot').itemSpacing, slot.itemSpacing]).toEqual([7, 12]);
});

test('an instance of a component that was made from a slot is no slot, also in an opened design', async () => {
  const { editor, graph, ids } = openRichEditor();
  editor.select([layerNamed(graph, ids.plain, 'Slot').id]);
  const { snapshot } = await editor.prepareCopy();
  if (!snapshot) throw new Error('Nothing was copied.');
  editor.pasteSnapshot(snapshot, { x: 5000, y: 5000 });
  editor.createComponentFromSelection();
  const [component] = editor.getSelectedNodes();
  editor.renameNode(component.id, 'Made from a slot');
  editor.createInstanceFromComponent(component.id);
  const opened = openEditor(readDesign(await serializeDesign(graph)).graph);
  const instance = [...opened.graph.getAllNodes()].find(
    ({ name, type }) => name === 'Made from a slot' && type === 'INSTANCE',
  );
  opened.select([instance?.id ?? '']);
  opened.pasteSnapshot(snapshot);
  expect(instance?.childIds).toHaveLength(1);
});

test('an instance that is copied into a slot of the one around it follows its own component', () => {
  const { editor, graph, ids } = openRichEditor();
  const slot = layerNamed(graph, ids.other, 'Slot');
  editor.addInstanceToSlot(slot.id, ids.icon);
  const copy = graph.cloneTree(layerNamed(graph, ids.other, 'Icon').id, slot.id);
  expect(copy?.componentId).toBe(ids.icon);
});

test('a detached instance of one variant in another one keeps its texts, and follows that one in nothing', () => {
  const { editor, graph, ids } = openRichEditor();
  graph.updateNode(layerNamed(graph, ids.plain, 'Label').id, { text: 'Buy' });
  const instance = graph.createInstance(ids.plain, ids.bold)?.id ?? '';
  editor.select([instance]);
  editor.detachInstance();
  expect(layerNamed(graph, instance, 'Label')).toMatchObject({ text: 'Buy', componentPropertyReferences: [] });
});

test('what was let go of an instance follows nothing in a new component', () => {
  const { editor, graph, ids } = openRichEditor();
  for (const instance of [ids.other, ids.button]) {
    editor.select([instance]);
    editor.detachInstance();
  }
  const label = layerNamed(graph, ids.button, 'Label');
  for (const id of [ids.other, label.id]) {
    editor.select([id]);
    editor.createComponentFromSelection();
  }
  const layers = [label, ...graph.getChildren(ids.other)];
  expect(layers.flatMap((layer) => layer.componentPropertyReferences)).toEqual([]);
});

test('layers that become a component stand on the same ground as before', () => {
  const { editor, ids } = openRichEditor();
  editor.select([ids.star]);
  editor.createComponentFromSelection();
  expect(editor.getSelectedNodes()).toMatchObject([{ type: 'COMPONENT', name: 'Star', fills: [] }]);
});

test('an instance gets no parts of its own for the behaviour of its component', () => {
  const { editor, graph, ids } = openRichEditor();
  editor.setBehaviour(ids.icon, { kind: 'switch', booleans: {}, texts: {}, numbers: {}, parts: {} });
  const pluginData = graph.getNode(ids.icon)?.pluginData ?? [];
  const instance = graph.createInstance(ids.icon, ids.pageId, { pluginData })?.id ?? '';
  expect([editor.addBehaviourPart(instance, 'thumb', 'Thumb'), graph.getChildren(instance).length]).toEqual([null, 1]);
});

test('names of components say which variants they are', () => {
  const { graph, setId, variants, editor } = openSet();
  expect(graph.getNode(setId)).toMatchObject({ name: 'Button', x: 1980, width: 440 });
  expect(editor.getComponentSetPropertyDefs(setId)).toMatchObject([
    { name: 'Variant', variantOptions: ['Primary', 'Secondary'], defaultValue: 'Primary' },
    { name: 'Property 2', variantOptions: ['Large', 'Small'] },
  ]);
  expect(variants.map((id) => graph.getNode(id)?.name)).toEqual([
    'Primary, Large',
    'Secondary, Large',
    'Primary, Small',
  ]);
});

test('variants never become alike unseen', () => {
  const { editor, setId, variants, kind, size } = openSet();
  expect(editor.removeVariantValue(setId, size.id, 'Small')).toEqual({ kind: 'invalid' });
  expect(editor.removeVariantValue(setId, size.id, 'Small', 'Large')).toEqual({
    kind: 'conflict',
    componentIds: [variants[0], variants[2]],
  });
  expect(editor.setVariantPropertyValue(variants[1], kind.id, 'Primary')).toMatchObject({ kind: 'conflict' });
  editor.duplicateVariant(variants[1]);
  expect(editor.validateComponentSet(setId)).toMatchObject([{ kind: 'duplicate-combination' }]);
});

test('a variant is renamed with its values, and what instances choose is called the same', () => {
  const { editor, graph, ids } = openRichEditor();
  graph.updateNode(ids.icon, { name: 'Button' });
  const pressed = editor.addVariant(ids.icon) ?? '';
  editor.renameNode(pressed, 'State=Pressed');
  editor.renameNode(ids.icon, 'Idle');
  const instance = editor.createInstanceFromComponent(ids.icon) ?? '';
  const inSlot = editor.addInstanceToSlot(layerNamed(graph, ids.other, 'Slot').id, pressed) ?? '';
  expect([ids.icon, pressed, instance, inSlot].map((id) => graph.getNode(id)?.name)).toEqual([
    'State=Idle',
    'State=Pressed',
    'Button',
    'Button',
  ]);
  expect(editor.getVariantOptionAvailability(instance, 'State').map(({ value }) => value)).toEqual(['Idle', 'Pressed']);
  const said = { defaultValue: 'Idle', variantOptions: ['Idle', 'Pressed'] };
  expect(editor.getInstanceComponentPropertyDefinitions(instance)).toMatchObject([said]);
  expect(() => editor.renameNode(pressed, 'Mood=Idle')).toThrow('уже есть вариант');
  expect(graph.getNode(pressed)?.name).toBe('State=Pressed');
  editor.switchInstanceVariant(instance, 'State', 'Pressed');
  expect(graph.getNode(instance)?.name).toBe('Button');
});

test.each([
  ['State=Hover, Size=L', 'State'],
  ['Size=L, State=Hover', 'State'],
  ['Mood=Hover, Size=L', 'Mood'],
])('a variant that is renamed "%s" gives its set the property that was missing', async (name, first) => {
  const { editor, graph, ids } = openRichEditor();
  graph.updateNode(ids.icon, { name: 'Button' });
  const hover = editor.addVariant(ids.icon) ?? '';
  editor.renameNode(ids.icon, 'State=Rest');
  const names = () => [ids.icon, hover].map((id) => graph.getNode(id)?.name);
  editor.renameNode(hover, name);
  expect(names()).toEqual([`${first}=Rest, Size=L`, `${first}=Hover, Size=L`]);
  editor.undoAction();
  expect(names()).toEqual(['State=Rest', 'State=Variant2']);
  editor.redoAction();
  editor.renameNode(ids.icon, `${first}=Rest, Size=S`);
  expect(editor.getComponentSetPropertyDefs(graph.getNode(hover)?.parentId ?? '')).toMatchObject([
    { name: first, variantOptions: ['Rest', 'Hover'] },
    { name: 'Size', variantOptions: ['L', 'S'] },
  ]);
  const { graph: saved } = readDesign(await serializeDesign(graph));
  expect(layerNamed(saved, saved.rootId, `${first}=Hover, Size=L`).componentPropertyValues.Size).toBe('L');
});

test('an instance switches only to variants that are there, and keeps what was chosen until the property goes', () => {
  const { editor, graph, ids, setId, variants } = openSet();
  const text = editor.createComponentProperty(setId, 'Title', 'TEXT', 'Hi') ?? '';
  for (const id of variants) editor.bindComponentProperty(graph.createNode('TEXT', id, { name: 'T' }).id, 'TEXT', text);
  const instance = editor.createInstanceFromComponent(variants[0], 0, 0, ids.pageId) ?? '';
  editor.setInstanceComponentProperty(instance, text, 'Buy');
  expect(editor.getVariantOptionAvailability(instance, 'Variant')).toEqual([
    { value: 'Primary', available: true },
    { value: 'Secondary', available: true },
  ]);
  expect(editor.switchInstanceVariant(instance, 'Property 2', 'Tiny')).toMatchObject({ kind: 'unavailable' });
  expect(editor.switchInstanceVariant(instance, 'Variant', 'Secondary')).toEqual({
    kind: 'changed',
    componentId: variants[1],
  });
  expect(layerNamed(graph, instance, 'T').text).toBe('Buy');
  editor.removePropertyDefinition(setId, text);
  expect(layerNamed(graph, variants[1], 'T').componentPropertyReferences).toEqual([]);
  expect(graph.getNode(instance)?.componentPropertyAssignments).toEqual({});
});

/** "Card" holds a button that says "Go" without an icon, "Panel" a card, and the page a panel. Answers with that button on each level. */
function openCards({ editor, graph, ids, variables }: CommandScene = openRichEditor()) {
  editor.addPropertyDefinition(ids.variants, 'Style', 'VARIANT', 'Plain');
  const [{ id: style }] = editor.getComponentSetPropertyDefs(ids.variants);
  editor.setVariantPropertyValue(ids.bold, style, 'Bold');
  const [card, panel] = ['Card', 'Panel'].map((name) => graph.createNode('COMPONENT', ids.pageId, { name }).id);
  const inCard = editor.createInstanceFromComponent(ids.plain, 0, 0, card) ?? '';
  editor.setInstanceComponentProperty(inCard, 'label', 'Go');
  editor.setInstanceComponentProperty(inCard, 'has icon', 'false');
  editor.updateNodeWithUndo(layerNamed(graph, inCard, 'Label').id, { fontSize: 31 });
  editor.createInstanceFromComponent(card, 0, 0, panel);
  const onPage = editor.createInstanceFromComponent(panel, 0, 0, ids.pageId) ?? '';
  editor.renameNode(onPage, 'On page');
  const buttonIn = (id: string) => layerNamed(graph, id, 'Button').id;
  return { editor, graph, ids, variables, card, panel, buttons: [inCard, buttonIn(panel), buttonIn(onPage)] };
}

test.each([0, 1, 2])(
  'an instance within %s others can do what one by itself can, and its panel says what it shows',
  async (depth) => {
    const { editor, graph, ids, buttons } = openCards();
    await settled();
    const button = buttons[depth];
    const definitions = editor.getInstanceComponentPropertyDefinitions(button);
    const said = () =>
      Object.fromEntries(
        definitions.map((each) => [each.name, editor.getInstanceComponentPropertyValue(button, each)]),
      );
    const shown = () => ({
      Label: layerNamed(graph, button, 'Label').text,
      'Has icon': `${layerNamed(graph, button, 'Icon').visible}`,
    });
    expect(said()).toMatchObject({ Style: 'Plain', Label: 'Go', 'Has icon': 'false' });
    expect(shown()).toEqual({ Label: 'Go', 'Has icon': 'false' });
    expect(editor.getVariantOptionAvailability(button, 'Style')).toEqual([
      { value: 'Plain', available: true },
      { value: 'Bold', available: true },
    ]);
    editor.setInstanceComponentProperty(button, 'Style', 'Bold');
    editor.switchInstanceVariant(button, 'Style', 'Bold');
    await settled();
    expect(said()).toMatchObject({ Style: 'Bold', Label: 'Go', 'Has icon': 'false' });
    expect(shown()).toEqual({ Label: 'Go', 'Has icon': 'false' });
    expect(layerNamed(graph, button, 'Label')).toMatchObject({ fontWeight: 700, fontSize: 31 });
    expect(graph.getNode(button)?.name).toBe('Button');
    const { graph: saved } = readDesign(await serializeDesign(graph));
    const namesIn = (each: SceneGraph) =>
      each.flattenTree(layerNamed(each, each.rootId, 'On page').id).map(({ node }) => node.name);
    expect(namesIn(saved)).toEqual(namesIn(graph));
    editor.setInstanceComponentProperty(button, 'label', 'OK');
    editor.switchInstanceVariant(button, 'Style', 'Plain');
    expect(shown()).toEqual({ Label: 'OK', 'Has icon': 'false' });
    editor.select([button]);
    await editor.goToMainComponent();
    expect([...editor.state.selectedIds]).toEqual([ids.plain]);
  },
);

test.each([1, 2])('an instance within %s others whose own variant is deleted can show another one', async (depth) => {
  const { editor, graph, ids, buttons } = openCards();
  const choose = (design: Editor, id: string, value: string) => {
    const [style] = design.getInstanceComponentPropertyDefinitions(id).filter(({ type }) => type === 'VARIANT');
    const before = design.getInstanceComponentPropertyValue(id, style);
    return [before, design.getVariantOptionAvailability(id, 'Style'), design.switchInstanceVariant(id, 'Style', value)];
  };
  editor.switchInstanceVariant(buttons[depth], 'Style', 'Bold');
  editor.removeVariant(ids.bold);
  await settled();
  const opened = openEditor(readDesign(await serializeDesign(graph)).graph);
  const holder = layerNamed(opened.graph, opened.graph.rootId, depth === 1 ? 'Panel' : 'On page');
  const plain = [{ value: 'Plain', available: true }];
  for (const [design, id] of [
    [editor, buttons[depth]],
    [opened, layerNamed(opened.graph, holder.id, 'Button').id],
  ] as const) {
    expect(choose(design, id, 'Plain')).toMatchObject(['', plain, { kind: 'changed' }]);
    expect(choose(design, id, 'Plain')).toMatchObject(['Plain', plain, { kind: 'unchanged' }]);
    expect(design.getNode(id)?.name).toBe('Button');
  }
});

test('a text is as large as its letters, whatever its instance chooses and its component changes', async () => {
  const { editor, graph, ids } = openRichEditor();
  const source = layerNamed(graph, ids.plain, 'Label').id;
  const label = () => layerNamed(graph, ids.other, 'Label');
  /** How wide a text is by itself. */
  function widthOf(text: string, fontSize = label().fontSize): number {
    const { id } = graph.createNode('TEXT', ids.pageId, { fontWeight: label().fontWeight });
    editor.updateNodeWithUndo(id, { text, fontSize, textAutoResize: 'WIDTH_AND_HEIGHT' });
    return graph.getNode(id)?.width ?? 0;
  }
  for (const id of [source, layerNamed(graph, ids.bold, 'Label').id])
    editor.updateNodeWithUndo(id, { textAutoResize: 'WIDTH_AND_HEIGHT' });
  await settled();
  editor.setInstanceComponentProperty(ids.other, 'label', 'Buy it now');
  expect(label().width).toBeCloseTo(widthOf('Buy it now'));
  editor.updateNodeWithUndo(source, { fontSize: 40 });
  expect(label().width).toBeCloseTo(widthOf('Buy it now', 40));
  editor.addPropertyDefinition(ids.variants, 'Style', 'VARIANT', 'Plain');
  editor.setVariantPropertyValue(ids.bold, editor.getComponentSetPropertyDefs(ids.variants)[0].id, 'Bold');
  editor.switchInstanceVariant(ids.other, 'Style', 'Bold');
  expect([label().text, label().fontSize]).toEqual(['Buy it now', 14]);
  expect(label().width).toBeCloseTo(widthOf('Buy it now', 14));
});

test('a button with words of its own goes on fitting them when its component gets larger letters in an opened design', async () => {
  const { editor: first, graph: made, ids } = openRichEditor();
  const hugs = { layoutMode: 'HORIZONTAL', primaryAxisSizing: 'HUG', counterAxisSizing: 'HUG' } as const;
  const component = made.createNode('COMPONENT', ids.pageId, { name: 'Tag', paddingLeft: 20, ...hugs });
  const word = made.createNode('TEXT', component.id, { name: 'Word' });
  first.updateNodeWithUndo(word.id, { text: 'Buy', textAutoResize: 'WIDTH_AND_HEIGHT' });
  const row = made.createNode('FRAME', ids.pageId, { name: 'Tags', ...hugs });
  for (const text of ['Buy it now', 'Buy']) {
    const tag = made.getNode(first.createInstanceFromComponent(component.id, 0, 0, row.id) ?? '');
    first.updateNodeWithUndo(tag?.childIds[0] ?? '', { text });
  }
  await settled();

  const { graph } = readDesign(await serializeDesign(made));
  const editor = openEditor(graph);
  const tags = graph.getChildren(layerNamed(graph, graph.rootId, 'Tags').id);
  const widths = () => tags.map(({ width }) => width);
  const before = widths();
  const source = layerNamed(graph, layerNamed(graph, graph.rootId, 'Tag').id, 'Word');
  editor.updateNodeWithUndo(source.id, { fontSize: 40 });
  await settled();
  expect(widths()).toEqual(tags.map(({ id }) => 20 + layerNamed(graph, id, 'Word').width));
  expect(widths()[0]).toBeGreaterThan(2 * before[0]);
  expect(tags[1].x).toBe(widths()[0]);
  editor.undoAction();
  expect(widths()).toEqual(before);
});

test.each<[string, number, (scene: CommandScene) => void]>([
  [
    'an auto layout that is gone',
    200,
    ({ editor, ids }) => {
      editor.updateNodeWithUndo(ids.button, { layoutAlignSelf: 'STRETCH' });
      editor.select([ids.list]);
      editor.unframeSelection();
    },
  ],
  [
    'a group that follows a variable',
    12,
    ({ editor, graph, ids, variables }) => {
      graph.reparentNode(ids.button, ids.group);
      editor.bindVariable(ids.group, 'width', variables.gap);
    },
  ],
])('an instance stays as wide as it is by %s when its component changes', async (_, width, resize) => {
  const scene = openRichEditor();
  const { editor, graph, ids } = scene;
  resize(scene);
  const given = graph.getNode(ids.button)?.width;
  expect(given).toBeCloseTo(width, -1);
  editor.updateNodeWithUndo(ids.plain, { opacity: 0.5 });
  await settled();
  expect(graph.getNode(ids.button)).toMatchObject({ width: given, opacity: 0.5 });
});

test('layers lie at once as their component has them where an instance has its own auto layout no more, and as that lays them out, on every page', async () => {
  const { editor, graph, ids, otherPageId } = openRichEditor();
  const placesIn = (id: string) => graph.getChildren(id).map(({ x, y }) => [x, y]);
  editor.setLayoutMode(ids.other, 'VERTICAL');
  expect(placesIn(ids.other)).not.toEqual(placesIn(ids.plain));
  editor.setLayoutMode(ids.other, 'NONE');
  expect(placesIn(ids.other)).toEqual(placesIn(ids.plain));

  const card = graph.createNode('COMPONENT', ids.pageId, { name: 'Card' }).id;
  editor.createInstanceFromComponent(ids.plain, 0, 0, card);
  const shown = graph.createInstance(card, otherPageId)?.id ?? '';
  editor.setLayoutMode(ids.plain, 'VERTICAL');
  await settled();
  expect(placesIn(graph.getChildren(shown)[0].id)).toEqual(placesIn(ids.plain));
});

test('what lies in an instance that fills the slot of another one follows the edges of its frame at once', () => {
  const { editor, graph, ids } = openRichEditor();
  editor.updateNodeWithUndo(layerNamed(graph, ids.bold, 'Filler').id, { horizontalConstraint: 'STRETCH' });
  const slot = layerNamed(graph, ids.other, 'Slot').id;
  const filling = editor.createInstanceFromComponent(ids.bold, 0, 0, slot) ?? '';
  editor.updateNodeWithUndo(layerNamed(graph, filling, 'Slot').id, { width: 150 });
  expect(layerNamed(graph, filling, 'Filler').width).toBe(150);
});

test('a frame that becomes a group takes along what it holds, also in an instance that has it larger', async () => {
  const { editor, graph, ids } = openRichEditor();
  editor.updateNodeWithUndo(layerNamed(graph, ids.other, 'Slot').id, { width: 150 });
  await settled();
  expect(layerNamed(graph, ids.other, 'Filler').width).toBe(100);
  editor.convertLayerType(layerNamed(graph, ids.plain, 'Slot').id, 'GROUP');
  await settled();
  expect(layerNamed(graph, ids.other, 'Filler').width).toBe(150);
});

test('what grows in a component makes room in its instances at once, also in a design that was opened', async () => {
  const { graph: created, ids } = createRichDocument();
  const fills = [solid(1, 0, 0)];
  const hugs = { primaryAxisSizing: 'HUG', counterAxisSizing: 'HUG' } as const;
  const card = created.createNode('COMPONENT', ids.pageId, { name: 'Card', width: 400, height: 400 }).id;
  const row = created.createNode('FRAME', card, { name: 'Inner row', layoutMode: 'HORIZONTAL', ...hugs, fills }).id;
  const column = created.createNode('FRAME', row, { name: 'Column', layoutMode: 'VERTICAL', ...hugs }).id;
  const box = created.createNode('FRAME', column, { name: 'Box', layoutMode: 'VERTICAL', ...hugs, fills }).id;
  created.createNode('RECTANGLE', box, { name: 'Sign', width: 30, height: 30 });
  computeAllLayouts(created);
  created.createInstance(card, ids.pageId, { name: 'Shown' });
  const { graph } = readDesign(await serializeDesign(created));
  const editor = openEditor(graph);
  const named = (holder: string, name: string) => layerNamed(graph, layerNamed(graph, graph.rootId, holder).id, name);
  editor.updateNodeWithUndo(named('Card', 'Sign').id, { height: 80 });
  await settled();
  expect(['Inner row', 'Column', 'Box'].map((name) => named('Shown', name).height)).toEqual([80, 80, 80]);
});

test('what is pasted into the slot of an opened instance, which stands in a row, gets its place there', async () => {
  const { editor: first, graph: created, ids } = openRichEditor();
  // They keep their sizes.
  created.updateNode(ids.plain, { layoutMode: 'HORIZONTAL' });
  created.updateNode(layerNamed(created, ids.plain, 'Slot').id, { layoutMode: 'VERTICAL' });
  const row = created.createNode('FRAME', ids.pageId, { name: 'Shown', layoutMode: 'HORIZONTAL' }).id;
  const instance = created.createInstance(ids.plain, row)?.id ?? '';
  first.addInstanceToSlot(layerNamed(created, instance, 'Slot').id, ids.icon);
  const { graph } = readDesign(await serializeDesign(created));
  const editor = openEditor(graph);
  computeAllLayouts(graph);
  const slot = layerNamed(graph, layerNamed(graph, graph.rootId, 'Shown').id, 'Slot');
  editor.select([layerNamed(graph, graph.rootId, 'Star').id]);
  const { snapshot } = await editor.prepareCopy();
  editor.select([slot.id]);
  if (snapshot) editor.pasteSnapshot(snapshot);
  const [above, pasted] = graph.getChildren(slot.id).slice(-2);
  expect([pasted.name, pasted.x, pasted.y]).toEqual(['Star', above.x, above.y + above.height]);
});

test('a text keeps its words when its property and the way it grows change together', () => {
  const { editor, graph, ids } = openRichEditor();
  editor.setInstanceComponentProperty(ids.other, 'label', 'Buy');
  const label = layerNamed(graph, ids.other, 'Label');
  editor.updateNodeWithUndo(label.id, { text: 'Sell', textAutoResize: 'WIDTH_AND_HEIGHT' });
  expect([label.text, graph.getNode(ids.other)?.componentPropertyAssignments.label]).toEqual(['Sell', 'Sell']);
});

test('all texts that show what an instance says have the size of its words: typed into one of them, or back in a slot', async () => {
  const { editor, graph, ids } = openRichEditor();
  const label = layerNamed(graph, ids.plain, 'Label');
  editor.updateNodeWithUndo(label.id, { textAutoResize: 'WIDTH_AND_HEIGHT' });
  editor.duplicateNode(label, layerNamed(graph, ids.plain, 'Slot').id, { name: 'Second' });
  await settled();
  const sizes = () => ['Label', 'Second'].map((name) => layerNamed(graph, ids.other, name).width);
  editor.updateNodeWithUndo(layerNamed(graph, ids.other, 'Label').id, { text: 'Much longer words' });
  const [width] = sizes();
  expect(sizes()).toEqual([width, width]);
  const slot = layerNamed(graph, ids.other, 'Slot').id;
  editor.clearSlot(slot);
  editor.resetSlot(slot);
  expect(sizes()).toEqual([width, width]);
});

test('a text keeps its size when it becomes a property', () => {
  const { editor, graph, ids } = openRichEditor();
  const { id } = graph.createNode('TEXT', ids.plain, { text: 'Buy', width: 90, textAutoResize: 'WIDTH_AND_HEIGHT' });
  editor.exposeComponentProperty(id, 'TEXT', 'Words');
  expect(graph.getNode(id)?.width).toBe(90);
});

test('a text keeps its right edge in instances where the variable for its width leads nowhere', async () => {
  const { editor, graph, ids, variables } = openRichEditor();
  const source = layerNamed(graph, ids.plain, 'Label');
  editor.updateNodeWithUndo(source.id, { textAutoResize: 'WIDTH_AND_HEIGHT', textAlignHorizontal: 'RIGHT' });
  editor.bindVariable(source.id, 'width', variables.wideGap);
  editor.removeVariable(variables.gap);
  await settled();
  const texts = [source, layerNamed(graph, ids.other, 'Label')];
  const edges = () => texts.map(({ x, width }) => Math.round(x + width));
  const before = edges();
  editor.updateNodeWithUndo(source.id, { text: 'Much longer than before' });
  await settled();
  expect(edges()).toEqual(before);
});

test('what was an instance of another variant no longer follows what instances of the variant around it choose', async () => {
  const { editor, graph, ids } = openRichEditor();
  editor.setInstanceComponentProperty(ids.other, 'label', 'Buy');
  editor.select([editor.createInstanceFromComponent(ids.bold, 0, 0, ids.plain) ?? '']);
  await settled();
  editor.detachInstance();
  await settled();
  const texts = graph.flattenTree(ids.other).flatMap(({ node: { type, text } }) => (type === 'TEXT' ? text : []));
  expect(texts).toEqual(['Buy', 'OK']);
});

test('a set whose width follows a variable has room for another variant, and keeps it', () => {
  const { editor, graph, variables, setId, variants } = openSet();
  editor.bindVariable(setId, 'width', variables.gap);
  editor.duplicateVariant(variants[0]);
  const width = graph.getNode(setId)?.width;
  editor.refreshVariables({ variables: graph.variables.keys() });
  expect([width === 12, graph.getNode(setId)?.width]).toEqual([false, width]);
});

test('a paragraph in an instance is as high as its lines where a variable gives it another width than in the component', async () => {
  const { editor, graph, ids, variables } = openRichEditor();
  const source = layerNamed(graph, ids.plain, 'Label');
  editor.updateNodeWithUndo(source.id, { textAutoResize: 'HEIGHT', width: 200, text: 'Many words in a narrow box' });
  await settled();
  const label = layerNamed(graph, ids.other, 'Label');
  editor.bindVariable(label.id, 'width', variables.gap);
  const { height } = label;
  editor.renameNode(ids.plain, 'Style=Other');
  await settled();
  expect([height > source.height, label.height]).toEqual([true, height]);
});

test('a text in an instance lies at once where its component has it when the component between them is deleted', async () => {
  const { editor, graph, ids } = openRichEditor();
  const source = layerNamed(graph, ids.plain, 'Label');
  editor.updateNodeWithUndo(source.id, { textAutoResize: 'WIDTH_AND_HEIGHT', textAlignHorizontal: 'RIGHT' });
  const card = graph.createNode('COMPONENT', ids.pageId, { name: 'Card' }).id;
  const inner = editor.createInstanceFromComponent(ids.plain, 0, 0, card) ?? '';
  editor.setInstanceComponentProperty(inner, 'label', 'Much longer than before');
  const shown = editor.createInstanceFromComponent(card, 0, 500, ids.pageId) ?? '';
  const label = layerNamed(graph, shown, 'Label');
  editor.updateNodeWithUndo(label.id, { textAutoResize: 'NONE', width: 300 });
  const before = label.x;
  editor.deleteNodes([card]);
  expect([label.x, before < source.x]).toEqual([source.x, true]);
  editor.undoAction();
  expect(label.x).toBe(before);
});

test('a vector in an instance is drawn as wide as a variable makes it there, also after its component has changed', async () => {
  const { editor, graph, ids, variables } = openRichEditor();
  const corners = [0, 40].map((x) => ({ x, y: x }));
  const line = { start: 0, end: 1, tangentStart: { x: 0, y: 0 }, tangentEnd: { x: 0, y: 0 } };
  const vectorNetwork = { vertices: corners, segments: [line], regions: [] };
  const { id } = graph.createNode('VECTOR', ids.plain, { name: 'Line', width: 40, height: 40, vectorNetwork });
  editor.bindVariable(id, 'width', variables.gap);
  editor.updateVariableValue(variables.gap, variables.dark, 30);
  const shown = layerNamed(graph, ids.button, 'Line');
  editor.updateNodeWithUndo(id, { opacity: 0.5 });
  await settled();
  expect([graph.getNode(id)?.width, shown.width, shown.vectorNetwork?.vertices[1].x]).toEqual([30, 12, 12]);
});

test('what was changed in an instance within another one stays when it is detached in the component', async () => {
  const { editor, graph, ids } = openRichEditor();
  const card = graph.createNode('COMPONENT', ids.pageId, { name: 'Card' }).id;
  const inner = editor.createInstanceFromComponent(ids.plain, 0, 0, card) ?? '';
  const shown = editor.createInstanceFromComponent(card, 0, 500, ids.pageId) ?? '';
  const [label, slot] = ['Label', 'Slot'].map((name) => layerNamed(graph, shown, name));
  editor.updateNodeWithUndo(label.id, { text: 'Buy', opacity: 0.5 });
  editor.updateNodeWithUndo(slot.id, { width: 70 });
  editor.select([inner]);
  editor.detachInstance();
  await settled();
  expect([label.text, label.opacity, slot.width]).toEqual(['Buy', 0.5, 70]);
});

test('what an instance within another one says and hides by properties alone stays when it is detached in the component', async () => {
  const { editor, graph, ids } = openRichEditor();
  const card = graph.createNode('COMPONENT', ids.pageId, { name: 'Card' }).id;
  const inner = editor.createInstanceFromComponent(ids.plain, 0, 0, card) ?? '';
  const shown = editor.createInstanceFromComponent(card, 0, 500, ids.pageId) ?? '';
  // Files can say what it chose without changes of the layers that show it.
  const [{ id }] = graph.getChildren(shown);
  graph.updateNode(id, { componentPropertyAssignments: { label: 'Buy', 'has icon': 'false' } });
  graph.syncInstances(card);
  const [label, icon] = ['Label', 'Icon'].map((name) => layerNamed(graph, shown, name));
  expect([label.text, icon.visible]).toEqual(['Buy', false]);
  editor.select([inner]);
  editor.detachInstance();
  await settled();
  expect([graph.getNode(id)?.type, label.text, icon.visible]).toEqual(['FRAME', 'Buy', false]);
});

test('a component that was chosen for a place in another one stays there when that is detached in the component, also in the file', async () => {
  const { editor, graph, ids } = openRichEditor();
  const card = graph.createNode('COMPONENT', ids.pageId, { name: 'Card' }).id;
  const inner = editor.createInstanceFromComponent(ids.plain, 0, 0, card) ?? '';
  const shown = editor.createInstanceFromComponent(card, 0, 500, ids.pageId) ?? '';
  const id = editor.exposeComponentProperty(inner, 'INSTANCE_SWAP', 'Picture') ?? '';
  await settled();
  editor.setInstanceComponentProperty(shown, id, ids.icon);
  await settled();
  editor.select([inner]);
  editor.detachInstance();
  await settled();
  const { graph: opened } = readDesign(await serializeDesign(graph));
  const picturesIn = (design: SceneGraph) =>
    design
      .getInstances(layerNamed(design, design.rootId, 'Card').id)
      .flatMap(({ id }) => design.getChildren(id))
      .map(({ type, width, childIds }) => [type, width, design.getNodes(childIds).map(({ name }) => name)]);
  expect(picturesIn(graph)).toEqual([['INSTANCE', graph.getNode(ids.icon)?.width, ['Shape']]]);
  expect(picturesIn(opened)).toEqual(picturesIn(graph));
});

test.each<[string, (scene: CommandScene, nestedId: string) => void]>([
  [
    'another variant with words of its own',
    ({ editor, graph }, nestedId) => {
      editor.switchInstanceVariant(nestedId, 'Style', 'Bold');
      editor.updateNodeWithUndo(layerNamed(graph, nestedId, 'Label').id, { text: 'Buy' });
    },
  ],
  ['another component', ({ graph, ids }, nestedId) => graph.swapInstanceComponent(nestedId, ids.icon)],
  ['other words', ({ editor }, nestedId) => editor.setInstanceComponentProperty(nestedId, 'label', 'Buy')],
])(
  'instances within one and two others keep %s when their component detaches them in an opened design, and once more in its file',
  async (_, change) => {
    const scene = openRichEditor();
    const { editor, graph, ids } = scene;
    const [card, screen] = ['Card', 'Screen'].map((name) => graph.createNode('COMPONENT', ids.pageId, { name }).id);
    editor.createInstanceFromComponent(ids.plain, 0, 0, card);
    editor.createInstanceFromComponent(card, 0, 0, screen);
    const shown = [card, screen].map((id) => editor.createInstanceFromComponent(id, 0, 500, ids.pageId) ?? '');
    const [inCard] = graph.getChildren(shown[0]);
    const [inScreen] = graph.getChildren(graph.getChildren(shown[1])[0].id);
    for (const { id } of [inCard, inScreen]) change(scene, id);
    await settled();
    const { graph: opened } = readDesign(await serializeDesign(graph));
    const later = openEditor(opened);
    later.select([opened.getChildren(layerNamed(opened, opened.rootId, 'Card').id)[0].id]);
    later.detachInstance();
    await settled();
    const layersOn = (design: SceneGraph) =>
      design
        .getChildren(design.getPages()[0].id)
        .slice(-2)
        .flatMap(({ id }) => design.flattenTree(id))
        .map(({ node: { type, name, text, width, fills } }) => ({ type, name, text, width, fills }));
    const saved = readDesign(await serializeDesign(opened));
    expect(layersOn(opened)).toEqual(
      layersOn(graph).map((layer) => expect.objectContaining({ name: layer.name, text: layer.text })),
    );
    expect(layersOn(saved.graph)).toEqual(layersOn(opened));
    expect(saved.warnings).toEqual([]);
  },
);

test('an instance in a card goes on lying there as in the other cards once it shows another variant', async () => {
  const { editor, graph, ids } = openRichEditor();
  const layoutMode = 'VERTICAL';
  const card = graph.createNode('COMPONENT', ids.pageId, { name: 'Card', width: 300, layoutMode }).id;
  const inner = editor.createInstanceFromComponent(ids.plain, 0, 0, card) ?? '';
  editor.updateNodeWithUndo(inner, { layoutAlignSelf: 'STRETCH', visible: false });
  const shown = editor.createInstanceFromComponent(card, 0, 500, ids.pageId) ?? '';
  editor.switchInstanceVariant(graph.getChildren(shown)[0].id, 'Style', 'Bold');
  await settled();
  const { graph: opened } = readDesign(await serializeDesign(graph));
  const places = [graph, opened].map((design) => {
    const later = openEditor(design);
    const [{ id }] = design.getChildren(layerNamed(design, design.rootId, 'Card').id);
    later.updateNodeWithUndo(id, { layoutAlignSelf: 'AUTO', visible: true });
    const copy = design.getChildren(design.getPages()[0].id).at(-1);
    return design
      .getChildren(copy?.id ?? '')
      .map(({ name, layoutAlignSelf, visible }) => ({ name, layoutAlignSelf, visible }));
  });
  const place = { name: 'Button', layoutAlignSelf: 'AUTO', visible: true };
  expect(places).toEqual([[place], [place]]);
});

test('what was changed in an instance within another one stays when its component groups these layers', async () => {
  const { editor, graph, ids } = openRichEditor();
  const card = graph.createNode('COMPONENT', ids.pageId, { name: 'Card' }).id;
  editor.createInstanceFromComponent(ids.plain, 0, 0, card);
  const shown = editor.createInstanceFromComponent(card, 0, 500, ids.pageId) ?? '';
  const label = layerNamed(graph, shown, 'Label');
  editor.updateNodeWithUndo(label.id, { opacity: 0.5 });
  editor.select([layerNamed(graph, ids.plain, 'Label').id]);
  editor.groupSelected();
  await settled();
  expect(layerNamed(graph, shown, 'Label')).toBe(label);
  expect([graph.parentOf(label)?.type, label.opacity]).toEqual(['GROUP', 0.5]);
});

test.each<[string, (scene: CommandScene, instanceId: string) => void]>([
  ['is detached', ({ editor }) => editor.detachInstance()],
  ['shows another variant', ({ editor }, instanceId) => editor.switchInstanceVariant(instanceId, 'Style', 'Bold')],
])(
  'what was put into the slot of an instance within another one stays when that %s in the component',
  async (_, change) => {
    const scene = openRichEditor();
    const { editor, graph, ids } = scene;
    const card = graph.createNode('COMPONENT', ids.pageId, { name: 'Card' }).id;
    const inner = editor.createInstanceFromComponent(ids.plain, 0, 0, card) ?? '';
    const [filled, other] = [500, 900].map((y) => editor.createInstanceFromComponent(card, 0, y, ids.pageId) ?? '');
    const slot = layerNamed(graph, filled, 'Slot').id;
    editor.clearSlot(slot);
    const icon = editor.addInstanceToSlot(slot, ids.icon);
    editor.select([inner]);
    change(scene, inner);
    await settled();
    const opened = readDesign(await serializeDesign(graph)).graph;
    const page = opened.getPages()[0];
    const contents = [
      ...[filled, other].map((id) => graph.getChildren(layerNamed(graph, id, 'Slot').id)),
      ...opened
        .getChildren(page.id)
        .slice(-2)
        .map(({ id }) => opened.getChildren(layerNamed(opened, id, 'Slot').id)),
    ];
    expect(contents.map(([{ name }, ...others]) => [name, others.length])).toEqual([
      ['Icon', 0],
      ['Filler', 0],
      ['Icon', 0],
      ['Filler', 0],
    ]);
    expect(contents[0][0].id).toBe(icon);
  },
);

test('an instance of a deleted component no longer follows the one in another component once what lies around it is detached', () => {
  const { editor, graph, ids } = openRichEditor();
  const card = graph.createNode('COMPONENT', ids.pageId, { name: 'Card' }).id;
  editor.createInstanceFromComponent(ids.plain, 0, 0, card);
  const shown = editor.createInstanceFromComponent(card, 0, 500, ids.pageId) ?? '';
  editor.deleteNodes([ids.plain]);
  editor.select([shown]);
  editor.detachInstance();
  expect(graph.getChildren(shown).map(({ componentId }) => componentId)).toEqual([ids.plain]);
});

test('a text that its component gets later is as wide as its letters in instances within instances, too', async () => {
  const { editor, graph, ids } = openRichEditor();
  const card = graph.createNode('COMPONENT', ids.pageId, { name: 'Card' }).id;
  const inner = editor.createInstanceFromComponent(ids.plain, 0, 0, card) ?? '';
  editor.setInstanceComponentProperty(inner, 'label', 'Much longer than before');
  const shown = editor.createInstanceFromComponent(card, 0, 500, ids.pageId) ?? '';
  const { id } = layerNamed(graph, ids.plain, 'Label');
  editor.updateNodeWithUndo(id, { textAutoResize: 'WIDTH_AND_HEIGHT' });
  editor.select([id]);
  editor.duplicateSelected();
  await settled();
  const widthsIn = (holder: string) =>
    graph.flattenTree(holder).flatMap(({ node }) => (node.name === 'Label' ? Math.round(node.width) : []));
  const [width, ...others] = [...widthsIn(inner), ...widthsIn(shown)];
  expect([width > widthsIn(ids.plain)[0], others]).toEqual([true, [width, width, width]]);
});

test.each([
  ['LEFT', 0, 0],
  ['CENTER', 0.5, 0],
  ['RIGHT', 1, 0],
  ['RIGHT', 1, 90],
] as const)(
  'a text with the alignment %s keeps that place whatever makes it wider or narrower: %s of its width, turned by %s°',
  async (textAlignHorizontal, share, rotation) => {
    const { editor, graph, ids, variables } = openRichEditor();
    const source = layerNamed(graph, ids.plain, 'Label');
    editor.updateNodeWithUndo(source.id, { textAutoResize: 'WIDTH_AND_HEIGHT', text: 'Live version', rotation });
    editor.updateNodeWithUndo(source.id, { textAlignHorizontal });
    await settled();
    /** Along the line of the letters, to a hundredth. */
    const fixedPoint = ({ id }: DesignNode) => {
      const node = graph.getNode(id) ?? never();
      const [x, y] = Matrix2D.mapPoints(getLocalMatrix(node), [node.width * share, 0]);
      return [Math.round(x * 100), Math.round(y * 100)];
    };
    const place = fixedPoint(source);
    const label = layerNamed(graph, ids.other, 'Label');
    const widths = new Set([label.width]);
    const staysAfter = async (act: () => unknown) => {
      act();
      await settled();
      expect([source, label].map(fixedPoint)).toEqual([place, place]);
      widths.add(label.width);
    };
    await staysAfter(() => editor.updateNodeWithUndo(label.id, { text: 'Live' }));
    await staysAfter(() => editor.renameNode(ids.plain, 'Style=Other'));
    await staysAfter(() => editor.updateNodeWithUndo(source.id, { fontSize: 30 }));
    await staysAfter(() => editor.setInstanceComponentProperty(ids.other, 'label', 'At once'));
    await staysAfter(() => editor.bindVariable(label.id, 'text', variables.label));
    expect(widths.size).toBe(5);
    const copy = layerNamed(graph, graph.cloneTree(ids.other, ids.pageId)?.id ?? '', 'Label');
    await staysAfter(() => editor.renameNode(ids.plain, 'Style=Third'));
    expect(fixedPoint(copy)).toEqual(place);
  },
);

test('a layer that follows a property is hidden with all others that do, in the component and in an instance', async () => {
  const { editor, graph, ids } = openRichEditor();
  const linked = ['Icon', 'Label'];
  const shown = (id: string) => linked.map((name) => layerNamed(graph, id, name).visible);
  editor.bindComponentProperty(layerNamed(graph, ids.plain, 'Label').id, 'VISIBLE', 'has icon');
  editor.updateNodeWithUndo(ids.plain, { layoutMode: 'VERTICAL', primaryAxisSizing: 'HUG' });
  await settled();
  const { height } = graph.getNode(ids.other) ?? never();
  editor.toggleNodeVisibility(layerNamed(graph, ids.other, 'Icon').id);
  expect([shown(ids.other), shown(ids.button)]).toEqual([
    [false, false],
    [true, true],
  ]);
  expect(graph.getNode(ids.other)?.height).toBeLessThan(height);
  editor.toggleNodeVisibility(layerNamed(graph, ids.plain, 'Label').id);
  expect([shown(ids.plain), shown(ids.button)]).toEqual([
    [false, false],
    [false, false],
  ]);
  const [hasIcon] = editor.getInstanceComponentPropertyDefinitions(ids.button).filter(({ id }) => id === 'has icon');
  expect(hasIcon.defaultValue).toBe('false');
});

test('variants share a part, but lose it one by one, with what their own instances have in it', () => {
  const { editor, graph, ids } = openRichEditor();
  editor.setBehaviour(ids.variants, { kind: 'button', booleans: {}, texts: {}, numbers: {}, parts: {} });
  const part = editor.addBehaviourPart(ids.variants, 'icon', 'Part') ?? '';
  const namesInPart = [ids.plain, ids.bold].map((id) => {
    const frame = layerNamed(graph, editor.createInstanceFromComponent(id, 0, 0) ?? '', 'Part').id;
    editor.addInstanceToSlot(frame, ids.icon);
    return () => graph.getChildren(frame).map(({ name }) => name);
  });
  editor.removeSlot(ids.plain, part);
  expect(namesInPart.map((names) => names())).toEqual([[], ['Icon']]);
});

test('a set without variants keeps its size, and no property is there twice', () => {
  const { editor, graph, ids } = openRichEditor();
  const [tone, size] = ['Tone', 'Size'].map((name) => editor.addPropertyDefinition(ids.variants, name) ?? '');
  expect(editor.reorderPropertyDefinitions(ids.variants, [size, tone, tone])).toBe(false);
  editor.select([ids.plain, ids.bold]);
  editor.deleteSelected();
  editor.setBehaviour(ids.variants, { kind: 'button', booleans: {}, texts: {}, numbers: {}, parts: {} });
  expect([editor.addBehaviourStates(ids.variants), graph.getNode(ids.variants)?.width]).toEqual([
    expect.any(String),
    300,
  ]);
});

test('no component comes to lie in another one or in an instance: files couldn’t hold it', () => {
  const { editor, graph, ids } = openRichEditor();
  const slot = layerNamed(graph, ids.other, 'Slot').id;
  for (const id of [ids.section, ids.shape, layerNamed(graph, slot, 'Filler').id]) {
    editor.select([id]);
    editor.createComponentFromSelection();
  }
  for (const place of [slot, ids.plain]) editor.reorderChildWithUndo(ids.icon, place, 0);
  expect([graph.getNode(ids.icon)?.parentId, editor.undo.canUndo]).toEqual([ids.section, false]);
});

test('a variant takes the values that its new name says, also where the names of properties have commas and equals signs', () => {
  const { editor, graph, ids } = openRichEditor();
  editor.addPropertyDefinition(ids.variants, 'Size, max', 'VARIANT', 'L');
  editor.addPropertyDefinition(ids.variants, 'a=b', 'VARIANT', '1');
  editor.renameNode(ids.plain, 'Size, max=XL, a=b=1, 2');
  expect(graph.getNode(ids.plain)?.componentPropertyValues).toMatchObject({ 'Size, max': 'XL', 'a=b': '1, 2' });
});

test('a copy beside a slot is none, and without its slot an instance shows what its component does', () => {
  const { editor, graph, ids } = openRichEditor();
  const [inComponent, slot] = [ids.plain, ids.other].map((id) => layerNamed(graph, id, 'Slot').id);
  editor.select([inComponent]);
  editor.duplicateSelected();
  expect(graph.getNode([...editor.state.selectedIds][0])?.componentPropertyReferences).toEqual([]);
  editor.addInstanceToSlot(slot, ids.icon);
  editor.removeSlot(ids.plain, 'slot Plain');
  expect(graph.getChildren(slot).map(({ name }) => name)).toEqual(['Filler']);
});

test('a slot that comes from a variant to where its property has one already is a frame like any other', () => {
  const { editor, graph, ids } = openRichEditor();
  const copy = editor.duplicateVariant(ids.plain) ?? '';
  const instance = editor.createInstanceFromComponent(copy, 0, 0, ids.plain) ?? '';
  const slots = [ids.plain, instance, copy].map((id) => layerNamed(graph, id, 'Slot'));
  editor.select([instance]);
  editor.detachInstance();
  editor.reorderChildWithUndo(slots[2].id, slots[0].id, 0);
  expect(slots.map(getSlotPropertyId)).toEqual(['slot Plain', undefined, undefined]);
});

test('what an instance has put into a slot follows no property, and holds no other slot', async () => {
  const { editor, graph, ids } = openRichEditor();
  editor.bindComponentProperty(layerNamed(graph, ids.plain, 'Filler').id, 'VISIBLE', 'has icon');
  await settled();
  const slot = layerNamed(graph, ids.other, 'Slot').id;
  editor.addInstanceToSlot(slot, ids.icon);
  editor.toggleNodeVisibility(layerNamed(graph, slot, 'Filler').id);
  expect(['Filler', 'Icon'].map((name) => layerNamed(graph, ids.other, name).visible)).toEqual([false, true]);
  const other = layerNamed(graph, ids.bold, 'Slot');
  editor.duplicateNode(other, slot, { name: 'Copy' });
  editor.reorderChildWithUndo(other.id, slot, 0);
  for (const name of ['Copy', 'Slot']) expect(layerNamed(graph, slot, name).componentPropertyReferences).toEqual([]);
});

test('an instance lies beside its component, also in a turned frame, and never in itself', () => {
  const { editor, graph, ids } = openRichEditor();
  const boundsOf = (id: string) => getNodeSpace(graph).bounds(graph.getNode(id) ?? never());
  const instance = editor.createInstanceFromComponent(ids.icon, undefined, undefined, ids.group) ?? '';
  const { x, y, width } = boundsOf(ids.icon);
  expect(boundsOf(instance).x).toBeCloseTo(x + width + 40);
  expect(boundsOf(instance).y).toBeCloseTo(y);
  expect(editor.createInstanceFromComponent(ids.icon, 0, 0, ids.icon)).toBeNull();
});

test('an instance leads to its component, which shows in the middle of its page', async () => {
  const { editor, graph, otherPageId } = openRichEditor();
  const component = graph.createNode('COMPONENT', otherPageId, { x: 5000, y: 3000, width: 40, height: 20 }).id;
  const moved = vi.fn();
  editor.onEditorEvent('viewport:changed', moved);
  editor.select([editor.createInstanceFromComponent(component, 0, 0) ?? '']);
  await editor.goToMainComponent();
  expect([editor.state.currentPageId, ...editor.state.selectedIds]).toEqual([otherPageId, component]);
  expect(editor.screenToCanvas(400, 300)).toEqual({ x: 5020, y: 3010 });
  expect(moved).toHaveBeenCalledOnce();
  expect(editor.renderer?.flashes.hasActiveFlashes).toBe(true);
});

function never(): never {
  throw new Error('The layer is missing.');
}

test('a component can hold one that has an instance of it in a slot somewhere, also in the saved file', async () => {
  const { editor, graph, ids } = openRichEditor();
  editor.addInstanceToSlot(layerNamed(graph, ids.other, 'Slot').id, ids.bold);
  editor.createInstanceFromComponent(ids.plain, 0, 0, ids.bold);
  await settled();
  const { graph: saved } = readDesign(await serializeDesign(graph));
  const namesIn = (each: SceneGraph) =>
    each.flattenTree(layerNamed(each, each.rootId, 'Group').id).map(({ node }) => node.name);
  expect(namesIn(saved)).toEqual(namesIn(graph));
});

test('what an instance has put into a slot stays there when the component gets another slot around that', async () => {
  const { editor, graph, ids } = openRichEditor();
  const slots = [ids.other, ids.button].map((id) => layerNamed(graph, id, 'Slot').id);
  for (const id of slots) editor.addInstanceToSlot(id, ids.icon);
  editor.select(['Label', 'Slot'].map((name) => layerNamed(graph, ids.plain, name).id));
  editor.createSlot();
  await settled();
  const placeOf = (id: string) => [
    graph.parentOf(graph.getNode(id) ?? never())?.type,
    graph.getChildren(id).map(({ name }) => name),
  ];
  expect(slots.map(placeOf)).toEqual(slots.map(() => ['FRAME', ['Filler', 'Icon']]));
});

test('a text that has left its component for the slot of an instance keeps its own words in the file', async () => {
  const { editor: first, graph: created, ids } = openRichEditor();
  first.updateNodeWithUndo(layerNamed(created, ids.other, 'Label').id, { text: 'Buy' });
  const { graph } = readDesign(await serializeDesign(created));
  const editor = openEditor(graph);
  const slot = layerNamed(graph, layerNamed(graph, graph.rootId, 'Group').id, 'Slot').id;
  const component = [...graph.getAllNodes()].find(({ type, name }) => type === 'COMPONENT' && name === 'Style=Plain');
  editor.reorderChildWithUndo(layerNamed(graph, component?.id ?? '', 'Label').id, slot, 0);
  await settled();
  const { graph: saved } = readDesign(await serializeDesign(graph));
  const textsIn = (each: SceneGraph) =>
    each.flattenTree(layerNamed(each, each.rootId, 'Group').id).flatMap(({ node }) => node.text || []);
  expect([textsIn(graph), textsIn(saved)]).toEqual([['OK'], ['OK']]);
});

test('what was typed in an instance stays, also in the file, when its component is deleted, whose words a variable gives', async () => {
  const { editor, graph, ids, variables } = openRichEditor();
  const card = graph.createNode('COMPONENT', ids.pageId, { name: 'Card' }).id;
  const inner = editor.createInstanceFromComponent(ids.plain, 0, 0, card) ?? '';
  const shown = editor.createInstanceFromComponent(card, 0, 500, ids.pageId) ?? '';
  editor.updateNodeWithUndo(shown, { name: 'Shown' });
  editor.updateNodeWithUndo(layerNamed(graph, shown, 'Label').id, { text: 'Buy' });
  editor.bindVariable(layerNamed(graph, inner, 'Label').id, 'text', variables.label);
  await settled();
  const next = openEditor(readDesign(await serializeDesign(graph)).graph);
  next.deleteNodes([layerNamed(next.graph, next.graph.rootId, 'Card').id]);
  const { graph: opened } = openEditor(readDesign(await serializeDesign(next.graph)).graph);
  await settled();
  expect(layerNamed(opened, layerNamed(opened, opened.rootId, 'Shown').id, 'Label').text).toBe('Buy');
});

test('what is changed in an instance whose component was deleted stays when the design is opened again', async () => {
  const { editor, graph, ids } = openRichEditor();
  editor.setInstanceComponentProperty(ids.other, 'label', 'Buy');
  editor.setInstanceComponentProperty(ids.other, 'has icon', 'true');
  editor.deleteNodes([ids.plain]);
  const { graph: opened } = readDesign(await serializeDesign(graph));
  const next = openEditor(opened);
  const instance = layerNamed(opened, layerNamed(opened, opened.rootId, 'Group').id, 'Style=Plain').id;
  const [label, icon] = ['Label', 'Icon'].map((name) => layerNamed(opened, instance, name));
  next.updateNodeWithUndo(label.id, { text: 'Sell' });
  next.toggleNodeVisibility(icon.id);
  opened.syncInstance(instance);
  expect([label.text, icon.visible]).toEqual(['Sell', false]);
});

test('texts of an instance that show one property still go together when its component is deleted', async () => {
  const { editor, graph, ids } = openRichEditor();
  const { componentPropertyReferences } = layerNamed(graph, ids.plain, 'Label');
  graph.createNode('TEXT', ids.plain, { name: 'Shadow', text: 'OK', componentPropertyReferences });
  await settled();
  editor.setInstanceComponentProperty(ids.other, 'label', 'Buy');
  editor.deleteNodes([ids.plain]);
  editor.updateNodeWithUndo(layerNamed(graph, ids.other, 'Label').id, { text: 'Sell' });
  expect(['Label', 'Shadow'].map((name) => layerNamed(graph, ids.other, name).text)).toEqual(['Sell', 'Sell']);
});

test('variants that have their set’s properties under ids of their own offer each once, and keep what was chosen', () => {
  const { editor, graph, ids, setId, variants, kind } = openSet();
  const label = (id: string) => ({ id, name: 'Label', type: 'TEXT', defaultValue: 'OK' }) as const;
  graph.updateNode(setId, { componentPropertyDefinitions: [label('9:0'), kind] });
  for (const [k, id] of variants.entries()) {
    const { id: propertyId } = label(`9:${k + 1}`);
    graph.updateNode(id, { componentPropertyDefinitions: [label(propertyId)] });
    graph.createNode('TEXT', id, { text: 'OK', componentPropertyReferences: [{ propertyId, field: 'TEXT' }] });
  }
  const instance = graph.createInstance(variants[0], ids.pageId)?.id ?? '';
  const text = () => graph.getChildren(instance)[0].text;
  const choose = (words: string) => {
    const [first, ...others] = editor.getInstanceComponentPropertyDefinitions(instance);
    expect(others.map(({ name }) => name)).toEqual([kind.name]);
    editor.setInstanceComponentProperty(instance, first.id, words);
  };
  choose('Buy');
  expect(text()).toBe('Buy');
  editor.switchInstanceVariant(instance, kind.name, 'Secondary');
  expect(text()).toBe('Buy');
  choose('Sell');
  editor.switchInstanceVariant(instance, kind.name, 'Primary');
  expect(text()).toBe('Sell');
});
