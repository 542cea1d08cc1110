/*
 * Checks what becomes of local edits when another device has saved the same design. Both versions
 * grow from one file that was in step with the cloud, and each adds a layer of its own to the same
 * row. The age that the cloud gives for its version then decides: if that version was there before
 * the edits began, they are joined on top of it, otherwise the two stay in conflict.
 */
import { expect, onTestFinished, test, vi } from 'vitest';
import { parseDesignBytes, serializeDesign } from '#design/formats';
import { SceneGraph } from '#design/scene';
import { layerNamed } from '#design/scene/testing';
import { loadLayoutEngine, withLayout } from '#design/text';
import type { DesignDocument } from './DesignDocument';
import { acknowledgeDesign, getDesign, mergeRemoteDesign, saveDesign, saveEditedDesign } from './designStore';
import { takeUnderEdits } from './takeUnderEdits';

/** A design with a row, as it was in step with the cloud, as it was edited here, and as another device has saved it. */
async function editedTwice() {
  await loadLayoutEngine();
  const graph = new SceneGraph();
  const add = (to: SceneGraph, name: string) =>
    withLayout(to, () =>
      to.createNode('RECTANGLE', layerNamed(to, to.rootId, 'Row').id, { name, width: 20, height: 20 }),
    );
  graph.createNode('FRAME', graph.getPages()[0].id, { name: 'Row', layoutMode: 'HORIZONTAL', itemSpacing: 10 });
  add(graph, 'One');
  const first: DesignDocument = {
    id: crypto.randomUUID(),
    title: 'Лого',
    createdAt: '2030-01-01T00:00:00Z',
    updatedAt: '2030-01-01T00:00:00Z',
    bytes: await serializeDesign(graph),
  };
  // Parses the first file anew each time, so neither version has the layer of the other.
  const withLayer = async (name: string, changes: Partial<DesignDocument>) => {
    const copy = await parseDesignBytes(first.bytes);
    add(copy, name);
    return { ...first, ...changes, bytes: await serializeDesign(copy) };
  };
  await saveDesign(first);
  await acknowledgeDesign(first, 'guest', 1);
  const edited = await withLayer('Own', { updatedAt: '2030-01-01T00:00:02Z' });
  expect(await saveEditedDesign(edited, 'guest', first)).toBe(true);
  return { edited, newer: await withLayer('Other', { updatedAt: '2030-01-01T00:00:01Z', title: 'Знак' }) };
}

test('what another device had saved before lies under the edits, and rows have room for both', async () => {
  const { newer } = await editedTwice();
  // Sixty seconds reach back beyond the edit made a moment ago. The title comes from the other
  // device, as the edits here left it alone.
  await takeUnderEdits('guest', { document: newer, version: 2 }, async () => 60);
  const stored = await getDesign(newer.id);
  expect(stored).toMatchObject({ dirty: true, baseVersion: 2, conflict: false, document: { title: 'Знак' } });
  const graph = await parseDesignBytes(stored?.document.bytes ?? new Uint8Array());
  const row = graph.getChildren(layerNamed(graph, graph.rootId, 'Row').id);
  // Each layer is 20 wide with a gap of 10, so the three start at 0, 30 and 60.
  expect(row.map(({ name, x }) => [name, x])).toEqual([
    ['One', 0],
    ['Other', 30],
    ['Own', 60],
  ]);
});

test.each([
  ['has saved it only since', 0],
  ['is one of which the cloud can’t tell that', undefined],
])('edits stay a version of their own where the other device %s', async (_, seconds) => {
  const { newer, edited } = await editedTwice();
  // With the clock held five seconds on, a version that is 0 seconds old is clearly later than the
  // edit.
  const now = Date.now() + 5000;
  vi.spyOn(Date, 'now').mockImplementation(() => now);
  onTestFinished(() => void vi.restoreAllMocks());
  await takeUnderEdits('guest', { document: newer, version: 2 }, async () => seconds);
  // The edits were not joined, so the ordinary merge finds them still there and marks the
  // conflict, with the edited document kept.
  await mergeRemoteDesign(newer, 'guest', 2);
  expect(await getDesign(newer.id)).toMatchObject({ conflict: true, document: { updatedAt: edited.updatedAt } });
});
