/*
 * Runs the arranging and nudging commands of an editor on its rich test design and on rows of
 * plain boxes. The shared command tests take named commands, while the tests below them check
 * places worked out by hand, saved files and the labels in the undo history. The nudging test runs
 * on fake timers, which are taken back after each test.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { serializeDesign } from '#design/formats';
import { readDesign } from '#design/formats/testing';
import { type DesignNode, getAxisAlignedWorldBounds } from '#design/scene';
import { layerNamed } from '#design/scene/testing';
import { openRichEditor, testCommands } from '../testing/testCommands';

afterEach(() => void vi.useRealTimers());

testCommands({
  flip: ({ editor, ids }) => editor.flipNodes([ids.list, ids.star], 'vertical'),
  turn: ({ editor, ids }) => editor.rotateNodes([ids.list, ids.star], 100),
  align: ({ editor, ids }) => editor.alignNodes([ids.list, ids.group, ids.line], 'vertical', 'max'),
  'align to the frame': ({ editor, ids }) => {
    editor.select([ids.star]);
    editor.alignToParent('horizontal', 'max');
  },
  distribute: ({ editor, ids }) => editor.distributeNodes([ids.list, ids.group, ids.line], 'horizontal'),
  'nudge layers and reorder a column': ({ editor, ids }) => {
    editor.select([ids.star, ids.title]);
    editor.nudgeSelected(0, 10);
    editor.nudgeSelected(0, 10);
    // Ends the burst at once, since the pause that would otherwise end it takes 300 ms.
    editor.flushNudge();
  },
});

/** Boxes in a row on the page. */
function openRow(...boxes: Partial<DesignNode>[]) {
  const { editor, graph, ids } = openRichEditor();
  const row = boxes.map((box) => graph.createNode('RECTANGLE', ids.pageId, { width: 10, height: 10, ...box }).id);
  return { editor, graph, ids, row, places: () => row.map((id) => graph.getNode(id)?.x) };
}

test('the free room is shared out evenly, and gaps are told and set', () => {
  const { editor, row, places } = openRow({ x: 0 }, { x: 15, width: 20 }, { x: 100 });
  editor.distributeNodes(row, 'horizontal');
  // The boxes fill 10 + 20 + 10 = 40 of the 110 between the outer edges. The other 70 make two
  // gaps of 35, so the middle box starts at 10 + 35 = 45.
  expect(places()).toEqual([0, 45, 100]);
  editor.setSelectionSpacing(row, 10);
  expect([places(), editor.selectionSpacing(row)]).toEqual([[0, 20, 50], { axis: 'horizontal', gaps: [10, 10] }]);
  expect(editor.canDistributeNodes(row.slice(1))).toBe(false);
});

test('a mirrored line begins in the same place in the saved file, where auto layout puts it', async () => {
  const { editor, graph, ids } = openRichEditor();
  const line = graph.getNode(ids.line);
  editor.updateNodeWithUndo(ids.group, { flipY: true });
  const saved = async () => {
    const opened = readDesign(await serializeDesign(graph)).graph;
    return layerNamed(opened, opened.rootId, 'Line');
  };
  const steps = [
    () => editor.flipNodes([ids.line], 'vertical'),
    () => editor.flipNodes([ids.line], 'horizontal'),
    () => editor.reorderChildWithUndo(ids.line, ids.group, 0),
    () => editor.updateNodeWithUndo(ids.line, { height: 30, rotation: 0, flipX: false, flipY: true }),
  ];
  for (const step of steps) {
    step();
    expect(await saved()).toMatchObject({ x: expect.closeTo(line?.x ?? 0, 3), y: expect.closeTo(line?.y ?? 0, 3) });
  }
});

test('turned layers are aligned as they are seen, and move where the keys point in turned frames', () => {
  const { editor, graph, ids, row } = openRow({ x: 100 }, { x: 0, width: 40, rotation: 90 });
  editor.alignNodes(row, 'horizontal', 'min');
  const frame = graph.createNode('FRAME', ids.pageId, { rotation: 90 }).id;
  graph.reparentNode(row[0], frame);
  const left = () => graph.getNodes(row).map((node) => getAxisAlignedWorldBounds(node, graph).x);
  // Turned by 90 degrees about its middle at x 20, the box of 40 by 10 is seen from 15 to 25. That
  // is the leftmost edge, so the other comes to 15 as well, and entering a turned frame doesn't
  // move it.
  expect(left()).toEqual([15, 15].map((x) => expect.closeTo(x)));
  editor.select(row);
  editor.nudgeSelected(10, 0);
  expect(left()).toEqual([25, 25].map((x) => expect.closeTo(x)));
});

test('a single layer of a page has nothing to be aligned to', () => {
  const { editor, row, places } = openRow({ x: 70 });
  editor.alignNodes(row, 'horizontal', 'min');
  editor.select(row);
  expect([editor.alignToParent('horizontal', 'min'), places()]).toEqual([false, [70]]);
});

test('keys in quick succession are one step, which another command ends', () => {
  vi.useFakeTimers();
  const { editor, row, places } = openRow({ x: 0 });
  const labels = () => editor.undo.undoStack.map(({ label }) => label);
  editor.select(row);
  editor.nudgeSelected(1, 0);
  vi.advanceTimersByTime(200);
  editor.nudgeSelected(1, 0);
  // The second key came after 200 ms and started the 300 ms anew, so nothing is recorded yet.
  expect(labels()).toEqual([]);
  editor.rotateNodes(row, 90);
  expect(labels()).toEqual(['Nudge', 'Rotate']);
  editor.nudgeSelected(10, 0);
  editor.undoAction();
  // Undoing first records the open burst and then takes back just that one, which leaves the 1 + 1
  // of the first burst.
  expect([places(), editor.undo.redoLabel]).toEqual([[2], 'Nudge']);
  editor.nudgeSelected(5, 0);
  vi.advanceTimersByTime(300);
  expect(labels()).toEqual(['Nudge', 'Rotate', 'Nudge']);
});
