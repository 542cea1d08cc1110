import { expect, test } from 'vitest';
import { fire } from '#platform';
import type { Editor } from '../../Editor';
import { timelineCallbacks } from '../../screen/timeline/timelineCallbacks';
import { canvasPointer } from '../../testing/canvasPointer';
import { createTestEditor } from '../../testing/createTestEditor';
import { keyedProject } from '../../testing/keyedProject';
import { penTool } from './penTool';

type TestEditor = ReturnType<typeof drawThreePoints>;

/** With the pen, over a project with layers. */
function drawThreePoints() {
  const test = createTestEditor(keyedProject());
  const pointer = canvasPointer(test.editor);
  test.editor.screen.chooseTool('pen');
  for (const x of [100, 200, 300]) {
    pointer.press(x, 400);
    pointer.end(x, 400);
  }
  return { ...test, pointer };
}

test.each<[string, (test: TestEditor) => unknown]>([
  ['another window', ({ events }) => events.dispatchEvent(new Event('blur'))],
  [
    'a call on the phone',
    ({ page, events }) => {
      page.isVisible = false;
      events.dispatchEvent(new Event('visibilitychange'));
    },
  ],
  ['a layer chosen in the timeline', ({ editor }) => timelineCallbacks(editor).onSelect('a')],
  [
    'a look around with the hand',
    ({ editor }) => {
      editor.screen.chooseTool('hand');
      editor.screen.chooseTool('hand');
    },
  ],
])('an unfinished path outlives %s, which only takes back the point in the hand', (_, interrupt) => {
  const drawn = drawThreePoints();
  drawn.pointer.press(400, 100);
  interrupt(drawn);
  expect(drawn.editor.state.tool).toBe('pen');
  expect(drawn.editor.state.penPoints.map(({ x }) => x)).toEqual([100, 200, 300]);
});

test('in a small composition, the pen and the hand draw as finely as the screen shows it', () => {
  const { editor } = createTestEditor({ ...keyedProject(), layers: [], width: 24, height: 24 });
  const pointer = canvasPointer(editor);
  editor.screen.chooseTool('pen');
  const corners = [
    [100, 100],
    [313, 100],
    [313, 313],
    [100, 313],
  ];
  for (const [x, y] of [...corners, [108, 96]]) {
    pointer.press(x, y);
    pointer.end(x, y);
  }
  editor.screen.chooseTool('freehand');
  pointer.press(200, 200);
  for (const [x, y] of [...corners, [202, 200]]) pointer.move(x / 50 + 200, y / 50 + 200);
  pointer.end(206, 206);
  const [square, stroke] = editor.state.view.layers;
  expect([square.points.length, square.closed, Math.round(square.width)]).toEqual([4, true, 10]);
  expect(stroke.points.length).toBeGreaterThan(2);
});

test('undo takes back the last point, and only then what was done before', () => {
  const { editor, pointer } = drawThreePoints();
  const { project } = editor.state;
  pointer.press(400, 100);
  for (const left of [3, 2, 1, 0]) {
    editor.document.undoEdit();
    expect(editor.state.penPoints).toHaveLength(left);
  }
  expect(editor.state).toMatchObject({ tool: 'pen', project });
});

test('what is selected when the pen is left stays selected, and the drawing bar gives the path up', () => {
  const { editor } = drawThreePoints();
  const count = editor.state.view.layers.length;
  editor.layers.addShapeLayer('star');
  const [star, line] = editor.state.view.layers.slice(count);
  expect(line).toMatchObject({ kind: 'path', closed: false });
  expect(editor.state).toMatchObject({ tool: 'select', penPoints: [], selectedLayerId: star.id });
});

test.each<[string, (editor: Editor) => unknown]>([
  ['the cross beside it', (editor) => penTool.drawing?.buttons.at(-1)?.run(editor)],
  [
    'Escape',
    ({ commands }) =>
      commands
        .list()
        .find(({ id }) => id === 'cancel-escape')
        ?.run(),
  ],
])('%s gives up an unfinished path', (_, giveUp) => {
  const { editor } = drawThreePoints();
  const { layers } = editor.state.view;
  giveUp(editor);
  expect(editor.state).toMatchObject({ tool: 'select', penPoints: [], canUndo: false, view: { layers } });
});

test.each<[string, (test: TestEditor) => unknown]>([
  ['the timeline in the dock', ({ editor }) => editor.screen.chooseChromeTool('movement')],
  [
    'another tool behind the hand',
    ({ editor }) => {
      editor.screen.chooseTool('hand');
      editor.screen.chooseTool('select');
    },
  ],
  ['whoever leaves', ({ events }) => fire(events, 'frestovane-leave')],
  ['the way back', ({ editor }) => editor.saving.goBack()],
  ['closing the project', ({ editor }) => editor.saving.closeEditor()],
])('%s keeps an unfinished path as a line', (_, leave) => {
  const drawn = drawThreePoints();
  const count = drawn.editor.state.view.layers.length;
  leave(drawn);
  expect(drawn.editor.state.view.layers.slice(count)).toMatchObject([{ kind: 'path', closed: false }]);
  expect(drawn.editor.state.penPoints).toEqual([]);
  drawn.editor.document.undoEdit();
  expect(drawn.editor.state.view.layers).toHaveLength(count);
});

test('on a phone a hidden page leaves an unfinished path on the device, for as long as nobody sees it', () => {
  const { editor, page, events, flushed } = drawThreePoints();
  const { project } = editor.state;
  page.isOnPhone = true;
  for (const isVisible of [false, true, false]) {
    page.isVisible = isVisible;
    events.dispatchEvent(new Event('visibilitychange'));
  }
  const count = project.layers.length;
  expect(flushed.map(({ layers }) => layers.length)).toEqual([count + 1, count, count + 1]);
  expect(editor.state).toMatchObject({ project, tool: 'pen' });
});

test('whoever presses something else than the edited path is done with its points', () => {
  const { editor, pointer } = drawThreePoints();
  editor.canvas.finishPenPath();
  const [, other, , path] = editor.state.view.layers;
  pointer.press(250, 390, path);
  expect(editor.state).toMatchObject({ tool: 'nodes', selectedLayerId: path.id });
  pointer.press(50, 50, other);
  pointer.move(90, 50);
  pointer.end(90, 50);
  expect(editor.state).toMatchObject({ tool: 'select', selectedLayerId: other.id });
  expect(editor.state.view.layers[1].x).toBeGreaterThan(other.x + 30);
});
