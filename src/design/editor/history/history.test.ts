/*
 * Puts the undo history through its paces on whole documents: changes run as recorded steps, as
 * open steps that are committed or cancelled, or as a captured change, and graph, selection, page
 * and undo stack are compared after going back and forth. Edits that only prepare a test go
 * straight to the graph, so they make no step of their own.
 */
import { expect, test } from 'vitest';
import { serializeDesign } from '#design/formats';
import { readDesign } from '#design/formats/testing';
import { layerNamed, solid } from '#design/scene/testing';
import { computeAllLayouts } from '#design/text';
import { openEditor, openRichEditor, settled, stateOf, testCommands } from '../testing/testCommands';

testCommands({
  'a drag that moved a layer': ({ editor, graph, ids }) => {
    // `commitMove` wants the place before the drag, so both numbers are read before the preview
    // overwrites them; read later, they would be 30 and 60 already.
    const { x, y } = graph.getNode(ids.line) ?? { x: 0, y: 0 };
    graph.updateNodePositionPreview(ids.line, 30, 60);
    editor.commitMove(new Map([[ids.line, { x, y }]]));
  },
  'a drag into another frame': ({ editor, graph, ids }) => {
    const step = editor.beginStep();
    graph.reparentNode(ids.star, ids.list);
    step.commit('Move');
  },
  'copies that were dragged away': ({ editor, graph, ids }) => {
    const copy = graph.cloneTree(ids.group, ids.pageId);
    editor.commitDuplicateMove(copy ? [copy.id] : [], new Set([ids.group]));
  },
});

test('one step brings back document and selection, and its parts make no steps of their own', () => {
  const { editor, graph, ids } = openRichEditor();
  editor.select([ids.row]);
  editor.recordStep('Both', () => {
    editor.recordStep('Colour', () => graph.updateNode(ids.row, { fills: [solid(0, 0, 0)] }));
    // The row lies in this list and goes with it, so undoing has to bring the row back and also
    // give it its green again.
    graph.deleteNode(ids.list);
    editor.select([ids.star]);
  });
  expect(editor.undo.undoStack.map(({ label }) => label)).toEqual(['Both']);
  editor.undoAction();
  expect([...editor.state.selectedIds]).toEqual([ids.row]);
  expect(graph.getNode(ids.row)?.fills).toEqual([solid(0, 1, 0)]);
  editor.redoAction();
  expect([...editor.state.selectedIds]).toEqual([ids.star]);
});

test('an instance that comes back still has the size that its file gives it', async () => {
  const { graph } = readDesign(await serializeDesign(openRichEditor().graph));
  const { id } = layerNamed(graph, layerNamed(graph, graph.rootId, 'Group').id, 'Style=Plain');
  // The height hugs the content, so a layout that worked it out anew would hardly arrive at 333.
  // Finding 333 after `computeAllLayouts` shows that the stored size came back with the layer.
  const size = { layoutMode: 'VERTICAL', primaryAxisSizing: 'HUG', height: 333 } as const;
  graph.preserveSourceMetadataDuring(() => graph.updateNode(id, size));
  const editor = openEditor(graph);
  editor.select([id]);
  editor.deleteSelected();
  editor.undoAction();
  computeAllLayouts(editor.graph, id);
  expect(graph.getNode(id)?.height).toBe(333);
});

test('whoever takes back or repeats a step of another page sees it there', async () => {
  const { editor, graph, ids, otherPageId } = openRichEditor();
  editor.select([ids.row]);
  editor.recordStep('Colour', () => graph.updateNode(ids.row, { fills: [solid(0, 0, 0)] }));
  // Both functions are called without the editor in front, so they can't rely on `this`. Each turn
  // starts from the other page, and the right one has to show as soon as the call returns, with
  // nothing awaited.
  for (const step of [editor.undoAction, editor.redoAction]) {
    await editor.switchPage(otherPageId);
    step();
    expect(editor.state.currentPageId).toBe(ids.pageId);
  }
  editor.select([ids.row]);
  editor.deleteSelected();
  await editor.switchPage(otherPageId);
  editor.undoAction();
  expect([editor.state.currentPageId, ...editor.state.selectedIds]).toEqual([ids.pageId, ids.row]);
});

test('the steps of a deleted page are gone, and each press takes back one of those that are left', async () => {
  const { editor, graph, ids, otherPageId } = openRichEditor();
  const recolor = (green: number) =>
    editor.recordStep('Colour', () => graph.updateNode(ids.row, { fills: [solid(0, green, 0)] }));
  const greenOfRow = () => graph.getNode(ids.row)?.fills[0].color.g;
  const drawThere = () => editor.createShape('RECTANGLE', 0, 0, 10, 10, otherPageId);
  drawThere();
  recolor(0.2);
  const drawn = drawThere();
  // When the page is deleted, the graph no longer knows this layer, yet the steps that drew and
  // deleted it have to go with the page.
  editor.recordStep('Delete', () => graph.deleteNode(drawn));
  drawThere();
  recolor(0.4);
  drawThere();
  editor.deletePage(otherPageId);
  // Only the two recolourings are left: from 0.4, undoing gives 0.2 and then the original 1,
  // redoing gives 0.2 and 0.4. A leftover step of the deleted page would add a press that changes
  // nothing and so repeat a number.
  const seen = [greenOfRow()];
  while (editor.undo.canUndo) {
    editor.undoAction();
    seen.push(greenOfRow());
  }
  while (editor.undo.canRedo) {
    editor.redoAction();
    seen.push(greenOfRow());
  }
  expect(seen).toEqual([0.4, 0.2, 1, 0.2, 0.4]);
});

test('what fails halfway leaves nothing behind', () => {
  const { editor, graph, ids } = openRichEditor();
  const fail = () =>
    editor.recordStep('Half', () => {
      // By the time of the throw, list and row are already gone; `recordStep` has to put them
      // back, pass the error on and keep the step out of the history.
      graph.deleteNode(ids.list);
      throw new Error('no room');
    });
  expect(fail).toThrow('no room');
  expect([graph.getNode(ids.row)?.parentId, editor.undo.canUndo]).toEqual([ids.list, false]);
});

test('an undone step leaves instances of an opened design as they were', async () => {
  const { editor, graph, ids } = openRichEditor();
  const follower = graph.getChildren(ids.button)[0];
  // Files say where such layers lie, which needn't be where their component has them.
  graph.applyImportedStateDuring(() => graph.updateNode(follower.id, { x: 7.5 }));
  editor.renameNode(ids.plain, 'Big');
  editor.undoAction();
  // Instances may be brought up to date after the undo has returned, so looking at once could miss
  // a late change.
  await settled();
  expect(follower.x).toBe(7.5);
});

test('a step that is given up leaves instances their layers', async () => {
  const { editor, graph, ids } = openRichEditor();
  const before = stateOf(graph);
  const step = editor.beginStep();
  step.run(() => graph.deleteNode(graph.getChildren(ids.plain)[0].id));
  step.cancel();
  await settled();
  expect(stateOf(graph)).toEqual(before);
});

test('changes with one key are one step, whichever layers each of them touches', () => {
  const { editor, graph, ids } = openRichEditor();
  // The row is changed twice: undoing must lead to 1, from before the first change, not to 0.5,
  // and redoing to the last value, 0.3.
  for (const [id, opacity] of [
    [ids.row, 0.5],
    [ids.star, 0.4],
    [ids.row, 0.3],
  ] as const)
    editor.recordStep('Opacity', () => graph.updateNode(id, { opacity }), 'opacity');
  const opacities = () => [ids.row, ids.star].map((id) => graph.getNode(id)?.opacity);
  editor.undoAction();
  expect([opacities(), editor.undo.canUndo]).toEqual([[1, 1], false]);
  editor.redoAction();
  expect(opacities()).toEqual([0.3, 0.4]);
});

test('changes with one key stay whole when a step between them was undone', () => {
  const { editor, graph, ids } = openRichEditor();
  const fade = (id: string, key?: string) =>
    editor.recordStep('Opacity', () => graph.updateNode(id, { opacity: 0.5 }), key);
  fade(ids.row, 'opacity');
  fade(ids.list);
  editor.undoAction();
  // This joins the row's step, although the list's step came and went in between: the single undo
  // that follows resets both layers.
  fade(ids.star, 'opacity');
  editor.undoAction();
  expect([ids.row, ids.star].map((id) => graph.getNode(id)?.opacity)).toEqual([1, 1]);
});

test('a captured change there and back leaves the comments alone', () => {
  const { editor, graph, ids } = openRichEditor();
  const finish = editor.captureDocumentChange();
  graph.deleteNode(ids.group);
  // The root lies on no page, so its new name adds nothing to `pageIds`, but it is restored all
  // the same.
  graph.updateNode(graph.rootId, { name: 'New' });
  const change = finish();
  expect(change.pageIds).toEqual([ids.pageId]);
  editor.restoreDocumentChange(change, 'before');
  expect([graph.getNode(ids.star)?.parentId, graph.getNode(graph.rootId)?.name]).toEqual([ids.group, 'Document']);
  editor.restoreDocumentChange(change, 'after');
  expect(graph.getNode(ids.star)).toBeUndefined();
});
