/*
 * Pins down how instances follow their components when those are synced, resized, swapped, copied,
 * detached or deleted. A test builds a fresh document, changes a component or an instance,
 * typically syncs by hand, and reads the layers of the instance by name. Two ways of writing
 * matter: `edit` also marks the changed fields as the instance's own, while a bare
 * `graph.updateNode` skips that step and stands for a change in a component or for values that
 * came with a file. Nodes change in place, so a layer fetched once shows the state after later
 * syncs.
 */
import { expect, test } from 'vitest';
import { roundedVectorFillGeometry } from '../corners/roundedVectors';
import type { SceneGraph } from '../document/SceneGraph';
import { geometryBounds } from '../geometry/geometryBounds';
import type { DesignNode, NodeChanges } from '../nodes/DesignNode';
import { outlineAtSize } from '../resizing/outlineAtSize';
import { createRichDocument, solid, triangle } from '../testing/createRichDocument';
import { graphFaults } from '../testing/graphState';
import { layerNamed } from '../testing/layerNamed';
import { applyBoundVariables } from '../variables/applyBoundVariables';
import { cloneInstanceOverrides, createInstanceOverrides } from './InstanceOverrides';
import { findMainComponent } from './mainComponent';
import { markInstanceOverrides } from './markInstanceOverrides';
import { setOverrideFlag } from './overrides';
import { settleBoxes } from './settledBoxes';

/** What the editor does when somebody changes a layer. */
function edit(graph: SceneGraph, { id }: DesignNode, changes: NodeChanges): void {
  graph.updateNode(id, changes);
  // Passes on only the names of the fields. Being named is not enough for each of them to stay: in
  // the second test the `x` of a label is edited as well and still follows the component.
  markInstanceOverrides(graph, id, Object.keys(changes));
}

/** What a subtree shows, without ids. */
function look(graph: SceneGraph, id: string): unknown {
  const node = graph.getNode(id);
  if (!node) return undefined;
  // Ids and links to components are left out because they differ between a component and its
  // instance. Place and name are in, so a root can differ from its component where the layers in
  // it don't.
  const { type, name, x, y, width, height, text, fills, visible, vectorNetwork } = node;
  // Children are compared in their order, so a layer that is merely stacked otherwise makes a
  // difference, too.
  const children = node.childIds.map((childId) => look(graph, childId));
  return { type, name, x, y, width, height, text, fills, visible, vectorNetwork, children };
}

test('an instance looks like its component, whatever is done to that', () => {
  const { graph, ids } = createRichDocument();
  const label = layerNamed(graph, ids.plain, 'Label');
  const slot = layerNamed(graph, ids.plain, 'Slot');
  // Syncs first, then checks the graph and compares the children of each instance with those of
  // the component. The roots are left out, as an instance has a place of its own.
  const looksLikeComponent = () => {
    graph.syncInstances(ids.plain);
    expect(graphFaults(graph)).toEqual([]);
    const children = (id: string) => graph.getChildren(id).map((child) => look(graph, child.id));
    for (const instance of graph.getInstances(ids.plain)) expect(children(instance.id)).toEqual(children(ids.plain));
  };
  const textId = () => layerNamed(graph, ids.other, 'Label').id;
  // Taken before anything is changed, to tell later whether the layer in the instance is still the
  // same node or was made anew.
  const before = textId();
  looksLikeComponent();
  graph.updateNode(label.id, { text: 'Bye', x: 7, fills: [solid(0, 1, 0)], name: 'Title' });
  // Order alone changes here: the slot goes to the very front of the list of children.
  graph.reorderChild(slot.id, ids.plain, 0);
  looksLikeComponent();
  graph.reparentNode(label.id, slot.id);
  looksLikeComponent();
  // The new box is empty when it is made and gets the slot, with the label in it, in the same
  // step. The instance has to build a parent and move a layer into it in one sync.
  graph.reparentNode(slot.id, graph.createNode('FRAME', ids.plain, { name: 'Box' }).id);
  looksLikeComponent();
  // The label was renamed, moved into the slot and then wrapped once more. Its copy must have gone
  // along as the same node, or whatever refers to its id would lose it.
  expect(layerNamed(graph, ids.other, 'Title').id).toBe(before);
  graph.deleteNode(layerNamed(graph, ids.plain, 'Filler').id);
  graph.deleteNode(label.id);
  looksLikeComponent();
  // A nested instance turns into a plain frame, so the copy has to change its type and not just
  // its fields.
  graph.updateNode(layerNamed(graph, ids.plain, 'Icon').id, { type: 'FRAME', componentId: null });
  const vector = graph.createNode('VECTOR', ids.plain, { vectorNetwork: triangle });
  looksLikeComponent();
  // An emptied field must reach the copies like any other value; null does not mean that there is
  // nothing to take over.
  graph.updateNode(vector.id, { vectorNetwork: null });
  looksLikeComponent();
});

test('what was changed in an instance stays, and everything else follows', () => {
  const { graph, ids } = createRichDocument();
  const source = layerNamed(graph, ids.plain, 'Label');
  const label = layerNamed(graph, ids.other, 'Label');
  // The styles are synced before the edit, so the label has both of them when its own font size
  // parts it from one.
  graph.updateNode(source.id, { fillStyleId: 'green', textStyleId: 'title' });
  graph.syncInstances(ids.plain);
  edit(graph, label, { text: 'Mine', fontSize: 40, x: 99 });
  // Touches fields that were edited and fields that were not in one go, to show that the choice is
  // made for each field.
  graph.updateNode(source.id, { text: 'New', fontSize: 50, fontFamily: 'Lora', x: 3, fills: [solid(0, 1, 0)] });
  graph.updateNode(source.id, {
    fillStyleId: 'blue',
    textStyleId: 'other title',
    styleRuns: [{ start: 0, length: 1, style: {} }],
  });
  graph.syncInstances(ids.plain);
  // Text and size were edited and stay; the font family was not and follows. `x` goes from 99 to
  // 3, as the place is not kept. The style runs count letters of the component's text and would
  // mean others in `Mine`, so they stay away.
  expect(label).toMatchObject({ text: 'Mine', styleRuns: [], fontSize: 40, fontFamily: 'Lora', x: 3 });
  // A shared style and what it says go together, or stay together.
  expect(label).toMatchObject({ textStyleId: null, fillStyleId: 'blue', fills: [solid(0, 1, 0)] });
});

test('a layer that a file has placed otherwise than its constraints stays there until something changes that it follows from', () => {
  const { graph, ids } = createRichDocument();
  const source = layerNamed(graph, ids.plain, 'Icon');
  const icon = layerNamed(graph, ids.other, 'Icon');
  // Written without marking: the box differs from what the constraints give, yet nothing says that
  // somebody changed it.
  graph.updateNode(icon.id, { x: 3, width: 33, rotation: 12 });
  // From here on the present boxes count as settled, the odd one of the icon included.
  settleBoxes(graph);
  const after = (changes: Partial<DesignNode>) => {
    graph.updateNode(source.id, changes);
    graph.syncInstances(ids.plain);
    return [icon.x, icon.width, icon.rotation];
  };
  // Name and opacity have no say in where a layer lies, so the file's box stays, rotation
  // included.
  expect(after({ name: 'Star', opacity: 0.5 })).toEqual([3, 33, 12]);
  // Kept aside now because `source` itself changes with the next call, and the old values are
  // needed to go back.
  const { x, width } = source;
  // A moved source makes the box be worked out anew, and all three values come from the component,
  // not just `x`.
  expect(after({ x: x + 1 })).toEqual([x + 1, width, 0]);
  // With the source back at its old place, the box of the file is back as well. It belongs to the
  // state that it was settled with and is not lost by one change.
  expect(after({ x })).toEqual([3, 33, 12]);
  settleBoxes(graph);
  // Place and size of the source are the same as before, and still the box is worked out anew: the
  // constraint belongs to what it follows from.
  expect(after({ horizontalConstraint: 'SCALE' })).toEqual([x, width, 0]);
});

test('an outline that a file has of a layer in an instance stays until that of the component changes', () => {
  const { graph, ids } = createRichDocument();
  const source = graph.createNode('VECTOR', ids.plain, {
    name: 'Blob',
    width: 20,
    height: 20,
    vectorNetwork: triangle,
  });
  graph.syncInstances(ids.plain);
  const shape = layerNamed(graph, ids.other, 'Blob');
  // Shifted by a mere 0.2, so the outline has the same points and can still be told from that of
  // the component.
  const ofFile = { ...triangle, vertices: triangle.vertices.map(({ x, y }) => ({ x: x + 0.2, y })) };
  graph.updateNode(shape.id, { vectorNetwork: ofFile });
  settleBoxes(graph);
  // Place, name and colour change, but not the outline. The first three must arrive without
  // bringing the component's outline with them.
  graph.updateNode(source.id, { name: 'Mark', x: 5, fills: [solid(1, 0, 0)] });
  graph.syncInstances(ids.plain);
  expect(shape).toMatchObject({ name: 'Mark', x: 5, fills: [solid(1, 0, 0)], vectorNetwork: ofFile });
  const vectorNetwork = { ...triangle, vertices: triangle.vertices.map(({ x, y }) => ({ x, y: y / 2 })) };
  // Now the outline of the component itself changes, and that ends the life of the one from the
  // file.
  graph.updateNode(source.id, { vectorNetwork });
  graph.syncInstances(ids.plain);
  expect(shape.vectorNetwork).toEqual(vectorNetwork);
});

test('a text that fills a wider instance keeps its width and the letters of its file when the one in the component gets higher', () => {
  const { graph, ids } = createRichDocument();
  graph.updateNode(ids.plain, { layoutMode: 'VERTICAL' });
  const source = layerNamed(graph, ids.plain, 'Label');
  const label = layerNamed(graph, ids.other, 'Label');
  // The label fills the width of the vertical layout and grows only in height, so its width
  // depends on the instance around it and not on the 80 given here.
  graph.updateNode(source.id, { layoutAlignSelf: 'STRETCH', textAutoResize: 'HEIGHT', width: 80 });
  graph.syncInstances(ids.plain);
  const derivedTextGlyphs = [{ commandsBlob: new Uint8Array(), x: 0, y: 0 }];
  edit(graph, label, { text: 'Mine' });
  // Width and letters as a file would bring them, again without marking. The 120 stands against 80
  // in the component.
  graph.updateNode(label.id, { width: 120, derivedTextGlyphs });
  settleBoxes(graph);
  // Only the height of the source changes. If the whole size came along, the label would shrink to
  // 80 and its letters would have to be laid out again.
  graph.updateNode(source.id, { height: source.height + 20 });
  graph.syncInstances(ids.plain);
  expect(label).toMatchObject({ width: 120, derivedTextGlyphs });
});

test('an instance that had nothing to take over follows the next change, of whatever kind', () => {
  const { graph, ids } = createRichDocument();
  const source = graph.createNode('RECTANGLE', ids.plain, { name: 'Mark', horizontalConstraint: 'MAX' });
  const [instance] = graph.getInstances(ids.plain);
  const placeAfter = (change: () => void) => {
    // Repeated syncs bring the instance to a state with nothing left to take over. Whatever a sync
    // remembers of that must not hide the change that follows.
    for (let k = 0; k < 3; k++) graph.syncInstances(ids.plain);
    change();
    graph.syncInstances(ids.plain);
    return layerNamed(graph, instance.id, 'Mark').x;
  };
  // Moves the copy and not its source. Without a mark this is no change of the instance's own, so
  // the next sync has to bring the layer back.
  const moveCopy = () => graph.updateNode(layerNamed(graph, instance.id, 'Mark').id, { x: 70 });
  expect(placeAfter(() => graph.updateNode(source.id, { x: 5 }))).toBe(5);
  expect(placeAfter(moveCopy)).toBe(5);
  // Changes made as a preview count like others, both in the component here and in the copy below.
  expect(placeAfter(() => graph.updateNodePreview(source.id, { x: 9 }))).toBe(9);
  expect(placeAfter(() => graph.runPreviewUpdates(moveCopy))).toBe(9);
  // The mark holds on to the right edge: the instance gets 20 wider, and 9 becomes 29.
  expect(placeAfter(() => edit(graph, instance, { width: instance.width + 20 }))).toBe(29);
});

test('a layer that comes back into the component comes back into instances as it was', () => {
  const { graph, ids } = createRichDocument();
  const source = layerNamed(graph, ids.plain, 'Label');
  const label = layerNamed(graph, ids.other, 'Label');
  edit(graph, label, { text: 'Mine' });
  // The fields are saved before the layer is deleted. The list of children is left out, as it is
  // not a field to be given to a new node.
  const { childIds: _, ...fields } = source;
  graph.deleteNode(source.id);
  graph.syncInstances(ids.plain);
  // The copy is really gone in between, so what comes back later can't simply be the old node left
  // in place.
  expect(graph.getNode(label.id)).toBeUndefined();
  // The same id is what lets the instance know the layer again.
  graph.createNodeWithId(source.id, 'TEXT', ids.plain, fields);
  graph.syncInstances(ids.plain);
  graph.updateNode(source.id, { text: 'New', fontSize: 9 });
  graph.syncInstances(ids.plain);
  // The copy has its old id and its own text, while the size, which nobody had changed in it,
  // follows the component.
  expect(graph.getNode(label.id)).toMatchObject({ text: 'Mine', fontSize: 9 });
});

test('an instance at another scale has everything at that scale', () => {
  const { graph, ids } = createRichDocument();
  graph.updateNode(ids.other, { componentScale: 2 });
  graph.syncInstance(ids.other);
  const [shape, original] = [ids.other, ids.plain].map((id) => layerNamed(graph, id, 'Shape'));
  // The component is 100 by 100, and twice that is 200.
  expect(graph.getNode(ids.other)).toMatchObject({ width: 200, height: 200 });
  // In the component the icon lies at 70, 10 and is 20 wide. Being an instance itself, it also has
  // to pass the scale on to its own layers.
  expect(layerNamed(graph, ids.other, 'Icon')).toMatchObject({ x: 140, y: 20, width: 40, componentScale: 2 });
  // The outline is scaled in the copy alone: 40 becomes 80 there, while the component keeps its
  // 40. The two must not share one network.
  expect([shape.vectorNetwork?.vertices[1].x, original.vectorNetwork?.vertices[1].x]).toEqual([80, 40]);
  graph.updateNode(ids.other, { componentScale: 0 });
  // A scale of zero would flatten everything, so it is refused with an error instead of being
  // taken for 1.
  expect(() => graph.syncInstance(ids.other)).toThrow(new Error('Invalid component coordinate scale'));
});

test('a resized instance moves its layers by their constraints', () => {
  const { graph, ids } = createRichDocument();
  graph.updateNode(layerNamed(graph, ids.plain, 'Icon').id, {
    horizontalConstraint: 'MAX',
    verticalConstraint: 'CENTER',
  });
  const instance = graph.getNode(ids.other);
  // The size is marked as the instance's own, or the sync would set it back to that of the
  // component.
  if (instance) edit(graph, instance, { width: 150, height: 200 });
  graph.syncInstances(ids.plain);
  // The instance is 50 wider and 100 higher than its component. Held at the right, the icon goes
  // from 70 to 120; centred, it takes half of the growth and goes from 10 to 60. Its size stays.
  expect(layerNamed(graph, ids.other, 'Icon')).toMatchObject({ x: 120, y: 60, width: 20 });
});

test('layers of a group that follow the frame each in their own way do so in instances of other sizes, and the group goes around them', () => {
  const { graph, ids } = createRichDocument();
  const bubble = graph.createNode('BOOLEAN_OPERATION', ids.plain, { name: 'Bubble', y: 4, width: 100, height: 28 });
  const add = (name: string, fields: Partial<DesignNode>) =>
    graph.createNode('RECTANGLE', bubble.id, { name, ...fields });
  const box = add('Box', { width: 100, height: 24, horizontalConstraint: 'STRETCH' });
  // The tip is centred in 100: 46 on the left, 8 of its own, 46 on the right.
  const tip = add('Tip', { x: 46, y: 20, width: 8, height: 8, horizontalConstraint: 'CENTER' });
  const instance = graph.getNode(ids.other);
  if (instance) edit(graph, instance, { width: 300 });
  const places = () => {
    graph.syncInstances(ids.plain);
    // Settling after each sync must not pin the layers down: the next change of the component
    // still has to move them.
    settleBoxes(graph);
    return ['Bubble', 'Box', 'Tip'].map((name) => {
      const { x, y, width } = layerNamed(graph, ids.other, name);
      return [x, y, width];
    });
  };
  // The instance is 200 wider. The box stretches from 100 to 300, the tip moves by half of the
  // growth from 46 to 146, and the group spans both.
  expect(places()).toEqual([
    [0, 4, 300],
    [0, 0, 300],
    [146, 20, 8],
  ]);
  graph.updateNode(bubble.id, { y: 5 });
  graph.updateNode(tip.id, { x: 48 });
  // The group moves down by 1 without its layers, whose places count from its corner. The tip goes
  // from 48 to 148.
  expect(places()).toEqual([
    [0, 5, 300],
    [0, 0, 300],
    [148, 20, 8],
  ]);
  // The box no longer reaches to the left edge, and so the group begins elsewhere for both.
  graph.updateNode(box.id, { horizontalConstraint: 'MAX' });
  // Held at the right, the box now begins at 200 and the tip still at 148, so the group begins
  // there and is 300 - 148 = 152 wide. Counted from its corner, the box lies at 52 and the tip at
  // 0.
  expect(places()).toEqual([
    [148, 5, 152],
    [52, 0, 100],
    [0, 20, 8],
  ]);
  graph.updateNode(tip.id, { horizontalConstraint: 'MAX' });
  // The tip moves by the whole 200 and lies at 248. The box at 200 is now the leftmost, so the
  // group begins there, and the tip lies at 48 in it.
  expect(places()).toEqual([
    [200, 5, 100],
    [0, 0, 100],
    [48, 20, 8],
  ]);
});

test('an arc from a design file fills its place in a resized instance, and follows its component', () => {
  const { graph, ids } = createRichDocument();
  const arcData = { startingAngle: 0, endingAngle: 1, innerRadius: 0.5 };
  // The outline is that of a triangle and not what the arc data would give, so the test can only
  // pass if the given geometry itself is stretched.
  const fillGeometry = roundedVectorFillGeometry(triangle, []);
  const fields = { name: 'Arc', width: 60, height: 60, horizontalConstraint: 'SCALE', arcData, fillGeometry } as const;
  const arc = graph.createNode('ELLIPSE', ids.plain, fields);
  graph.syncInstances(ids.plain);
  // Looks the layer up and measures it anew at each call, as the geometry is expected to change
  // between them.
  const drawn = () => geometryBounds(layerNamed(graph, ids.other, 'Arc').fillGeometry);
  const before = drawn();
  const instance = graph.getNode(ids.other);
  if (instance) edit(graph, instance, { width: 2 * instance.width });
  graph.syncInstances(ids.plain);
  // NaN is close to no number, so the test fails if there was no outline to begin with.
  expect(drawn()?.width).toBeCloseTo(2 * (before?.width ?? Number.NaN));
  // Height and outline of the component are changed together. The copy has to take the new outline
  // and still fit it into its own doubled width.
  graph.updateNode(arc.id, { height: 120, ...outlineAtSize(arc, { height: 120 }) });
  graph.syncInstances(ids.plain);
  expect(drawn()?.height).toBeCloseTo(2 * (before?.height ?? Number.NaN));
});

test('a flat vector is as long as its place in a resized instance', () => {
  const { graph, ids } = createRichDocument();
  // With each point at 0 the outline has no height, and a vertical factor taken from it would be 0
  // / 0.
  const vectorNetwork = { ...triangle, vertices: triangle.vertices.map((vertex) => ({ ...vertex, y: 0 })) };
  const box = { width: 60, height: 0, horizontalConstraint: 'SCALE' } as const;
  graph.createNode('VECTOR', ids.plain, { name: 'Rule', ...box, vectorNetwork });
  graph.syncInstances(ids.plain);
  const instance = graph.getNode(ids.other) as DesignNode;
  edit(graph, instance, { width: 2 * instance.width });
  graph.syncInstances(ids.plain);
  const { vectorNetwork: drawn } = layerNamed(graph, ids.other, 'Rule');
  // Horizontally it is stretched as usual, to twice the length.
  expect(drawn?.vertices.map(({ x }) => x)).toEqual(triangle.vertices.map(({ x }) => 2 * x));
});

test('a text stays as wide as its letters when an instance is wider than the group that holds it', () => {
  const { graph, ids } = createRichDocument();
  const box = { x: 0, y: 0, width: 100, height: 20 };
  const group = graph.createNode('GROUP', ids.plain, { ...box, horizontalConstraint: 'SCALE' }).id;
  const text = { textAutoResize: 'WIDTH_AND_HEIGHT', textAlignHorizontal: 'RIGHT' } as const;
  // The text ends at 50 within the group and is aligned to the right, so its right edge is the one
  // that counts when the place gets wider.
  graph.createNode('TEXT', group, { ...box, ...text, name: 'Words', x: 10, width: 40 });
  edit(graph, graph.getNode(ids.other) as DesignNode, { width: 200 });
  graph.syncInstances(ids.plain);
  // The place doubles from 10–50 to 20–100. The text stays 40 wide and keeps to the right edge of
  // that place: 100 - 40 = 60.
  expect(layerNamed(graph, ids.other, 'Words')).toMatchObject({ x: 60, width: 40 });
});

test('a text that an instance lets grow keeps the size of its letters', () => {
  const { graph, ids } = createRichDocument();
  const label = layerNamed(graph, ids.other, 'Label');
  edit(graph, label, { textAutoResize: 'HEIGHT' });
  // The height that the letters would have given is written without marking, so only the way in
  // which the text grows is the instance's own.
  graph.updateNode(label.id, { height: 17 });
  graph.updateNode(layerNamed(graph, ids.plain, 'Label').id, { width: 300, height: 300 });
  graph.syncInstances(ids.plain);
  // The width follows the component, as it is not up to the letters. The height is, and the 300
  // must not come through.
  expect(label).toMatchObject({ width: 300, height: 17 });
});

test('a component can’t show itself', () => {
  const { graph, ids } = createRichDocument();
  const icon = layerNamed(graph, ids.plain, 'Icon');
  expect(graph.createInstance(ids.plain, ids.plain)).toBeNull();
  // The button holds the icon, so a button inside the icon would contain itself by a detour.
  expect(graph.createInstance(ids.plain, ids.icon)).toBeNull();
  // An instance of the icon is no place for the icon, either.
  expect(graph.createInstance(ids.icon, icon.id)).toBeNull();
  // One variant inside another is allowed as long as this closes no circle.
  expect(graph.createInstance(ids.bold, ids.plain)).not.toBeNull();
  expect(graph.createInstance(ids.row, ids.pageId)).toBeNull();
});

test('a variable bound in an instance stays, and the component’s other variables follow', () => {
  const { graph, ids, variables } = createRichDocument();
  const source = layerNamed(graph, ids.plain, 'Label');
  const label = layerNamed(graph, ids.other, 'Label');
  // Only the opacity is bound in the instance. The source then gets another variable for the same
  // field and one for a field that the instance has left alone.
  graph.bindVariable(label.id, 'opacity', variables.gap);
  graph.bindVariable(source.id, 'opacity', variables.wideGap);
  graph.bindVariable(source.id, 'width', variables.wideGap);
  graph.syncInstances(ids.plain);
  // The choice is made for each bound field: the opacity keeps its variable, while the width takes
  // over that of the component.
  expect(label.boundVariables).toEqual({ opacity: variables.gap, width: variables.wideGap });
  // Having no variable is a choice, too. The sync must not bind the width again only because the
  // component still does.
  graph.unbindVariable(label.id, 'width');
  graph.syncInstances(ids.plain);
  expect(label.boundVariables).toEqual({ opacity: variables.gap });
});

test('an instance in another mode has the values of that mode', () => {
  const { graph, ids, variables } = createRichDocument();
  const gap = graph.createVariable('Gap', 'FLOAT', variables.theme, 12);
  // Gives the variable a second value, 7, for the dark mode beside its 12.
  graph.addVariable({ ...gap, valuesByMode: { ...gap.valuesByMode, [variables.dark]: 7 } });
  graph.bindVariable(ids.shape, 'cornerRadius', gap.id);
  applyBoundVariables(graph);
  const shape = layerNamed(graph, ids.other, 'Shape');
  // The first round changes nothing and the second an unrelated field. In neither may the sync
  // carry over the corner radius as the component shows it.
  for (const change of [{}, { opacity: 0.5 }]) {
    graph.updateNode(ids.shape, change);
    graph.syncInstances(ids.icon);
    graph.syncInstances(ids.plain);
    // Both follow one variable, but the component's shape shows the dark 7 and the copy the 12 of
    // its own mode.
    expect([graph.getNode(ids.shape), shape].map((each) => each?.cornerRadius)).toEqual([7, 12]);
  }
});

test('another variant takes over what was changed, and the way back leads to the same layers', () => {
  const { graph, ids } = createRichDocument();
  // This layer has no counterpart in the other variant, so its change has nowhere to go and must
  // be remembered until the way back.
  graph.createNode('RECTANGLE', ids.plain, { name: 'Only here' });
  graph.syncInstances(ids.plain);
  const [label, only, icon] = ['Label', 'Only here', 'Icon'].map((name) => layerNamed(graph, ids.other, name));
  edit(graph, label, { text: 'Mine' });
  edit(graph, only, { opacity: 0.5 });
  const second = graph.createNode('COMPONENT', ids.section, { name: 'Second icon' });
  // The nested icon is swapped before it is edited, so the outer swap has to carry along both what
  // it shows and how that was changed.
  graph.swapInstanceComponent(icon.id, second.id);
  edit(graph, icon, { opacity: 0.3 });
  /** Every field of every layer, apart from the note of what was edited. */
  const layers = () =>
    structuredClone(graph.flattenTree(ids.other).map(({ node: { source: _, ...fields } }) => fields));
  const before = layers();

  graph.swapInstanceComponent(ids.other, ids.bold);
  // The instance still had the name of its old component and therefore gets that of the new one.
  expect(graph.getNode(ids.other)).toMatchObject({
    componentId: ids.bold,
    name: 'Style=Bold',
    fills: [solid(1, 1, 1)],
  });
  // Own words in the weight of the new variant: only what was changed goes along.
  expect(layerNamed(graph, ids.other, 'Label')).toMatchObject({ text: 'Mine', fontWeight: 700 });
  expect(layerNamed(graph, ids.other, 'Second icon')).toMatchObject({ componentId: second.id, opacity: 0.3 });
  // Syncing once more shows that the changes were recorded in the new layers and not merely
  // written into them.
  graph.syncInstancesTogether([second.id, ids.bold]);
  expect(layerNamed(graph, ids.other, 'Label').text).toBe('Mine');
  expect(layerNamed(graph, ids.other, 'Second icon').opacity).toBe(0.3);
  expect(graphFaults(graph)).toEqual([]);

  graph.swapInstanceComponent(ids.other, ids.plain);
  // Ids are among the compared fields, so the old layers have to come back as themselves, together
  // with the change to the one that was missing in between.
  expect(layers()).toEqual(before);
  expect(graphFaults(graph)).toEqual([]);
});

test('own words go along into a variant whose only text has another name', () => {
  const { graph, ids } = createRichDocument();
  // Name and type no longer agree, but each variant has just one text, so there is no doubt which
  // belongs to which.
  graph.updateNode(layerNamed(graph, ids.bold, 'Label').id, { name: 'Buy now' });
  edit(graph, layerNamed(graph, ids.other, 'Label'), { text: 'Mine' });
  graph.swapInstanceComponent(ids.other, ids.bold);
  expect(layerNamed(graph, ids.other, 'Buy now').text).toBe('Mine');
  graph.swapInstanceComponent(ids.other, ids.plain);
  expect(layerNamed(graph, ids.other, 'Label').text).toBe('Mine');
  // Of two texts, nobody knows which was meant.
  graph.createNode('TEXT', ids.bold, { name: 'Price', text: '5' });
  // Uses the other instance, in which nothing was typed so far, so only this edit could show up.
  edit(graph, layerNamed(graph, ids.button, 'Label'), { text: 'Mine' });
  graph.swapInstanceComponent(ids.button, ids.bold);
  expect(layerNamed(graph, ids.button, 'Price').text).toBe('5');
  // Neither of the two texts may get the words, not even the one that took them before.
  expect(layerNamed(graph, ids.button, 'Buy now').text).toBe(layerNamed(graph, ids.bold, 'Buy now').text);
});

test('a variable bound in an instance counts in another variant, too, where the component around had set a value', () => {
  const { graph, ids, variables } = createRichDocument();
  const card = graph.createNode('COMPONENT', ids.pageId).id;
  const inner = graph.createInstance(ids.plain, card)?.id ?? '';
  // This is the middle level: the card gives the label a width of its own inside the button that
  // it holds.
  edit(graph, layerNamed(graph, inner, 'Label'), { width: 80 });
  const shown = graph.createInstance(card, ids.pageId)?.id ?? '';
  const [button] = graph.getChildren(shown);
  const { id } = layerNamed(graph, shown, 'Label');
  // So do files say it: the outermost instance names all layers in it.
  graph.bindVariable(id, 'width', variables.gap);
  const instanceOverrides = cloneInstanceOverrides(createInstanceOverrides());
  setOverrideFlag(instanceOverrides, shown, id, 'boundVariables/width', variables.gap);
  // The binding is noted in the outermost instance, and the record of the button between is
  // emptied, so a swap has only the outer note to go by.
  graph.updateNode(shown, { instanceOverrides });
  graph.updateNode(button.id, { instanceOverrides: createInstanceOverrides() });
  graph.swapInstanceComponent(button.id, ids.bold);
  applyBoundVariables(graph);
  // The variable chosen further out beats the 80 that the card had set by hand.
  expect(layerNamed(graph, shown, 'Label').width).toBe(graph.resolveNumberVariable(variables.gap));
});

test('an instance with a name of its own keeps it', () => {
  const { graph, ids } = createRichDocument();
  graph.updateNode(ids.other, { name: 'Buy' });
  graph.swapInstanceComponent(ids.other, ids.bold);
  // The button still has the name of its component, so without `keepName` it would be renamed to
  // that of the new one.
  graph.swapInstanceComponent(ids.button, ids.bold, { keepName: true });
  expect([ids.other, ids.button].map((id) => graph.getNode(id)?.name)).toEqual(['Buy', 'Style=Plain']);
});

test('a copied instance keeps what was changed in it', () => {
  const { graph, ids } = createRichDocument();
  edit(graph, layerNamed(graph, ids.other, 'Label'), { text: 'Mine' });
  // Copies the group around the instance, so the instance is not the root of what is copied.
  const copy = graph.cloneTree(ids.group, ids.group, { name: 'Copy' });
  const label = layerNamed(graph, copy?.id ?? '', 'Label');
  graph.updateNode(layerNamed(graph, ids.plain, 'Label').id, { text: 'New' });
  graph.syncInstances(ids.plain);
  expect(label.text).toBe('Mine');
  // The untouched button shows that the sync did take place, and that the copy kept its text for
  // its own sake.
  expect(layerNamed(graph, ids.button, 'Label').text).toBe('New');
  expect(graphFaults(graph)).toEqual([]);
});

test('a copied instance of a published component goes on saying which of its layers are which', () => {
  const { graph, ids } = createRichDocument();
  const label = layerNamed(graph, ids.plain, 'Label');
  graph.updateNode(label.id, { overrideKey: '90:1' });
  const instance = graph.createInstance(ids.plain, ids.pageId)?.id ?? '';
  // The second one is a copy of an instance and not made from the component, so the key has to
  // survive both ways.
  const copies = [instance, graph.cloneTree(instance, ids.pageId)?.id ?? ''];
  expect(copies.map((id) => layerNamed(graph, id, 'Label').overrideKey)).toEqual(['90:1', '90:1']);
});

test('a detached instance is a frame with the same layers, and one edit makes it an instance again', () => {
  const { graph, ids } = createRichDocument();
  const layers = look(graph, ids.other);
  graph.detachInstance(ids.other);
  expect([graph.getNode(ids.other)?.type, graph.getInstances(ids.plain).length]).toEqual(['FRAME', 1]);
  // Nothing but the type of the root may differ.
  expect(look(graph, ids.other)).toEqual({ ...Object(layers), type: 'FRAME' });
  graph.updateNode(ids.other, { type: 'INSTANCE', componentId: ids.plain });
  // The graph has to notice the change of type by itself: the frame is listed among the instances
  // again without any call to attach it.
  expect(graph.getInstances(ids.plain).map(({ id }) => id)).toEqual([ids.button, ids.other]);
});

test('changes reach instances inside instances', () => {
  const { graph, ids } = createRichDocument();
  const nested = layerNamed(graph, ids.other, 'Icon');
  expect(findMainComponent(graph, nested)?.id).toBe(ids.icon);
  graph.updateNode(ids.shape, { opacity: 0.5 });
  // The icon's own instances first, then those of the buttons that hold them.
  graph.syncInstancesTogether([ids.icon, ids.plain, ids.bold]);
  expect(layerNamed(graph, ids.other, 'Shape').opacity).toBe(0.5);
  // Changes the icon as it lies in the button's component, which is itself an instance and the
  // model of the nested one.
  graph.updateNode(layerNamed(graph, ids.plain, 'Icon').id, { opacity: 0.2 });
  graph.syncInstances(ids.plain);
  expect(nested.opacity).toBe(0.2);
});

test.each<[string, (scene: ReturnType<typeof createRichDocument>, label: DesignNode) => DesignNode | null]>([
  [
    'its instance was detached',
    ({ graph, ids }, label) => {
      // Detaching leaves the label where it is, so the very same node is looked at afterwards.
      graph.detachInstance(ids.other);
      return label;
    },
  ],
  ['it was copied out of its instance', ({ graph, ids }, label) => graph.cloneTree(label.id, ids.pageId)],
])('a text keeps its own words, whatever variable its component follows, once %s', (_, leave) => {
  const scene = createRichDocument();
  const { graph, ids, variables } = scene;
  const label = layerNamed(graph, ids.other, 'Label');
  edit(graph, label, { text: 'Send', visible: false });
  const model = layerNamed(graph, ids.plain, 'Label').id;
  // The component gets its variables only after the edit, so the copy has its own words beside a
  // variable that it does not follow.
  graph.bindVariable(model, 'text', variables.label);
  graph.bindVariable(model, 'opacity', variables.gap);
  graph.syncInstances(ids.plain);
  const alone = leave(scene, label);
  // Would write the variable's text over the words if the layer had taken that binding along.
  applyBoundVariables(graph);
  expect(alone).toMatchObject({ text: 'Send', boundVariables: { opacity: variables.gap } });
  // Needs a line of its own, since `toMatchObject` above does not mind further entries.
  expect(alone?.boundVariables).not.toHaveProperty('text');
});

test('an instance that left the one around it follows its own component', () => {
  const { graph, ids } = createRichDocument();
  // Changed in the button's component, not in the icon itself. Those who leave lose this model and
  // have to take its 0.2 with them.
  edit(graph, layerNamed(graph, ids.plain, 'Icon'), { opacity: 0.2 });
  graph.syncInstances(ids.plain);
  const copied = graph.cloneTree(layerNamed(graph, ids.other, 'Icon').id, ids.pageId);
  graph.detachInstance(ids.other);
  graph.updateNode(ids.shape, { x: 4 });
  graph.updateNode(ids.icon, { opacity: 0.9, cornerRadius: 3 });
  // Only the icon is synced. Whoever still went by way of the button would not hear of the change.
  graph.syncInstances(ids.icon);
  for (const id of [copied?.id ?? '', layerNamed(graph, ids.other, 'Icon').id]) {
    // The corner radius follows the icon, while the opacity of the lost model counts as their own
    // and stands against 0.9.
    expect(graph.getNode(id)).toMatchObject({ componentId: ids.icon, cornerRadius: 3, opacity: 0.2 });
    expect(layerNamed(graph, id, 'Shape').x).toBe(4);
  }
  // The icon in the button has not left and still follows the one in the button's component.
  expect(layerNamed(graph, ids.button, 'Icon').componentId).toBe(layerNamed(graph, ids.plain, 'Icon').id);
  expect(graphFaults(graph)).toEqual([]);
});

test('a layer stays itself in instances when its component puts it into a new one of the same name', () => {
  const { graph, ids } = createRichDocument();
  const [inner, own] = [ids.plain, ids.other].map((id) => layerNamed(graph, id, 'Slot').id);
  // Now two layers of one name exist, and the new one lies where the old one used to be. Going by
  // name or place would mix them up.
  const outer = graph.createNode('FRAME', ids.plain, { name: 'Slot' }).id;
  graph.reparentNode(inner, outer);
  graph.syncInstances(ids.plain);
  expect(graph.getNode(own)?.componentId).toBe(inner);
  // The old copy moves into a new parent, and that one follows the new frame.
  expect(graph.getNode(graph.getNode(own)?.parentId ?? '')?.componentId).toBe(outer);
});

test('instances inside those of a deleted component, detached or not, follow their own', () => {
  const { graph, ids } = createRichDocument();
  graph.detachInstance(ids.other);
  // One button is a frame by now, the other still an instance whose component is gone. Both hold
  // an icon whose own component lives on.
  graph.deleteNode(ids.plain);
  graph.updateNode(ids.shape, { x: 4 });
  graph.syncInstances(ids.icon);
  expect([ids.other, ids.button].map((id) => layerNamed(graph, id, 'Shape').x)).toEqual([4, 4]);
});

test('an instance from a design file keeps what was changed deep inside it, also once it is detached', () => {
  const { graph, ids } = createRichDocument();
  const [icon, shape] = ['Icon', 'Shape'].map((name) => layerNamed(graph, ids.other, name));
  const changes = { name: 'Mine', opacity: 0.5 };
  // The record is changed in a copy and put back as a whole further down.
  const instanceOverrides = cloneInstanceOverrides(
    graph.getNode(ids.other)?.instanceOverrides ?? icon.instanceOverrides,
  );
  for (const { id } of [icon, shape]) {
    graph.updateNode(id, changes);
    // Both layers are noted in the outermost instance, although the shape lies in the icon and
    // thus one instance deeper.
    for (const field of Object.keys(changes)) setOverrideFlag(instanceOverrides, ids.other, id, field);
  }
  graph.updateNode(ids.other, { instanceOverrides });
  const followBoth = (x: number) => {
    // Writes an opacity that must not arrive beside an `x` that must, so a copy that hears of
    // nothing fails as well.
    graph.updateNode(ids.shape, { x, opacity: 0.1 });
    graph.updateNode(ids.icon, { opacity: 0.1 });
    graph.syncInstancesTogether([ids.icon, ids.plain]);
    expect([graph.getNode(icon.id), graph.getNode(shape.id)]).toMatchObject([changes, { ...changes, x }]);
  };
  followBoth(4);
  // Once more, as the first sync must not use up what was noted.
  followBoth(5);
  graph.detachInstance(ids.other);
  // The instance that held the notes is a frame now, so the icon has to know of the changes to
  // itself and to its shape.
  followBoth(6);
});

test.each([
  ['WIDTH_AND_HEIGHT', { x: 40, width: 20 }],
  ['HEIGHT', { x: 40, width: 70 }],
] as const)(
  'a text of %s that was typed in an instance gets its size in another variant from its letters',
  (textAutoResize, place) => {
    const { graph, ids } = createRichDocument();
    // Both variants have the same label, so any difference after the swap comes from the edit.
    for (const id of [ids.plain, ids.bold])
      graph.updateNode(layerNamed(graph, id, 'Label').id, { textAutoResize, x: 40, width: 20 });
    graph.syncInstancesTogether([ids.plain, ids.bold]);
    edit(graph, layerNamed(graph, ids.other, 'Label'), { text: 'Buy it now', width: 70 });
    graph.swapInstanceComponent(ids.other, ids.bold);
    // A text that grows both ways has no chosen width, so the 70 stays behind and the 20 of the
    // variant counts. One that grows only in height has its width by choice and takes the 70
    // along.
    expect(layerNamed(graph, ids.other, 'Label')).toMatchObject({ text: 'Buy it now', ...place });
  },
);
