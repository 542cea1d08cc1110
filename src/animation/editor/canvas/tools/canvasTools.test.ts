import { expect, test } from 'vitest';
import { timelineCallbacks } from '../../screen/timeline/timelineCallbacks';
import { canvasPointer } from '../../testing/canvasPointer';
import { createTestEditor } from '../../testing/createTestEditor';
import { keyedProject } from '../../testing/keyedProject';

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

test('a path goes with its tool, also when the hand lies over that', () => {
  for (const tool of ['pen', 'hand'] as const) {
    const { editor } = drawThreePoints();
    if (tool === 'hand') editor.screen.chooseTool(tool);
    editor.layers.addShapeLayer('star');
    expect(editor.state).toMatchObject({ tool: 'select', penPoints: [] });
  }
});

test.each<[string, (test: TestEditor) => unknown]>([
  [
    'Escape',
    ({ editor }) =>
      editor.commands
        .list()
        .find(({ id }) => id === 'cancel-escape')
        ?.run(),
  ],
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
