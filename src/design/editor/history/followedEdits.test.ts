import { beforeAll, expect, test } from 'vitest';
import { serializeDesign } from '#design/formats';
import { knownIdsOf, noteOpenedFile, readDesign } from '#design/formats/testing';
import { editsBetween } from '#design/scene';
import { layerNamed } from '#design/scene/testing';
import { loadLayoutEngine } from '#design/text';
import { openEditor, openRichEditor } from '../testing/testCommands';

beforeAll(loadLayoutEngine);

test('no step leads back to a variable that somebody else has deleted, and later ones stay', async () => {
  const open = async (file: Uint8Array) => {
    const { graph } = readDesign(file);
    await noteOpenedFile(file, graph);
    return openEditor(graph);
  };
  const editor = await open(await serializeDesign(openRichEditor().graph));
  const list = layerNamed(editor.graph, editor.graph.rootId, 'List');
  const gap = list.boundVariables.itemSpacing;
  editor.unbindVariable(list.id, 'itemSpacing');
  editor.updateNodeWithUndo(list.id, { name: 'Shelf' });

  const file = await serializeDesign(editor.graph);
  const other = await open(file);
  const { name } = editor.graph.variables.get(gap) ?? {};
  for (const variable of other.graph.variables.values()) if (variable.name === name) other.removeVariable(variable.id);
  const ids = knownIdsOf(file, editor.graph);
  const { graph } = readDesign(await serializeDesign(other.graph), ids);
  editor.followEdits(graph, editsBetween(readDesign(file, ids).graph, graph));

  editor.undoAction();
  expect(graph.getNode(list.id)).toMatchObject({ name: 'List', boundVariables: {} });
  expect(editor.undo.canUndo).toBe(false);
});
