/*
 * Checks what remains of an editor's history after somebody else has edited the same design.
 * `followOther` plays the other device: it writes the design to a file, opens that in a second
 * editor, lets it work, and hands the difference back to the first. Tests make steps before that
 * call, then undo or redo and look at the document, the file or the length of the history. No test
 * passes an id from one editor to the other; each finds its own layers.
 */
import { beforeAll, expect, test } from 'vitest';
import { serializeDesign } from '#design/formats';
import { knownIdsOf, noteOpenedFile, readDesign } from '#design/formats/testing';
import { editsBetween, SceneGraph } from '#design/scene';
import { layerNamed, solid } from '#design/scene/testing';
import { computeAllLayouts, loadLayoutEngine } from '#design/text';
import type { Editor } from '../core/createEditor';
import { openEditor, openRichEditor, settled } from '../testing/testCommands';

// The tests compute layouts, which needs the engine to be loaded first.
beforeAll(loadLayoutEngine);

// biome-ignore format: a table reads best in rows.
test.each<[what: string, steps: number, own: (editor: Editor) => unknown, other: (editor: Editor) => unknown]>([
  ['has edited other layers', 2, (own) => own.flipNodes([idOf(own, 'List')], 'vertical'), (other) => other.renameNode(idOf(other, 'Line'), 'Path')],
  ['has edited the same layer', 0, (own) => own.flipNodes([idOf(own, 'List')], 'vertical'), (other) => other.updateNodeWithUndo(idOf(other, 'List'), { x: 200 })],
  ['has edited what its component holds', 0, (own) => own.deleteNodes([idOf(own, 'Group')]), fadeShape],
  ['has edited its variable', 0, (own) => own.unbindVariable(idOf(own, 'List'), 'itemSpacing'), setGap],
  ['has added to what lays it out', 0, (own) => own.updateNodeWithUndo(idOf(own, 'Row'), { height: 90 }), (other) => addTo(other, 'List')],
  ['has merely moved it by what lies above', 2, (own) => own.updateNodeWithUndo(idOf(own, 'Row'), { fills: [] }), (other) => other.updateNodeWithUndo(idOf(other, 'Title'), { height: 90 })],
  ['has made something that follows it', 0, fadeShape, (other) => other.createInstanceFromComponent(iconOf(other).id, 0, 0)],
  ['has reordered the page', 0, (own) => addTo(own, 'Page 1'), (other) => bringToFront(other, 'List')],
  ['has added to the page', 2, (own) => bringToFront(own, 'List'), (other) => addTo(other, 'Page 1')],
  ['has coloured the frame that it came into', 2, (own) => addTo(own, 'Section'), (other) => other.updateNodeWithUndo(idOf(other, 'Section'), { fills: [] })],
])('once somebody else %s, %i steps can be taken back', async (_, steps, work, workElsewhere) => {
  const editor = await openDesign();
  // An unrelated step at the bottom of the history. Where the table says 0, it goes along with the
  // step above it, although nobody else touched this layer.
  editor.renameNode(idOf(editor, 'Vector'), 'Triangle');
  await work(editor);
  // Makes sure that the work in the row added exactly one step, so that 0 and 2 mean none and all.
  expect(editor.undo.undoStack).toHaveLength(2);
  await followOther(editor, workElsewhere);
  expect(editor.undo.undoStack).toHaveLength(steps);
});

// The row hugs its children without a gap: 40 + 30 = 70 at first, and 90 + 30 = 120 once the long
// one is wider. One case undoes after the other editor's work, the other undoes before it and
// redoes after.
test.each([
  ['taken back', 70, false],
  ['done again', 120, true],
])('a row keeps the width that was %s once somebody else had saved the design', async (_, width, isUndone) => {
  const graph = new SceneGraph();
  const [page] = graph.getPages();
  graph.addPage('Other');
  const hugs = { layoutMode: 'HORIZONTAL', primaryAxisSizing: 'HUG', counterAxisSizing: 'HUG' } as const;
  const row = graph.createNode('FRAME', page.id, { name: 'Row', fills: [solid(1, 1, 1)], ...hugs });
  for (const [name, width] of Object.entries({ Long: 40, Short: 30 }))
    graph.createNode('RECTANGLE', row.id, { name, width, height: 20 });
  graph.createNode('ELLIPSE', page.id, { name: 'Moon' });
  // The file has to hold the hugged size of 70 from the start.
  computeAllLayouts(graph);
  const editor = await openFile(await serializeDesign(graph));
  editor.updateNodeWithUndo(idOf(editor, 'Long'), { width: 90 });
  if (isUndone) editor.undoAction();
  await followOther(editor, (other) => other.updateNodeWithUndo(idOf(other, 'Moon'), { opacity: 0.5 }));
  if (isUndone) editor.redoAction();
  else editor.undoAction();
  // Every page is shown once, the one with the row last, so the width is read after switching
  // there.
  for (const { id } of editor.getPages().toReversed()) await editor.switchPage(id);
  expect(named(editor, 'Row').width).toBe(width);
});

test('a style keeps its new look once somebody else has given it to a text', async () => {
  const editor = await openDesign();
  const style = { kind: 'TEXT', name: 'Heading', bindings: {} } as const;
  // `known` can carry the id of an existing style, which makes the second import change that style
  // and not add another.
  const setSize = (fontSize: number, known = {}) =>
    editor.importDesignTokens({ collections: [], styles: [{ ...style, ...known, fields: { fontSize } }] });
  const [existingNodeId] = setSize(40).styleNodeIds;
  setSize(70, { existingNodeId });
  await followOther(editor, (other) => {
    // Both imports are done by now, so the other editor reads 70 here and gives the text that size
    // along with the style.
    const { source, fontSize } = named(other, 'Heading');
    other.updateNodeWithUndo(idOf(other, 'Title'), { fontSize, textStyleId: source.id });
  });
  expect(named(editor, 'Title').fontSize).toBe(70);
  // Going back to 40 would change a style that somebody else's text uses now.
  expect(editor.undo.canUndo).toBe(false);
});

test('whoever looks at another mode still does once somebody else has edited, and files say the default one', async () => {
  const editor = await openDesign();
  // The vertical places of the children show which gap is in effect.
  const placesIn = ({ graph }: Pick<Editor, 'graph'>) =>
    graph.getChildren(layerNamed(graph, graph.rootId, 'List').id).map(({ y }) => y);
  const placesInFile = async () => placesIn(readDesign(await serializeDesign(editor.graph)));
  const gap = editor.graph.variables.get(named(editor, 'List').boundVariables.itemSpacing);
  const mode = editor.addMode(gap?.collectionId ?? '', 'Wide') ?? '';
  editor.updateVariableValue(gap?.id ?? '', mode, 40);
  editor.setActiveMode(gap?.collectionId ?? '', mode);
  // The editor shows the gap of 40 from the new mode, while the file is laid out with the default
  // one.
  const [wide, inFile] = [placesIn(editor), await placesInFile()];
  // If both were alike, the checks at the end could not tell the modes apart.
  expect(wide).not.toEqual(inFile);
  await followOther(editor, (other) => other.renameNode(idOf(other, 'Line'), 'Path'));
  expect(placesIn(editor)).toEqual(wide);
  expect(await placesInFile()).toEqual(inFile);
});

test('no step leads back to a variable that somebody else has deleted, and later ones stay', async () => {
  const editor = await openDesign();
  const list = named(editor, 'List');
  const gap = list.boundVariables.itemSpacing;
  // This step leads back to the variable. The renaming after it doesn't, and is the one that has
  // to survive.
  editor.unbindVariable(list.id, 'itemSpacing');
  editor.updateNodeWithUndo(list.id, { name: 'Shelf' });
  const { name } = editor.graph.variables.get(gap) ?? {};
  await followOther(editor, (other) => {
    // Found by name in the other editor's own graph.
    for (const variable of other.graph.variables.values())
      if (variable.name === name) other.removeVariable(variable.id);
  });

  editor.undoAction();
  // Only the renaming was taken back: the name is the former one, but the binding stays away.
  expect(editor.getNode(list.id)).toMatchObject({ name: 'List', boundVariables: {} });
  expect(editor.undo.canUndo).toBe(false);
});

test('a colour that was given a variable is the former one again', async () => {
  const editor = await openDesign();
  // Kept from before the binding, as what undo has to arrive at.
  const { id, fills } = named(editor, 'Title');
  const color = [...editor.graph.variables.values()].find(({ type }) => type === 'COLOR')?.id ?? '';
  editor.bindVariable(id, 'fills/0/color', color);
  await followOther(editor, (other) => other.renameNode(named(other, 'Star').id, 'Sun'));

  editor.undoAction();
  expect(editor.getNode(id)).toMatchObject({ fills, boundVariables: {} });
});

test('a text in an instance within another one is the former one again, also in the file', async () => {
  const { editor: first, graph, ids } = openRichEditor();
  // The card is a component that holds an instance, and "Here" is an instance of the card, so the
  // label lies two instances deep.
  const card = graph.createNode('COMPONENT', ids.section, { name: 'Card' }).id;
  first.createInstanceFromComponent(ids.plain, 0, 0, card);
  first.renameNode(first.createInstanceFromComponent(card, 0, 0, ids.pageId) ?? '', 'Here');
  const editor = await openFile(await serializeDesign(graph));
  const label = ({ graph: shown }: Pick<Editor, 'graph'>) =>
    layerNamed(shown, layerNamed(shown, shown.rootId, 'Here').id, 'Label');
  const {
    text,
    componentPropertyReferences: [{ propertyId }],
  } = label(editor);
  // The inner instance is the first child of the outer one. The text is set through its property,
  // not on the label itself.
  const [{ id: button }] = editor.getChildren(named(editor, 'Here').id);
  editor.setInstanceComponentProperty(button, propertyId, 'Buy');
  await followOther(editor, (other) => other.renameNode(named(other, 'Star').id, 'Sun'));

  editor.undoAction();
  // Work that is still pending after undo has to end before the file is written.
  await settled();
  expect(label(readDesign(await serializeDesign(editor.graph))).text).toBe(text);
});

test('the layers of a detached instance follow its component again', async () => {
  const editor = await openDesign();
  const instance = named(editor, 'Group').childIds.find((id) => editor.getNode(id)?.type === 'INSTANCE') ?? '';
  // The component ids of the children tell whether they still follow a component.
  const follows = () => editor.getChildren(instance).map(({ componentId }) => componentId);
  const before = follows();
  // Detaching takes no id and works on the selection.
  editor.select([instance]);
  editor.detachInstance();
  await followOther(editor, (other) => other.renameNode(named(other, 'Star').id, 'Sun'));

  editor.undoAction();
  expect(follows()).toEqual(before);
});

test('a picture comes back with its layer', async () => {
  const editor = await openDesign();
  const { id } = named(editor, 'Row');
  const picture = new Uint8Array([1, 2, 3]);
  // Put straight into the graph, so no step of the history knows of this picture.
  editor.graph.images.set('0a', picture);
  editor.deleteNodes([id]);
  // The layer is deleted by now, so the other editor opens and saves a design without it.
  await followOther(editor, (other) => other.renameNode(named(other, 'Star').id, 'Sun'));

  editor.undoAction();
  expect(editor.getImage('0a')).toEqual(picture);
});

test('what somebody else has made lies above all that comes back', async () => {
  const editor = await openDesign();
  const page = editor.getPages()[1].id;
  // On the second page, made from bottom to top: the frame, then the ellipse.
  const layers = (['FRAME', 'ELLIPSE'] as const).map((type) => editor.createShape(type, 0, 0, 50, 50, page));
  editor.deleteNodes(layers);
  // Both shapes are missing in the other editor when it makes the text.
  await followOther(editor, (other) => other.createShape('TEXT', 0, 0, 50, 20, other.getPages()[1].id));

  editor.undoAction();
  // The two come back in their former order and beneath the text, although the text was there
  // before they returned.
  expect(editor.getChildren(page).map(({ type }) => type)).toEqual(['FRAME', 'ELLIPSE', 'TEXT']);
});

test('a layer that somebody else has put into a frame keeps its place', async () => {
  const editor = await openDesign();
  const { id } = named(editor, 'List');
  // Two steps follow: the new name, then the new place in the page.
  editor.updateNodeWithUndo(id, { name: 'Shelf' });
  editor.select([id]);
  editor.bringToFront();
  await followOther(editor, (other) => {
    // The other editor already knows the layer by its new name, since the file was written after
    // both steps.
    other.select([named(other, 'Shelf').id]);
    other.frameSelection();
  });

  // Undoing the order would pull the layer out of the new frame. That step goes, and the renaming
  // beneath it as well.
  expect(editor.undo.canUndo).toBe(false);
});

/**
 * Searches from the root, so layers on all pages are found.
 */
const named = ({ graph }: Editor, name: string) => layerNamed(graph, graph.rootId, name);

const idOf = (editor: Editor, name: string) => named(editor, name).id;

/** The component, which lies there before its instances. */
const iconOf = (editor: Editor) => layerNamed(editor.graph, idOf(editor, 'Section'), 'Icon');

/**
 * Changes the first layer inside the component itself, which its instances follow.
 */
function fadeShape(editor: Editor): void {
  editor.updateNodeWithUndo(iconOf(editor).childIds[0], { opacity: 0.5 });
}

const addTo = (editor: Editor, name: string) => editor.createShape('ELLIPSE', 0, 0, 50, 50, idOf(editor, name));

function bringToFront(editor: Editor, name: string): void {
  editor.select([idOf(editor, name)]);
  editor.bringToFront();
}

function setGap(editor: Editor): void {
  // The default mode gets the value, which is the one that files are laid out with.
  for (const { id, name, collectionId } of editor.graph.variables.values())
    if (name === 'Gap') editor.updateVariableValue(id, editor.getCollection(collectionId)?.defaultModeId ?? '', 40);
}

/**
 * The design goes through a file once, so the editor starts from what a reader makes of it, as on
 * any device.
 */
const openDesign = async () => openFile(await serializeDesign(openRichEditor().graph));

async function openFile(file: Uint8Array): Promise<Editor> {
  const { graph } = readDesign(file);
  // Awaited before the editor opens, so that the file is noted by the time work begins.
  await noteOpenedFile(file, graph);
  return openEditor(graph);
}

/** Another device goes on with the design, and what it did there comes back. */
async function followOther(editor: Editor, work: (other: Editor) => unknown): Promise<void> {
  // Pending work of the editor has to be in the file, which is the common starting point of both
  // sides.
  await settled();
  const file = await serializeDesign(editor.graph);
  // The other editor gets its own copy of the bytes, since the first ones are read again below.
  const other = await openFile(file.slice());
  await work(other);
  // Both files are read with these ids, so that their layers can be matched with those of the open
  // editor.
  const ids = knownIdsOf(file, editor.graph);
  const { graph } = readDesign(await serializeDesign(other.graph), ids);
  // The starting file is compared with the other editor's result, so the difference holds what was
  // done there and none of the steps made here.
  editor.followEdits(graph, editsBetween(readDesign(file, ids).graph, graph));
}
