/*
 * Types, undoes and redoes texts in an editor over a sample design and compares the graph after
 * each move. The first tests follow a text into component properties, history, selection and layer
 * names. The later ones give a text a font family that arrives only after the edit, and check that
 * sizes settle and that undo and redo keep to the settled ones. Such tests wait until a size
 * changes or a notice comes before they go on.
 */
import { expect, test, vi } from 'vitest';
import { serializeDesign } from '#design/formats';
import { readDesign } from '#design/formats/testing';
import { createRichDocument, layerNamed } from '#design/scene/testing';
import { newTextKey } from '#design/text';
import { loadTestFonts } from '#design/text/testing';
import { loadDrawingLibrary } from '#platform/drawing';
import { openEditor, openRichEditor, testCommands } from '../testing/testCommands';

loadTestFonts(await loadDrawingLibrary());

/** A component with two labels that show one property, and two instances of it. */
function openButton(scene = openRichEditor()) {
  const { editor, graph, ids } = scene;
  const component = graph.createNode('COMPONENT', ids.pageId, { name: 'Button', x: 3000 });
  const labels = [0, 30].map((y) => graph.createNode('TEXT', component.id, { text: 'Buy', y }));
  const propertyId = editor.createComponentProperty(component.id, 'Label', 'TEXT', 'Buy');
  // Both labels hang on the same property, so a change to either one has to show in the other as
  // well.
  for (const { id } of labels) editor.bindComponentProperty(id, 'TEXT', propertyId);
  const [first, second] = [0, 1].map(
    (k) => graph.createInstance(component.id, ids.pageId, { x: 3200, y: 50 * k })?.id ?? '',
  );
  const textsOf = (id: string) => graph.getChildren(id).map(({ text }) => text);
  const type = (id: string, letters: string) => {
    editor.textEditing.startTextEditing(id);
    // With everything selected, the letters replace the old text instead of joining it.
    editor.textEditing.textEditor.selectAll();
    editor.textEditing.input.insertText(letters);
    editor.textEditing.commitTextEdit();
  };
  return { ...scene, component, first, second, textsOf, type };
}

testCommands({
  'a text is typed': ({ editor, graph }) => {
    const text = [...graph.getAllNodes()].find(({ type }) => type === 'TEXT');
    editor.textEditing.startTextEditing(text?.id ?? '');
    editor.textEditing.input.insertText('new');
    editor.textEditing.commitTextEdit();
  },
});

test('a typed text is what its instance chose, and what its component offers', async () => {
  const { editor, graph, component, first, second, textsOf, type } = openButton();
  // Only one label of the first instance is typed into. Its other label follows through the shared
  // property, while the second instance and the component keep `Buy`.
  type(graph.getChildren(first)[0].id, 'Sell');
  expect([first, second, component.id].map(textsOf)).toEqual([
    ['Sell', 'Sell'],
    ['Buy', 'Buy'],
    ['Buy', 'Buy'],
  ]);
  // In the component the same typing changes the default. The second instance has chosen nothing
  // and takes `Rent`, and the first one holds on to `Sell`.
  type(graph.getChildren(component.id)[1].id, 'Rent');
  // Lets one turn of the event loop pass, so that what the edit has put off until then is done
  // before the instances are read.
  await new Promise((resolve) => setTimeout(resolve));
  expect([first, second, component.id].map(textsOf)).toEqual([
    ['Sell', 'Sell'],
    ['Rent', 'Rent'],
    ['Rent', 'Rent'],
  ]);
  expect(component.componentPropertyDefinitions[0].defaultValue).toBe('Rent');
  editor.undoAction();
  expect(textsOf(component.id)).toEqual(['Buy', 'Buy']);
  // A change that doesn't go through typing has to reach the default, too.
  editor.updateNodeWithUndo(graph.getChildren(component.id)[0].id, { text: 'Lend' });
  expect(component.componentPropertyDefinitions[0].defaultValue).toBe('Lend');
});

/** A text that was just made on the canvas, to be typed. */
function openNewText() {
  const scene = openRichEditor();
  const { editor, graph, ids } = scene;
  const step = editor.beginStep();
  const { id } = graph.createNode('TEXT', ids.pageId);
  editor.select([id]);
  // The step is committed before typing starts, under a key made from the id of the text. The
  // tests below rely on this step going away together with a text that stays empty.
  step.commit('Create text', newTextKey(id));
  editor.textEditing.startTextEditing(id);
  return { ...scene, id };
}

test('a new text that is emptied later comes back with all of its letters', () => {
  const { editor, graph, id } = openNewText();
  // `startTextEditing` and `leaveText` are called without their object here, so they must work
  // without `this`.
  const { startTextEditing, textEditor, input, leaveText } = editor.textEditing;
  input.insertText('Heading');
  leaveText();
  startTextEditing(id);
  textEditor.selectAll();
  input.deleteText(false);
  editor.undoAction();
  expect(graph.getNode(id)?.text).toBe('Heading');
  editor.redoAction();
  expect(graph.getNode(id)?.text).toBe('');
  // Leaving the emptied text must not add a step of its own: a single undo has to lead straight
  // back to `Heading`.
  leaveText();
  editor.undoAction();
  expect(graph.getNode(id)?.text).toBe('Heading');
});

test('what is done beside a new text stays when that goes without a letter, and is a step of its own', () => {
  const { editor, graph, ids, id } = openNewText();
  const before = editor.undo.undoStack.length;
  const [collection] = editor.getCollections();
  // The first collection lends its fields, but not its variables, which would otherwise belong to
  // two collections.
  editor.addCollection({ ...collection, id: 'colours', name: 'Colours', variableIds: [] });
  editor.updateNodeWithUndo(ids.star, { x: 77 });
  // Selecting the star ends the typing, and the text goes since it has no letters.
  editor.select([ids.star]);
  const seen = () => [graph.getNode(id)?.text, editor.getCollections().at(-1)?.name, graph.getNode(ids.star)?.x];
  expect(seen()).toEqual([undefined, 'Colours', 77]);
  editor.undoAction();
  expect(seen().slice(1)).toEqual(['Colours', 0]);
  editor.undoAction();
  expect(seen()[1]).not.toBe('Colours');
  // If the stack held 1 step at first, the creation, two more made it 3. The empty text took its
  // own step along, which left 2, and two undos leave 0, one less than `before`.
  expect([graph.getNode(id), editor.undo.undoStack.length]).toEqual([undefined, before - 1]);
  editor.redoAction();
  editor.redoAction();
  expect(seen()).toEqual([undefined, 'Colours', 77]);
});

test('typing ends when something else is selected, and a new text without letters goes', () => {
  const { editor, graph, ids, id } = openNewText();
  // Nothing ends the typing explicitly here. The selection alone has to do so, and must still hold
  // the star once the text is gone.
  editor.select([ids.star]);
  expect([editor.state.editingTextId, graph.getNode(id), [...editor.state.selectedIds]]).toEqual([
    null,
    undefined,
    [ids.star],
  ]);
});

test('whoever undoes amid a text goes on typing where something went or came back', () => {
  const { editor, graph, ids } = openRichEditor();
  const { id } = graph.createNode('TEXT', ids.pageId, { text: 'one two' });
  const { startTextEditing, textEditor, input } = editor.textEditing;
  startTextEditing(id);
  // The caret stands after `one`, at 3. The five characters of ` more` take it to 8, undo brings
  // it back to 3, and redo to 8 again, all while the text stays open.
  textEditor.select(3);
  input.insertText(' more');
  editor.undoAction();
  expect([textEditor.text, textEditor.caretIndex]).toEqual(['one two', 3]);
  editor.redoAction();
  expect([textEditor.text, textEditor.caretIndex]).toEqual(['one more two', 8]);
});

test('a text that is written elsewhere than on the canvas changes its property, too', () => {
  const { editor, graph, first, second, textsOf } = openButton();
  editor.updateNodeWithUndo(graph.getChildren(first)[0].id, { text: 'Sell' });
  expect([first, second].map(textsOf)).toEqual([
    ['Sell', 'Sell'],
    ['Buy', 'Buy'],
  ]);
  // One undo takes back both labels, so the property and the texts that show it belong to one
  // step.
  editor.undoAction();
  expect(textsOf(first)).toEqual(['Buy', 'Buy']);
});

test('a text is called by its first line until it gets a name, but not in components', () => {
  const { editor, graph, ids, component, type } = openButton();
  const text = graph.createNode('TEXT', ids.pageId, { name: 'Text' });
  type(text.id, 'Stickers\nof today');
  expect(text.name).toBe('Stickers');
  editor.updateNodeWithUndo(text.id, { text: 'Whales' });
  expect(text.name).toBe('Whales');
  // One undo for `Whales` and one for `Stickers`: the name goes back in the same step as the words
  // it came from.
  editor.undoAction();
  editor.undoAction();
  expect(text).toMatchObject({ name: 'Text', text: '' });
  // From here on the name was given by hand, so typing `Coffee` must leave it alone.
  editor.renameNode(text.id, 'Title');
  type(text.id, 'Coffee');
  expect(text.name).toBe('Title');

  const [label] = graph.getChildren(component.id);
  type(label.id, 'Sell');
  expect(label.name).toBe('Text');
});

test('a text whose font came late is as large as its letters, also when it is undone and done again', async () => {
  const { editor, graph, ids } = openRichEditor();
  const group = graph.createNode('GROUP', ids.pageId);
  // Once looked for, a font comes at once, also in another test.
  const fontFamily = `Late ${crypto.randomUUID()}`;
  const { id } = graph.createNode('TEXT', group.id, { fontFamily, textAutoResize: 'WIDTH_AND_HEIGHT' });
  editor.updateNodeWithUndo(id, { text: 'Whales' });
  // The width as measured without the font. It serves only to notice when the font has come.
  const guessed = graph.getNode(id)?.width;
  await vi.waitFor(() => expect(graph.getNode(id)?.width).not.toBe(guessed));
  const width = graph.getNode(id)?.width;
  // The second round starts from what the first redo has left, so a redo that brings back the
  // guessed width would show.
  for (const _time of [1, 2]) {
    editor.undoAction();
    editor.redoAction();
    expect([graph.getNode(id)?.width, group.width]).toEqual([width, width]);
  }
  // It would ask for the font again whenever another test allows others.
  editor.dispose();
});

test('texts of an opened design keep their size when their font comes late and they were only hidden and shown again', async () => {
  const { graph: created, ids } = createRichDocument();
  const size = { width: 90, height: 30 };
  const fontFamily = `Late ${crypto.randomUUID()}`;
  // The size is set by hand, as a file would bring it along. It need not fit the letters, so
  // measuring them anew would show as a change.
  created.updateNode(layerNamed(created, ids.plain, 'Label').id, {
    ...size,
    fontFamily,
    textAutoResize: 'WIDTH_AND_HEIGHT',
  });
  created.syncInstances(ids.plain);
  const { graph } = readDesign(await serializeDesign(created));
  const editor = openEditor(graph);
  const notices: string[] = [];
  editor.onEditorEvent('font:resolution-changed', (notice) => void notices.push(notice));
  const label = layerNamed(graph, layerNamed(graph, graph.rootId, 'List').id, 'Label');
  // Toggled in the component, first off and then on, so the label in the instance is hidden and
  // shown through its component.
  for (const _time of [1, 2]) editor.toggleNodeVisibility(label.componentId ?? '');
  // Checked any earlier, the size could still change once the search for the font ends.
  await vi.waitFor(() => expect(notices).toContain('settled'));
  expect(label).toMatchObject({ ...size, visible: true });
  editor.dispose();
});

test('a step that was laid out before its font came is undone and done again with all that the font changed', async () => {
  const { editor, graph, ids } = openRichEditor();
  // The height of 24 is two lines of 12. The list hugs its text in height, and the text stretches
  // to the width of the list, so each one's size depends on the other.
  const list = { layoutMode: 'VERTICAL', primaryAxisSizing: 'HUG', width: 80, height: 24 } as const;
  const { id } = graph.createNode('FRAME', ids.pageId, list);
  const late = { fontFamily: `Late ${crypto.randomUUID()}`, fontSize: 10, lineHeight: 12 };
  const text = { text: 'Whales sing in the sea', textAutoResize: 'HEIGHT', layoutAlignSelf: 'STRETCH' } as const;
  const { id: textId } = graph.createNode('TEXT', id, { ...late, ...text, width: 80, height: 24 });
  const sizes = () => graph.getNodes([id, textId]).map(({ width, height }) => [width, height]);
  const before = sizes();
  editor.updateNodeWithUndo(id, { width: 120 });
  const guessed = sizes();
  await vi.waitFor(() => expect(sizes()).not.toEqual(guessed));
  const after = sizes();
  for (const _time of [1, 2]) {
    editor.undoAction();
    // Undo has to give the sizes from before the step, and redo those with the font, not the
    // guessed ones that the step had at first.
    expect(sizes()).toEqual(before);
    editor.redoAction();
    expect(sizes()).toEqual(after);
  }
  editor.dispose();
});

test('a font that came during a drag has still come when that is given up', async () => {
  const { editor, graph, ids } = openRichEditor();
  const late = { fontFamily: `Late ${crypto.randomUUID()}`, textAutoResize: 'WIDTH_AND_HEIGHT' } as const;
  const { id } = graph.createNode('TEXT', ids.pageId, late);
  editor.updateNodeWithUndo(id, { text: 'Whales' });
  const guessed = graph.getNode(id)?.width;
  // The step stays open while the font comes, so the new width arrives among the changes that
  // `cancel` takes back.
  const drag = editor.beginStep();
  graph.updateNode(ids.star, { x: 7 });
  await vi.waitFor(() => expect(graph.getNode(id)?.width).not.toBe(guessed));
  const width = graph.getNode(id)?.width;
  drag.cancel();
  // Giving up the drag puts the star back to 0 but keeps the width, which was no part of the drag.
  expect([graph.getNode(id)?.width, graph.getNode(ids.star)?.x]).toEqual([width, 0]);
  editor.undoAction();
  editor.redoAction();
  expect(graph.getNode(id)?.width).toBe(width);
  editor.dispose();
});
