/*
 * Checks what changes to layers do to the design, its history and its saved file. A table of
 * commands goes to `testCommands`; the tests after it follow single rules through several steps:
 * previews that leave nothing behind, variables that let go of what is set by hand, read-only
 * components, and styles that reach only selected letters. Nearly all start from the design of
 * `openRichEditor` and find its layers through `ids`. Nodes are the live objects of the graph, so
 * values needed later are read before a change.
 */
import { expect, test } from 'vitest';
import { serializeDesign } from '#design/formats';
import { readDesign } from '#design/formats/testing';
import { type NodeChanges, ReadOnlyLibraryDefinitionError } from '#design/scene';
import { layerNamed, solid } from '#design/scene/testing';
import { openRichEditor, stateOf, testCommands } from '../testing/testCommands';

testCommands({
  'change fields': ({ editor, ids }) =>
    editor.updateNodeWithUndo(ids.list, { fills: [solid(0, 0, 0)], itemSpacing: 30 }),
  'change what a layer of an instance shows': ({ editor, graph, ids }) => {
    const [child] = graph.getChildren(ids.other);
    editor.updateNodeWithUndo(child.id, { opacity: 0.5 });
  },
  'set the opacity of many': ({ editor, ids }) => {
    // Both calls share a merge key, so the two values belong to one drag and one step.
    editor.select([ids.list, ids.line]);
    editor.setOpacity(0.4, 'slider');
    editor.setOpacity(0.6, 'slider');
  },
  'bind a variable': ({ editor, ids, variables }) => editor.bindVariable(ids.row, 'opacity', variables.gap),
  'unbind a variable': ({ editor, ids }) => editor.unbindVariable(ids.list, 'fills/1/color'),
  'a frame becomes a group': ({ editor, ids }) => editor.convertLayerType(ids.list, 'GROUP'),
  'a group becomes a frame': ({ editor, ids }) => editor.convertLayerType(ids.group, 'FRAME'),
  'a group becomes a section': ({ editor, ids }) => editor.convertLayerType(ids.group, 'SECTION'),
  'auto layout ends': ({ editor, ids }) => editor.setLayoutMode(ids.list, 'NONE'),
  'a column becomes a grid': ({ editor, ids }) => editor.setLayoutMode(ids.list, 'GRID'),
  'a layer leaves its column': ({ editor, ids }) => editor.setLayoutPositioning([ids.row], 'ABSOLUTE'),
  'a slider is dragged': ({ editor, ids }) => {
    // The preview keeps only the last value asked for each field, so the step at the end writes a
    // padding of 30, not 10 and 20 before it.
    const preview = editor.beginNodePreview('Padding');
    for (const paddingTop of [10, 20, 30]) preview.update(ids.list, { paddingTop });
    preview.commit();
  },
});

test('a text and a group get no auto layout', () => {
  const { editor, graph, ids } = openRichEditor();
  // Neither layer can lay out its children, so `setLayoutMode` returns before it works out any
  // grid.
  for (const id of [ids.title, ids.group]) editor.setLayoutMode(id, 'GRID');
  editor.arrangeInLine([ids.title, ids.group], 'VERTICAL');
  expect(graph.getNodes([ids.title, ids.group]).map(({ layoutMode }) => layoutMode)).toEqual(['NONE', 'NONE']);
});

test('a row within another one that becomes a group leaves what it holds as large as it was', () => {
  const { editor, graph } = openRichEditor();
  const line = {
    layoutMode: 'HORIZONTAL',
    primaryAxisSizing: 'HUG',
    counterAxisSizing: 'HUG',
    paddingLeft: 8,
  } as const;
  const outer = graph.createNode('FRAME', graph.getPages()[0].id, line);
  const row = graph.createNode('FRAME', outer.id, { ...line, paddingTop: 8 });
  const icon = graph.createNode('FRAME', row.id, { width: 24, height: 24 });
  // Nodes made directly in the graph need this run to get their hugged sizes. With 8 of padding at
  // the left and top, the row is 32 by 32 around an icon of 24.
  editor.runLayoutForNode(outer.id);
  editor.convertLayerType(row.id, 'GROUP');
  // The padding has to go from the row without the icon being stretched or shrunk.
  expect([row, icon]).toMatchObject(Array.from({ length: 2 }, () => ({ width: 24, height: 24 })));
});

test('a preview shows at once and leaves nothing when it is given up', () => {
  const { editor, graph, ids } = openRichEditor();
  const { source, height } = graph.getNode(ids.list) ?? {};
  const preview = editor.beginNodePreview();
  preview.update(ids.list, { paddingTop: 50, primaryAxisSizing: 'HUG' });
  expect([graph.getNode(ids.list)?.paddingTop, editor.isInteractiveEditing()]).toEqual([50, true]);
  // Another selection cancels an open preview, so nothing here calls `cancel` itself.
  editor.select([ids.star]);
  expect(preview.closed).toBe(true);
  // The height is checked although only padding and sizing were asked for: hugging had changed it,
  // and the preview has to put back what followed as well.
  expect(graph.getNode(ids.list)).toMatchObject({ paddingTop: 0, height, source });
  expect([editor.undo.canUndo, editor.isInteractiveEditing()]).toEqual([false, false]);
});

test('a slider that comes back to where it was leaves no step', () => {
  const { editor, graph, ids } = openRichEditor();
  const preview = editor.beginNodePreview();
  // The list has no padding at first, so the last value asked is the one it had. Committing puts
  // everything back and then writes 0 over 0, which must neither make a step nor mark the field as
  // edited.
  for (const paddingTop of [20, 0]) preview.update(ids.list, { paddingTop });
  preview.commit();
  expect([editor.undo.canUndo, graph.getNode(ids.list)?.source.editedFields.includes('paddingTop')]).toEqual([
    false,
    false,
  ]);
});

test('several layers that leave their column all stay where they are seen', () => {
  const { editor, graph, ids } = openRichEditor();
  const places = () => graph.getNodes([ids.title, ids.row]).map(({ y }) => y);
  const before = places();
  // When the title leaves, the column closes up and the row moves. Its place has to be read before
  // that, or it would be fixed where it had moved to.
  editor.setLayoutPositioning([ids.title, ids.row], 'ABSOLUTE');
  expect(places()).toEqual(before);
});

test('what is set by hand stays so, whatever its variable says later; other paints go on following theirs', () => {
  const { editor, graph, ids, variables } = openRichEditor();
  const [white] = graph.getNode(ids.list)?.fills ?? [];
  // Sets the gap and the first paint by hand and passes the second paint on unchanged. Only that
  // one may keep its variable.
  editor.updateNodeWithUndo(ids.list, {
    itemSpacing: 3,
    fills: [solid(0, 1, 0), ...(graph.getNode(ids.list)?.fills.slice(1) ?? [])],
  });
  // The gap stays 3 and doesn't become 50, as its binding went when it was set by hand.
  editor.updateVariableValue(variables.gap, editor.getCollection(variables.theme)?.defaultModeId ?? '', 50);
  expect(graph.getNode(ids.list)).toMatchObject({ itemSpacing: 3, boundVariables: { 'fills/1/color': variables.ink } });
  // Without the first paint, the bound one moves from index 1 to 0, and its binding has to move
  // along. Undoing brings back paint and binding together.
  editor.updateNodeWithUndo(ids.list, { fills: graph.getNode(ids.list)?.fills.slice(1) ?? [] });
  expect(graph.getNode(ids.list)?.boundVariables).toEqual({ 'fills/0/color': variables.ink });
  editor.undoAction();
  expect(graph.getNode(ids.list)?.boundVariables).toEqual({ 'fills/1/color': variables.ink });
  // Now index 1 has a colour that isn't the variable's, so this binding goes, too.
  editor.updateNodeWithUndo(ids.list, { fills: [white, solid(0, 1, 0)] });
  editor.bindVariable(ids.list, 'width', variables.gap);
  // A preset counts as setting by hand: the width just bound to the variable is free again, and
  // refreshing the variable leaves it at 390.
  editor.resizeFrameToPreset(ids.list, { width: 390, height: 844 });
  editor.refreshVariables({ variables: [variables.gap] });
  expect(graph.getNode(ids.list)).toMatchObject({ width: 390, boundVariables: {} });
});

test('a read-only component of a library stays as it is, and its instances can be changed', () => {
  const { editor, graph, ids } = openRichEditor();
  const identity = { libraryId: 'kit', assetKey: 'button', revisionId: '1' };
  // Only the set around the components is marked. `ids.plain` lies in it and has to be protected
  // through it. Written directly to the graph, the mark makes no step, which the check of the
  // history below relies on.
  graph.updateNode(ids.variants, { librarySource: { identity, sourceNodeId: null, readOnly: true } });
  const before = stateOf(graph);
  editor.select([ids.plain]);
  const attempts = [
    () => editor.updateNodeWithUndo(ids.plain, { opacity: 0.5 }),
    () => editor.renameNode(ids.plain, 'Mine'),
    () => editor.rotateNodes([ids.plain], 90),
    () => editor.setChildOrder(ids.variants, [...(graph.getNode(ids.variants)?.childIds ?? [])].reverse()),
    () => editor.reorderChildWithUndo(ids.plain, ids.pageId, 0),
  ];
  // Each attempt has to throw before it writes anything: state and history are compared only after
  // all of them.
  for (const attempt of attempts) expect(attempt).toThrow(ReadOnlyLibraryDefinitionError);
  expect([stateOf(graph), editor.undo.canUndo]).toEqual([before, false]);
  const instanceId = editor.createInstanceFromComponent(ids.plain) ?? '';
  editor.updateNodeWithUndo(instanceId, { opacity: 0.5 });
  expect(graph.getNode(instanceId)?.opacity).toBe(0.5);
});

test('styles reach only the letters that are selected, and live changes are one step', () => {
  const { editor, graph, ids } = openRichEditor();
  const title = () => graph.getNode(ids.title);
  const runs = title()?.styleRuns;
  editor.textEditing.startTextEditing(ids.title);
  // The selection runs backwards, from 11 to 6, and has to count like one from 6 to 11.
  editor.textEditing.textEditor.select(11, 6);
  const fontSize = title()?.fontSize;
  // Shown without a step. The second change starts from the runs that the first one made, yet
  // undoing must lead back to those from before both.
  editor.updateNode(ids.title, { fontSize: 20 });
  editor.updateNode(ids.title, { fontSize: 30 });
  editor.commitNodeUpdate(ids.title, { fontSize }, 'Font size');
  // The size of the text itself is unchanged, as only some letters were selected; the 30 is found
  // only at the selection.
  expect([title()?.fontSize, editor.getTextSelectionStyle(graph.getNode(ids.title) ?? never())?.fontSize]).toEqual([
    fontSize,
    30,
  ]);
  editor.undoAction();
  expect([title()?.styleRuns, editor.undo.canUndo]).toEqual([runs, false]);
});

test('letters have the stored colour of a text that shows another one, and keep it in the file', async () => {
  const { editor, graph, ids, variables } = openRichEditor();
  const [stored, other] = [solid(0, 0, 0), solid(1, 0, 0)];
  // Clears runs, style and bindings, so that the runs compared below come only from the three
  // changes.
  graph.updateNode(ids.title, {
    text: 'Big sale today',
    fills: [stored],
    styleRuns: [],
    textStyleId: null,
    boundVariables: {},
  });
  graph.bindVariable(ids.title, 'fills/0/color', variables.ink);
  editor.textEditing.startTextEditing(ids.title);
  const style = (start: number, end: number, changes: NodeChanges) => {
    editor.textEditing.textEditor.select(end, start);
    editor.updateNodeWithUndo(ids.title, changes);
  };
  // "sale" turns red and then gets the stored black. The text shows the variable's colour, so this
  // black has to stay as a run, although it equals the fill stored in the text. Dropping it would
  // give the word the variable's colour.
  style(4, 8, { fills: [other] });
  style(4, 8, { fills: [stored] });
  style(0, 3, { fontWeight: 700 });
  const runs = [
    { start: 0, length: 3, style: { fontWeight: 700 } },
    { start: 4, length: 4, style: { fills: [stored] } },
  ];
  expect(graph.getNode(ids.title)?.styleRuns).toEqual(runs);
  const { graph: opened } = readDesign(await serializeDesign(graph));
  expect([...opened.getAllNodes()].find(({ text }) => text === 'Big sale today')?.styleRuns).toMatchObject(runs);
  // With all letters selected the colour becomes the text's own: its binding goes, and so does the
  // run of "sale", which no longer differs. Only the bold "Big" is left.
  editor.textEditing.textEditor.selectAll();
  editor.updateNodeWithUndo(ids.title, { fills: [solid(0, 0, 0)] });
  expect([graph.getNode(ids.title)?.boundVariables, graph.getNode(ids.title)?.styleRuns]).toEqual([{}, [runs[0]]]);
});

test('a larger heading leaves the empty lines around it as they are', () => {
  const { editor, graph, ids } = openRichEditor();
  graph.updateNode(ids.title, { text: '\nSale\n\nnow', styleRuns: [], textStyleId: null });
  editor.textEditing.startTextEditing(ids.title);
  // Letters 1 to 5 are "Sale". The run is one longer, as it takes in the line break at 5 that ends
  // this line. The breaks at 0 and 6 are empty lines and keep their size.
  editor.textEditing.textEditor.select(5, 1);
  editor.updateNodeWithUndo(ids.title, { fontSize: 50 });
  expect(graph.getNode(ids.title)?.styleRuns).toEqual([{ start: 1, length: 5, style: { fontSize: 50 } }]);
});

test('a style for all letters is the text’s own, and reaches instances with other words', () => {
  const { editor, graph, ids } = openRichEditor();
  const label = layerNamed(graph, ids.plain, 'Label');
  const instance = editor.createInstanceFromComponent(ids.plain) ?? '';
  const copy = layerNamed(graph, instance, 'Label');
  // From here on the copy has words of its own, so runs counted in the letters of the label
  // wouldn't fit it.
  editor.updateNodeWithUndo(copy.id, { text: 'Other words' });
  const { fontSize } = label;
  editor.textEditing.startTextEditing(label.id);
  // Gives the first letter a run, so that the change to the whole text has one to clear and
  // undoing has one to bring back.
  editor.textEditing.textEditor.select(0, 1);
  editor.updateNodeWithUndo(label.id, { fontSize: 11 });
  const runs = label.styleRuns;
  editor.textEditing.textEditor.select(0, label.text.length);
  editor.updateNode(label.id, { fontSize: 30 });
  editor.updateNode(label.id, { fontSize: 40 });
  editor.commitNodeUpdate(label.id, { fontSize }, 'Font size');
  // With everything selected, the size is written to the text itself and the run of the first
  // letter disappears.
  expect([label.fontSize, label.styleRuns]).toEqual([40, []]);
  editor.undoAction();
  expect([label.fontSize, label.styleRuns]).toEqual([fontSize, runs]);
  editor.textEditing.textEditor.select(0, label.text.length);
  // The same change as a direct step: the copy, whose words differ, has to get the 40 as well.
  editor.updateNodeWithUndo(label.id, { fontSize: 40 });
  expect([label.styleRuns, copy.fontSize]).toEqual([[], 40]);
});

test.each<[layer: string, changes: NodeChanges]>([
  ['Icon', { clipsContent: true, itemReverseZIndex: true }],
  ['Icon', { minWidth: 5, maxHeight: 500, targetAspectRatio: { x: 1, y: 2 } }],
  ['Label', { paragraphIndent: 3, listSpacing: 4, hangingList: true, leadingTrim: 'CAP_HEIGHT' }],
  ['Label', { textDecorationStyle: 'DOTTED', textDecorationThickness: 2, textDecorationSkipInk: false }],
])('what is changed about the %s of an instance is in the saved file: %j', async (layer, changes) => {
  const { editor, graph, ids } = openRichEditor();
  editor.updateNodeWithUndo(layerNamed(graph, ids.button, layer).id, changes);
  const { graph: saved } = readDesign(await serializeDesign(graph));
  // The layers are looked up by name, from the list to the button and on to the layer in it, since
  // the ids belong to the graph before saving.
  const button = layerNamed(saved, layerNamed(saved, saved.rootId, 'List').id, 'Style=Plain');
  expect(layerNamed(saved, button.id, layer)).toMatchObject(changes);
});

test('what a layer in an instance always has from its component is not changed there, where the next change of the component would undo it', () => {
  const { editor, graph, ids } = openRichEditor();
  const before = stateOf(graph);
  // None of these four fields may be written to a layer within an instance, so the change comes to
  // nothing and leaves no step either.
  const changes: NodeChanges = { rotation: 10, maskIsOutline: true, textLanguage: 'uk', handleMirroring: 'ANGLE' };
  editor.updateNodeWithUndo(layerNamed(graph, ids.button, 'Label').id, changes);
  expect([stateOf(graph), editor.undo.canUndo]).toEqual([before, false]);
});

/**
 * Its return type lets `getNode(…) ?? never()` count as a node where one is required.
 */
function never(): never {
  throw new Error('The title is missing.');
}

test('the outline of a vector fills the size that it is given, and its lines stay as thick', () => {
  const { editor, graph, ids } = openRichEditor();
  const shown = () => {
    const { width, vectorNetwork, strokes } = graph.getNode(ids.vector) ?? {};
    return [width, Math.max(...(vectorNetwork?.vertices.map(({ x }) => x) ?? [])), strokes?.[0].weight];
  };
  const before = shown();
  const preview = editor.beginNodePreview();
  // At a width of 0 the outline is flat and can't be scaled up again from there. The preview has
  // to get past that, and the commit applies only the last width, 60, to the outline from before
  // it.
  for (const width of [50, 0, 60]) preview.update(ids.vector, { width });
  preview.commit();
  expect(shown()).toEqual([60, 60, before[2]]);
  editor.undoAction();
  expect(shown()).toEqual(before);
});
