import { beforeAll, expect, test } from 'vitest';
import { serializeDesign } from '#design/formats';
import { knownIdsOf, noteOpenedFile, readDesign } from '#design/formats/testing';
import { editsBetween } from '#design/scene';
import { layerNamed } from '#design/scene/testing';
import { loadLayoutEngine } from '#design/text';
import type { Editor } from '../core/createEditor';
import { openEditor, openRichEditor, settled } from '../testing/testCommands';

beforeAll(loadLayoutEngine);

test('no step leads back to a variable that somebody else has deleted, and later ones stay', async () => {
  const editor = await openDesign();
  const list = named(editor, 'List');
  const gap = list.boundVariables.itemSpacing;
  editor.unbindVariable(list.id, 'itemSpacing');
  editor.updateNodeWithUndo(list.id, { name: 'Shelf' });
  const { name } = editor.graph.variables.get(gap) ?? {};
  await followOther(editor, (other) => {
    for (const variable of other.graph.variables.values())
      if (variable.name === name) other.removeVariable(variable.id);
  });

  editor.undoAction();
  expect(editor.getNode(list.id)).toMatchObject({ name: 'List', boundVariables: {} });
  expect(editor.undo.canUndo).toBe(false);
});

test('a colour that was given a variable is the former one again', async () => {
  const editor = await openDesign();
  const { id, fills } = named(editor, 'Title');
  const color = [...editor.graph.variables.values()].find(({ type }) => type === 'COLOR')?.id ?? '';
  editor.bindVariable(id, 'fills/0/color', color);
  await followOther(editor, (other) => other.renameNode(named(other, 'Star').id, 'Sun'));

  editor.undoAction();
  expect(editor.getNode(id)).toMatchObject({ fills, boundVariables: {} });
});

test('a text in an instance within another one is the former one again, also in the file', async () => {
  const { editor: first, graph, ids } = openRichEditor();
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
  const [{ id: button }] = editor.getChildren(named(editor, 'Here').id);
  editor.setInstanceComponentProperty(button, propertyId, 'Buy');
  await followOther(editor, (other) => other.renameNode(named(other, 'Star').id, 'Sun'));

  editor.undoAction();
  await settled();
  expect(label(readDesign(await serializeDesign(editor.graph))).text).toBe(text);
});

test('the layers of a detached instance follow its component again', async () => {
  const editor = await openDesign();
  const instance = named(editor, 'Group').childIds.find((id) => editor.getNode(id)?.type === 'INSTANCE') ?? '';
  const follows = () => editor.getChildren(instance).map(({ componentId }) => componentId);
  const before = follows();
  editor.select([instance]);
  editor.detachInstance();
  await followOther(editor, (other) => other.renameNode(named(other, 'Star').id, 'Sun'));

  editor.undoAction();
  expect(follows()).toEqual(before);
});

test('a layer is no longer mirrored, though somebody else has moved it', async () => {
  const editor = await openDesign();
  const { id } = named(editor, 'List');
  editor.flipNodes([id], 'vertical');
  await followOther(editor, (other) => other.updateNodeWithUndo(named(other, 'List').id, { x: 200 }));

  editor.undoAction();
  expect(editor.getNode(id)).toMatchObject({ x: expect.closeTo(200), rotation: 0, flipX: false, flipY: false });
});

test('a picture comes back with its layer', async () => {
  const editor = await openDesign();
  const { id } = named(editor, 'Row');
  const picture = new Uint8Array([1, 2, 3]);
  editor.graph.images.set('0a', picture);
  editor.deleteNodes([id]);
  await followOther(editor, (other) => other.renameNode(named(other, 'Star').id, 'Sun'));

  editor.undoAction();
  expect(editor.getImage('0a')).toEqual(picture);
});

test('what somebody else has made lies above all that comes back', async () => {
  const editor = await openDesign();
  const page = editor.getPages()[1].id;
  const layers = (['FRAME', 'ELLIPSE'] as const).map((type) => editor.createShape(type, 0, 0, 50, 50, page));
  editor.deleteNodes(layers);
  await followOther(editor, (other) => other.createShape('TEXT', 0, 0, 50, 20, other.getPages()[1].id));

  editor.undoAction();
  expect(editor.getChildren(page).map(({ type }) => type)).toEqual(['FRAME', 'ELLIPSE', 'TEXT']);
});

test('layers keep the order that somebody else has given them', async () => {
  const editor = await openDesign();
  const page = editor.state.currentPageId;
  const names = () => editor.getChildren(page).map(({ name }) => name);
  editor.deleteNodes([named(editor, 'Line').id]);
  editor.createShape('TEXT', 0, 0, 50, 20, page);
  const [lowest, ...others] = names();
  await followOther(editor, (other) => {
    other.select([named(other, lowest).id]);
    other.bringToFront();
  });

  editor.undoAction();
  expect(names()).toEqual([...others.slice(0, -1), lowest]);
  editor.undoAction();
  expect(names()).toEqual([others[0], 'Line', ...others.slice(1, -1), lowest]);
});

test('a layer that somebody else has put into a frame keeps its place', async () => {
  const editor = await openDesign();
  const { id } = named(editor, 'List');
  editor.updateNodeWithUndo(id, { name: 'Shelf' });
  editor.select([id]);
  editor.bringToFront();
  await followOther(editor, (other) => {
    other.select([named(other, 'Shelf').id]);
    other.frameSelection();
  });

  expect(editor.undo.canUndo).toBe(false);
});

const named = ({ graph }: Editor, name: string) => layerNamed(graph, graph.rootId, name);

const openDesign = async () => openFile(await serializeDesign(openRichEditor().graph));

async function openFile(file: Uint8Array): Promise<Editor> {
  const { graph } = readDesign(file);
  await noteOpenedFile(file, graph);
  return openEditor(graph);
}

/** Another device goes on with the design, and what it did there comes back. */
async function followOther(editor: Editor, work: (other: Editor) => unknown): Promise<void> {
  await settled();
  const file = await serializeDesign(editor.graph);
  const other = await openFile(file.slice());
  await work(other);
  const ids = knownIdsOf(file, editor.graph);
  const { graph } = readDesign(await serializeDesign(other.graph), ids);
  editor.followEdits(graph, editsBetween(readDesign(file, ids).graph, graph));
}
