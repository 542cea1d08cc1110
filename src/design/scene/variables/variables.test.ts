/*
 * Checks how variables give their values to nodes, from resolving modes and aliases to applying
 * them to fields, paints, strokes and characters. Most tests change a graph, call
 * applyBoundVariables and then read the nodes, since binding and applying are separate steps here.
 * Those about instances also synchronise them with their component, often after a further change
 * to the component, to tell a value that the instance keeps from one that it takes over. Small
 * graphs are built with createVariable, larger ones come from createRichDocument.
 */
import { expect, test } from 'vitest';
import { setInstancePropertyValue } from '../components/componentProperties';
import { SceneGraph } from '../document/SceneGraph';
import type { DesignNode } from '../nodes/DesignNode';
import { createSourceMetadata } from '../nodes/SourceMetadata';
import { createRichDocument, solid } from '../testing/createRichDocument';
import { layerNamed } from '../testing/layerNamed';
import { applyBoundVariables, usersOfVariables } from './applyBoundVariables';
import { boundPaintColors } from './boundValues';
import { remapTextRunReferences } from './textRunReferences';
import type { VariableValue } from './Variable';
import { variableValueToText } from './variableValueToText';

/** A variable with one value for each mode of its collection. */
function createVariable(graph: SceneGraph, ...values: VariableValue[]) {
  const { id: collectionId, defaultModeId } = graph.createCollection('Collection');
  const { id } = graph.createVariable('Variable', 'FLOAT', collectionId, values[0]);
  // Modes are listed in the order of the values, so that modes[1] belongs to the second value; the
  // tests pick modes by that index.
  const modes = [
    defaultModeId,
    ...values.slice(1).map((_, k) => graph.createMode(collectionId, `Mode ${k + 2}`) ?? ''),
  ];
  const variable = graph.variables.get(id);
  // Stored again under its own id, now with a value for each mode.
  if (variable)
    graph.addVariable({ ...variable, valuesByMode: Object.fromEntries(modes.map((mode, k) => [mode, values[k]])) });
  return { id, collectionId, modes };
}

test('a value is that of the mode, or else of the default mode', () => {
  const graph = new SceneGraph();
  const { id, collectionId, modes } = createVariable(graph, 1, 2);
  // The mode named gone has no value, so the third answer is the default one, 1.
  expect([graph.resolveVariable(id), graph.resolveVariable(id, modes[1]), graph.resolveVariable(id, 'gone')]).toEqual([
    1, 2, 1,
  ]);
  graph.setActiveMode(collectionId, modes[1]);
  expect(graph.resolveNumberVariable(id)).toBe(2);
  // A number is no colour, and an unknown id has no value; both give undefined instead of
  // throwing.
  expect([graph.resolveColorVariable(id), graph.resolveVariable('gone')]).toEqual([undefined, undefined]);
});

test('aliases lead on, in the default mode of other collections, and nowhere in a circle', () => {
  const graph = new SceneGraph();
  const target = createVariable(graph, 1, 2);
  const alias = createVariable(graph, { aliasId: target.id }, { aliasId: target.id });
  // The target's active mode would give 2. The alias passes its own mode on, which the target
  // doesn't know, so the target's default value 1 is expected.
  graph.setActiveMode(target.collectionId, target.modes[1]);
  expect(graph.resolveVariable(alias.id, alias.modes[1])).toBe(1);
  // This alias points to an id that doesn't exist yet; the variable stored as back below closes
  // the circle.
  const circle = createVariable(graph, { aliasId: 'back' });
  const back = graph.createVariable('Back', 'FLOAT', circle.collectionId, { aliasId: circle.id });
  graph.addVariable({ ...back, id: 'back' });
  expect(graph.resolveVariable(circle.id)).toBeUndefined();
});

test('what took its values from a removed variable has them itself, mode by mode', () => {
  const graph = new SceneGraph();
  const { id, collectionId, modes } = createVariable(graph, 1, 2);
  // The follower shares the collection of its source and so has both modes, while the next
  // variable lies in another collection with a single mode.
  const follower = graph.createVariable('Follower', 'FLOAT', collectionId, { aliasId: id });
  const far = createVariable(graph, { aliasId: follower.id });
  graph.removeVariable(id);
  // The alias is gone by now, and the follower holds 1 and 2 itself.
  expect(modes.map((mode) => graph.resolveVariable(follower.id, mode))).toEqual([1, 2]);
  graph.removeCollection(collectionId);
  // Removing the collection takes the follower away too, so the far variable is left with 1, its
  // value in the default mode of that collection.
  expect(graph.variables.get(far.id)?.valuesByMode).toEqual({ [far.modes[0]]: 1 });
});

test('a variable for the width of strokes gives it to each of them', () => {
  const graph = new SceneGraph();
  const { id } = createVariable(graph, 5);
  // Both strokes start at 1, so a weight of 5 shows that the variable reached the strokes and not
  // just the node.
  const stroke = { ...solid(1, 0, 0), weight: 1, align: 'INSIDE' } as const;
  const node = graph.createNode('RECTANGLE', graph.getPages()[0].id, { strokes: [stroke, stroke] });
  graph.bindVariable(node.id, 'strokeWeight', id);
  applyBoundVariables(graph);
  expect(node).toMatchObject({ strokeWeight: 5, strokes: [{ weight: 5 }, { weight: 5 }] });
});

test('a centred text that a variable makes wider keeps its middle, also in an instance in another mode', () => {
  const { graph, ids, variables } = createRichDocument();
  const label = layerNamed(graph, ids.plain, 'Label');
  const { id } = graph.createVariable('Width', 'FLOAT', variables.theme, 40);
  const variable = graph.variables.get(id);
  if (variable) graph.addVariable({ ...variable, valuesByMode: { ...variable.valuesByMode, [variables.dark]: 60 } });
  // The middle lies at 30 + 20 / 2 = 40, and it has to stay there whatever the width.
  graph.updateNode(label.id, { x: 30, width: 20, textAlignHorizontal: 'CENTER', textAutoResize: 'WIDTH_AND_HEIGHT' });
  graph.syncInstances(ids.plain);
  graph.bindVariable(label.id, 'width', id);
  // The second round changes something unrelated and synchronises again, which must not shift the
  // text a second time.
  for (const change of [{}, { opacity: 0.5 }]) {
    graph.updateNode(label.id, change);
    graph.syncInstances(ids.plain);
    applyBoundVariables(graph);
    const labels = [label, layerNamed(graph, ids.other, 'Label')];
    expect(labels.map(({ x, width }) => x + width / 2)).toEqual([40, 40]);
    // With the middle at 40, a width of 60 puts the left edge at 10 and a width of 40 puts it at
    // 20.
    expect(labels.map(({ width }) => width)).toEqual([60, 40]);
  }
});

test('a node takes the mode that it or the nearest around it chose', () => {
  const graph = new SceneGraph();
  const { id, collectionId, modes } = createVariable(graph, 1, 2, 3);
  const outer = graph.createNode('FRAME', graph.getPages()[0].id, { variableModes: { [collectionId]: modes[1] } });
  const inner = graph.createNode('FRAME', outer.id);
  const own = graph.createNode('FRAME', outer.id, { variableModes: { [collectionId]: modes[2] } });
  const page = graph.getPages()[0].id;
  // The active mode would give 3, so the 2 of the inner frame can only come from the frame around
  // it.
  graph.setActiveMode(collectionId, modes[2]);
  expect([inner, own].map((node) => graph.resolveNumberVariableForNode(node.id, id))).toEqual([2, 3]);
  // Nothing around the page chooses a mode, so the choice decides between the active value 3 and
  // the default value 1.
  expect([graph.resolveVariableForNode(page, id), graph.resolveVariableForNode(page, id, 'default')]).toEqual([3, 1]);
});

test('the last mode stays, and another takes the place of a removed default', () => {
  const graph = new SceneGraph();
  const { id, collectionId, modes } = createVariable(graph, 1, 2);
  // The default mode goes, and the second one takes its place as default and as active mode.
  graph.removeMode(collectionId, modes[0]);
  // Nothing happens here, because this is the only mode left.
  graph.removeMode(collectionId, modes[1]);
  expect(graph.variableCollections.get(collectionId)).toMatchObject({
    defaultModeId: modes[1],
    modes: [{ name: 'Mode 2' }],
  });
  expect([graph.getActiveModeId(collectionId), graph.variables.get(id)?.valuesByMode]).toEqual([
    modes[1],
    { [modes[1]]: 2 },
  ]);
});

// Each row has a field, the type of a variable that doesn't suit it, and the message expected. The
// node has two fills, so index 2 is the first one outside the list.
test.each([
  ['fills/2/color', 'COLOR', 'Index 2 out of range for fills (length 2)'],
  ['fills/0/color', 'FLOAT', 'Cannot bind FLOAT variable to color field "fills/0/color"'],
  ['visible', 'FLOAT', 'Cannot bind FLOAT variable to boolean field "visible"'],
  ['text', 'FLOAT', 'Cannot bind FLOAT variable to string field "text"'],
  ['width', 'STRING', 'Cannot bind STRING variable to scalar field "width"'],
  ['name', 'STRING', 'Unknown binding field "name"'],
] as const)('%s doesn’t follow every variable', (field, type, message) => {
  const graph = new SceneGraph();
  const node = graph.createNode('FRAME', graph.getPages()[0].id, { fills: [solid(0, 0, 0), solid(0, 0, 0)] });
  const variable = graph.createVariable('Variable', type, graph.createCollection('Collection').id);
  expect(() => graph.bindVariable(node.id, field, variable.id)).toThrow(new Error(message));
  // The missing variable is reported even for a field that would be refused itself.
  expect(() => graph.bindVariable(node.id, field, 'gone')).toThrow(new Error('Variable "gone" not found'));
  // A refused binding must leave no trace on the node.
  expect(node.boundVariables).toEqual({});
});

test('fields follow their variables, also through aliases', () => {
  const { graph, ids, variables } = createRichDocument();
  // The two calls are narrowed in different ways, one to the users of a variable and one to a
  // subtree, and the ids they return are compared.
  expect(applyBoundVariables(graph, { variables: [variables.gap] })).toEqual([ids.list]);
  expect(applyBoundVariables(graph, { subtrees: [ids.list] })).toEqual([ids.title]);
  expect([graph.getNode(ids.list)?.itemSpacing, graph.getNode(ids.title)?.text]).toEqual([12, 'Hi']);
  const [list] = usersOfVariables(graph, [variables.ink]);
  // The colour comes back opaque, with its transparency moved to the opacity of the paint.
  expect(boundPaintColors(graph, list).fills?.[1]).toMatchObject({ color: { r: 0, g: 0, b: 1, a: 1 }, opacity: 0.5 });
});

test('a layer of an instance keeps the variables that were chosen there, and takes all others from its component', () => {
  const { graph, ids, variables } = createRichDocument();
  const icon = layerNamed(graph, ids.button, 'Icon');
  const shape = layerNamed(graph, icon.id, 'Shape');
  // This width is bound in the instance itself, while the helper below binds fields in the
  // component and then synchronises.
  graph.bindVariable(shape.id, 'width', variables.gap);
  const bindInComponent = (field: string, variable: string) => {
    graph.bindVariable(ids.shape, field, variable);
    graph.syncInstancesTogether([ids.icon, ids.plain]);
    return shape.boundVariables;
  };
  // The height arrives from the component beside the width that was chosen here.
  expect(bindInComponent('height', variables.gap)).toEqual({ width: variables.gap, height: variables.gap });
  graph.removeVariable(variables.gap);
  expect(shape.boundVariables).toEqual({});
  bindInComponent('width', variables.wideGap);
  // The width stays unbound although the component now binds it: the choice made in the instance
  // outlasts its variable, while the height follows the component again.
  expect(bindInComponent('height', variables.wideGap)).toEqual({ height: variables.wideGap });
});

test.each<[string, (scene: ReturnType<typeof createRichDocument>) => void]>([
  ['is taken off', ({ graph, ids }) => graph.unbindVariable(ids.list, 'fills/1/color')],
  ['is removed', ({ graph, variables }) => graph.removeVariable(variables.ink)],
  ['goes with its collection', ({ graph, variables }) => graph.removeCollection(variables.theme)],
])('a paint keeps the colour that it shows when its variable %s', (_, release) => {
  const scene = createRichDocument();
  const list = scene.graph.getNode(scene.ids.list);
  // The first fill has no part in this and must come out unchanged.
  const [own] = list?.fills ?? [];
  release(scene);
  expect(list?.boundVariables).not.toHaveProperty('fills/1/color');
  // The second fill keeps blue at half opacity as its own value, although nothing is bound to it
  // any more.
  expect(list?.fills).toEqual([own, { ...solid(0, 0, 1), opacity: 0.5 }]);
  expect(list?.fillStyleId).toBe('style');
});

// Each row says which layer the variable is bound to, that of the button or that of the component,
// and whether the binding is taken off or the whole collection removed.
test.each([
  ['was chosen there is removed', 'button', false],
  ['says something else there is removed', 'plain', false],
  ['was chosen there is taken off', 'button', true],
] as const)('a layer of an instance keeps its value when a variable that %s', (_, bound, isTakenOff) => {
  const { graph, ids, variables } = createRichDocument();
  const { theme, dark, gap, wideGap } = variables;
  const [label, other, component] = [ids.button, ids.other, ids.plain].map((id) => layerNamed(graph, id, 'Label'));
  const size = graph.variables.get(gap);
  if (size) graph.addVariable({ ...size, valuesByMode: { ...size.valuesByMode, [dark]: 30 } });
  // The dark mode is now chosen by the list, and the section no longer chooses any.
  graph.updateNode(ids.section, { variableModes: {} });
  graph.updateNode(ids.list, { variableModes: { [theme]: dark } });
  graph.bindVariable(layerNamed(graph, ids[bound], 'Label').id, 'fontSize', wideGap);
  graph.syncInstances(ids.plain);
  applyBoundVariables(graph);
  if (isTakenOff) graph.unbindVariable(label.id, 'fontSize');
  else graph.removeCollection(theme);
  // A later size in the component tells the two instances apart: the label keeps the 30 that it
  // showed, and the other one takes 50.
  graph.updateNode(component.id, { fontSize: 50 });
  graph.syncInstances(ids.plain);
  expect([label.fontSize, other.fontSize]).toEqual([30, 50]);
});

test.each<[string, (scene: ReturnType<typeof createRichDocument>, labelId: string) => void]>([
  ['is taken off', ({ graph }, labelId) => graph.unbindVariable(labelId, 'text')],
  ['goes with its collection', ({ graph, variables }) => graph.removeCollection(variables.theme)],
])('words that were chosen before a variable don’t come back when it %s', (_, release) => {
  const scene = createRichDocument();
  const { graph, ids, variables } = scene;
  const first = layerNamed(graph, ids.plain, 'Label');
  const second = graph.cloneTree(first.id, ids.plain, { name: 'Second' });
  graph.syncInstances(ids.plain);
  const property = { id: 'label', name: 'Label', type: 'TEXT', defaultValue: 'OK' } as const;
  // Both instances get the same word through a component property before any variable is bound.
  for (const id of [ids.button, ids.other]) setInstancePropertyValue(graph, id, property, 'Chosen');
  // In the first instance one of the two labels follows the variable, in the other one both do.
  for (const [id, name] of [
    [ids.button, 'Label'],
    [ids.other, 'Label'],
    [ids.other, 'Second'],
  ])
    graph.bindVariable(layerNamed(graph, id, name).id, 'text', variables.label);
  applyBoundVariables(graph);
  // The release runs once for each instance. Where it removes the collection, the second run finds
  // nothing left to remove.
  for (const id of [ids.button, ids.other]) release(scene, layerNamed(graph, id, 'Label').id);
  graph.syncInstances(ids.plain);
  const words = [ids.button, ids.other].map((id) =>
    ['Label', 'Second'].map((name) => layerNamed(graph, id, name).text),
  );
  // The component keeps OK. The released labels keep Hi instead of going back to Chosen, which
  // stays on the second label of the button, as that one was never bound.
  expect([second?.text, words]).toEqual([
    'OK',
    [
      ['Hi', 'Chosen'],
      ['Hi', 'Hi'],
    ],
  ]);
  // Both labels of this instance show Hi, so the value assigned to the property has become Hi too.
  expect(graph.getNode(ids.other)?.componentPropertyAssignments).toEqual({ label: 'Hi' });
});

test('a layer of an instance keeps the colour of a variable that was taken off there', () => {
  const { graph, ids, variables } = createRichDocument();
  const label = layerNamed(graph, ids.button, 'Label');
  const component = layerNamed(graph, ids.plain, 'Label');
  // Black, the blue of the variable and a later red are three different colours, so the result
  // shows which step it comes from.
  graph.updateNode(component.id, { fills: [solid(0, 0, 0)] });
  graph.bindVariable(component.id, 'fills/0/color', variables.ink);
  graph.syncInstances(ids.plain);
  graph.unbindVariable(label.id, 'fills/0/color');
  // The red reaches the component after the instance let go of the variable, and synchronising
  // must not bring it to the label.
  graph.updateNode(component.id, { fills: [solid(1, 0, 0)] });
  graph.syncInstances(ids.plain);
  expect([label.boundVariables, label.fills]).toEqual([{}, [{ ...solid(0, 0, 1), opacity: 0.5 }]]);
});

// Each row has the fields of a text, the value of its variable and what the text should have
// afterwards. A width of 0.5 is scaled by 2 to 1, an opacity of 1.7 is limited to 1, and 1.5 is
// written as 1.50.
test.each<[Partial<DesignNode>, number, Partial<DesignNode>]>([
  [{ boundVariables: { width: 'v' }, variableBindingScales: { width: 2 } }, 0.5, { width: 1 }],
  [{ boundVariables: { opacity: 'v' }, opacity: 0 }, 1.7, { opacity: 1 }],
  [{ boundVariables: { text: 'v' } }, 1.5, { text: '1.50' }],
  [{ boundVariables: { fontSize: 'v' }, textStyleId: 'title' }, 9, { fontSize: 9, textStyleId: 'title' }],
  [
    { styleRuns: [{ start: 0, length: 1, style: { boundVariables: { fontSize: 'v' } } }] },
    9,
    { styleRuns: [{ start: 0, length: 1, style: { boundVariables: { fontSize: 'v' }, fontSize: 9 } }] },
  ],
])('%j takes %s on as its field can', (fields, value, expected) => {
  const graph = new SceneGraph();
  const node = graph.createNode('TEXT', graph.getPages()[0].id, fields);
  const variable = graph.createVariable('Variable', 'FLOAT', graph.createCollection('Collection').id, value);
  // The rows name their variable v, so it is stored under that id.
  graph.addVariable({ ...variable, id: 'v' });
  applyBoundVariables(graph);
  expect(node).toMatchObject(expected);
});

// 3.0000001 is within a millionth of 3 and counts as whole, and 1e12 stops at the largest 32 bit
// number. Ties go to the even cent: 0.125 is 12.5 cents and becomes 12, while 0.375 is 37.5 cents
// and becomes 38.
test.each([
  [3.0000001, '3'],
  [-1e-9, '0'],
  [1e12, '2147483647'],
  [-1.25, '-1.25'],
  [0.125, '0.12'],
  [0.375, '0.38'],
  [12.3456, '12.35'],
  [true, 'true'],
  [Number.NaN, undefined],
  [{ r: 0, g: 0, b: 0, a: 1 }, undefined],
])('%o is written as %s', (value, text) => expect(variableValueToText(value)).toBe(text));

test('characters find what they refer to again elsewhere', () => {
  const plain = { start: 0, length: 1, style: { fontSize: 3 } };
  const linked = {
    start: 1,
    length: 1,
    style: { boundVariables: { fontSize: 'v' }, textStyleId: 's', hyperlink: { type: 'NODE' as const, value: 'n' } },
  };
  // Each mapper adds its own digit, so a mix-up between them would show in the result.
  const mappers = {
    variable: (id: string) => `${id}2`,
    style: (id: string) => `${id}3`,
    node: (id: string) => `${id}4`,
  };
  const [same, mapped] = remapTextRunReferences([plain, linked], mappers);
  // The very same object is expected, not an equal one, because this run refers to nothing.
  expect(same).toBe(plain);
  expect(mapped.style).toEqual({
    boundVariables: { fontSize: 'v2' },
    textStyleId: 's3',
    hyperlink: { type: 'NODE', value: 'n4' },
  });
});

test('texts and their parts follow the variables of their shared style, but for what they link themselves', () => {
  const graph = new SceneGraph();
  const [page] = graph.getPages();
  const [size, own] = [20, 16].map((value) => createVariable(graph, value).id);
  // Texts name a style by the id in its source, not by the id of its node.
  const source = { ...createSourceMetadata(), id: 'body' };
  const boundVariables = { fontSize: size };
  const styles = graph.addPage('Styles').id;
  // Styles are looked up on internal pages only, so without this the style would not be found.
  graph.updateNode(styles, { internalOnly: true });
  const style = graph.createNode('TEXT', styles, { sharedStyleType: 'TEXT', source, fontSize: 16, boundVariables });
  // The first text follows the style as a whole, the second in one run, and the third binds its
  // font size to a variable of its own.
  const [whole, part, linked] = [
    { textStyleId: 'body' },
    { styleRuns: [{ start: 0, length: 1, style: { textStyleId: 'body', fontSize: 16 } }] },
    { textStyleId: 'body', boundVariables: { fontSize: own } },
  ].map((fields) => graph.createNode('TEXT', page.id, { text: 'Hi', fontSize: 16, ...fields }));
  const component = graph.createNode('COMPONENT', page.id, {});
  graph.createNode('TEXT', component.id, { text: 'Hi', fontSize: 16, textStyleId: 'body' });
  const doubled = graph.createInstance(component.id, page.id, { variableAssignmentScales: { fontSize: 2 } });
  // The component's text and its instance follow the style too, so other ids may be in the list,
  // and their order doesn't matter.
  expect(applyBoundVariables(graph, { variables: [size] })).toEqual(
    expect.arrayContaining([style.id, whole.id, part.id]),
  );
  // The instance doubles font sizes from variables, so 20 becomes 40.
  expect(graph.getChildren(doubled?.id ?? '')).toMatchObject([{ fontSize: 40 }]);
  expect([whole, linked].map(({ fontSize, textStyleId }) => [fontSize, textStyleId])).toEqual([
    [20, 'body'],
    [16, 'body'],
  ]);
  // The text itself stays at 16, as only its run names the style.
  expect(part).toMatchObject({ fontSize: 16, styleRuns: [{ style: { textStyleId: 'body', fontSize: 20 } }] });
});

test('the outline of a vector fills the size that a variable gives it', () => {
  const { graph, ids, variables } = createRichDocument();
  graph.bindVariable(ids.vector, 'width', variables.gap);
  applyBoundVariables(graph);
  // The second vertex has moved to the new width of 12, while the stroke keeps its weight of 2 and
  // isn't stretched along.
  const vector = graph.getNode(ids.vector);
  expect([vector?.width, vector?.vectorNetwork?.vertices[1].x, vector?.strokes[0].weight]).toEqual([12, 12, 2]);
});
