/*
 * Encodes small graphs as clipboard HTML and decodes the document inside again, so the checks see
 * the records in the order and with the keys that a pasting program gets.
 */
import { expect, test } from 'vitest';
import { SceneGraph } from '#design/scene';
import { decodeFigDocument } from '../container/decodeFigDocument';
import type * as Fig from '../schema/FigRecords';
import { readClipboardPage } from './clipboardPage';
import { encodeFigClipboard } from './encodeFigClipboard';

async function recordsOf(graph: SceneGraph): Promise<readonly Fig.NodeChange[]> {
  const page = readClipboardPage(await encodeFigClipboard(graph));
  return page ? decodeFigDocument(page.design).nodeChanges : [];
}

test('a copy says what was copied first, and what that needs only where it needs something', async () => {
  const graph = new SceneGraph();
  const [page] = graph.getPages();
  const hidden = graph.addPage('Clipboard dependencies');
  // This page is there from the start, yet the first expectation lacks it: with nothing on it, it
  // is left out.
  graph.updateNode(hidden.id, { internalOnly: true });
  const box = graph.createNode('RECTANGLE', page.id, { name: 'Box' });
  const names = async () => (await recordsOf(graph)).map(({ name }) => name);
  expect(await names()).toEqual(['Document', 'Page 1', 'Box']);

  const { id: theme } = graph.createCollection('Theme');
  const { id: round } = graph.createVariable('Round', 'FLOAT', theme, 8);
  graph.bindVariable(box.id, 'cornerRadius', round);
  expect(await names()).toEqual(['Document', 'Page 1', 'Box', 'Clipboard dependencies', 'Theme', 'Round']);
  // The order checked just above puts the collection and its variable last.
  const [collection, variable] = (await recordsOf(graph)).slice(-2);
  // Other programs know variables by their keys.
  expect([collection.key, variable.key]).toEqual([
    expect.stringMatching(/^\w{40}$/),
    expect.stringMatching(/^\w{40}$/),
  ]);
  expect(variable.variableSetID?.assetRef).toEqual({ key: collection.key, version: collection.version });
  // Keys are given to a clone, so the graph that was copied from still has none.
  expect(graph.variables.get(round)?.key).toBeUndefined();
});
