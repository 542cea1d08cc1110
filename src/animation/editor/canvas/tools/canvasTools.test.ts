/*
 * Checks in a test editor what becomes of a drawing that is interrupted, undone, finished or left.
 * `canvasPointer` plays presses, moves and ends, and the tests then read `editor.state`:
 * `penPoints` holds what is still being drawn, `view.layers` what has become a layer. Pen tests
 * mostly begin with `drawThreePoints`; `drawStrokes` needs the freehand tool to be chosen first.
 * Where new layers matter, the old ones are counted or kept before the step that is tested.
 */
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
      // The first call remembers the pen in `toolBehindHand`, the second gives way to it again.
      editor.screen.chooseTool('hand');
      editor.screen.chooseTool('hand');
    },
  ],
])('an unfinished path outlives %s, which only takes back the point in the hand', (_, interrupt) => {
  const drawn = drawThreePoints();
  // No `end` follows, so this fourth point is still held when the interruption comes.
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
  // Neighbouring corners lie 213 pixels apart, about 10 units here. The last press is hypot(8, 4)
  // ≈ 9 pixels from the first corner, within the pen's reach of 15, so it closes the square
  // instead of adding a fifth point. Were the 15 taken as units, the press on the fourth corner,
  // 10 units from the first, would already close a triangle.
  for (const [x, y] of [...corners, [108, 96]]) {
    pointer.press(x, y);
    pointer.end(x, y);
  }
  editor.screen.chooseTool('freehand');
  pointer.press(200, 200);
  // Shrunk to a fiftieth, the corners span about 4 pixels, or 0.2 units. With a least step of 0.8
  // units instead of 0.8 pixels, `move` would keep none of them.
  for (const [x, y] of [...corners, [202, 200]]) pointer.move(x / 50 + 200, y / 50 + 200);
  pointer.end(206, 206);
  const [square, stroke] = editor.state.view.layers;
  expect([square.points.length, square.closed, Math.round(square.width)]).toEqual([4, true, 10]);
  expect(stroke.points.length).toBeGreaterThan(2);
});

test('undo takes back the last point, redo sets it again, and another point ends that', () => {
  const { editor, pointer } = drawThreePoints();
  // Taken before the fourth press, so this `penPoints` holds three points, and the loop over it
  // below redoes three times.
  const { project, penPoints } = editor.state;
  pointer.press(400, 100);
  // The held fourth point counts as well, so the first undo leaves three.
  for (const left of [3, 2, 1, 0]) {
    editor.document.undoEdit();
    expect(editor.state.penPoints).toHaveLength(left);
  }
  expect(editor.state).toMatchObject({ tool: 'pen', project });
  for (const _ of penPoints) editor.document.redoEdit();
  expect(editor.state.penPoints).toEqual(penPoints);
  editor.document.redoEdit();
  expect(editor.state.penPoints.at(-1)).toMatchObject({ x: 400, y: 100 });
  editor.document.undoEdit();
  editor.document.undoEdit();
  // The two undos left 100 and 200. This press empties `undonePoints`, so the redo below finds
  // nothing and 300 does not come back.
  pointer.press(250, 100);
  pointer.end(250, 100);
  editor.document.redoEdit();
  expect(editor.state.penPoints.map(({ x }) => x)).toEqual([100, 200, 250]);
});

test('points and what is done elsewhere meanwhile are undone and redone in their order', () => {
  const { editor, pointer } = drawThreePoints();
  const rename = (title: string) =>
    editor.document.edit({ label: 'Изменение слоя', change: (view) => ({ ...view, title }) });
  // One string for each state: after the steps below it ends as `a 3`, `b 3`, `b 4` and `c 4`.
  const seen = () => `${editor.state.project.title} ${editor.state.penPoints.length}`;
  const states = [seen()];
  const steps = [
    () => rename('a'),
    () => rename('b'),
    () => {
      pointer.press(400, 100);
      pointer.end(400, 100);
    },
    () => rename('c'),
  ];
  for (const step of steps) {
    step();
    states.push(seen());
  }
  // Going back meets `b 4`, `b 3`, `a 3` and then the first state. Each pen point carries the
  // `stepsDone` of its press as `afterStep`, which places it among the edits.
  const back = steps.map(() => {
    editor.document.undoEdit();
    return seen();
  });
  expect(back).toEqual(states.slice(0, -1).reverse());
  const forth = steps.map(() => {
    editor.document.redoEdit();
    return seen();
  });
  expect(forth).toEqual(states.slice(1));
});

test.each(['Delete', 'Backspace'])('%s takes back the last point, also after a click on a layer’s row', (key) => {
  const { editor } = drawThreePoints();
  const { project } = editor.state;
  // Layer `a` is selected now, yet the key has to take points and not this layer: the project and
  // the selection are the same at the end.
  timelineCallbacks(editor).onSelect('a');
  for (const left of [2, 1, 0]) {
    const command = editor.commands.forKey({ key, code: key } as KeyboardEvent);
    // A missing command, or one without `isUsable`, gives undefined and fails here, too.
    expect(command?.isUsable?.(editor.state)).toBe(true);
    command?.run(editor);
    expect(editor.state.penPoints).toHaveLength(left);
  }
  expect(editor.state).toMatchObject({ project, selectedLayerId: 'a' });
});

test('Shift holds points and tangents in steps of 45°, and Alt the tangent on the other side', () => {
  const { editor, pointer } = drawThreePoints();
  const held = { shiftKey: true };
  const last = () => editor.state.penPoints.at(-1);
  pointer.press(390, 320, undefined, held);
  // From the last point at (300, 400) the pointer is 90 to the right and 80 up. The nearest step
  // of 45° makes that 90 and 90, hence y 310.
  expect(last()).toMatchObject({ x: 390, y: 310 });
  pointer.move(430, 325, held);
  // Tangents are measured from where the pointer was pressed, (390, 320), not from the point that
  // Shift moved: 40 to the right and 5 down becomes level.
  expect(last()).toMatchObject({ outX: 40, outY: 0, inX: -40 });
  pointer.move(430, 350, { altKey: true });
  // Alt keeps the incoming side as the move before left it. Its `-0` is the negated `outY` of 0,
  // which the matcher tells from 0.
  expect(last()).toMatchObject({ outX: 40, outY: 30, inX: -40, inY: -0 });
  pointer.move(430, 350);
  expect(last()).toMatchObject({ inX: -40, inY: -30 });
  pointer.end(430, 350);
  editor.canvas.finishPenPath(false);
  // Stored points count in the layer's own coordinates, so x and y may be any number here.
  // `toEqual` also demands that no `afterStep` gets into the layer.
  const [x, y] = [expect.any(Number), expect.any(Number)];
  const stored = editor.state.view.layers.at(-1)?.points.at(-1);
  expect(stored).toEqual({ x, y, inX: -40, inY: -30, outX: 40, outY: 30 });
});

test('what is selected when the pen is left stays selected, and the drawing bar gives the path up', () => {
  const { editor } = drawThreePoints();
  const count = editor.state.view.layers.length;
  editor.layers.addShapeLayer('star');
  // The star is added first and the unfinished path after it, but the selection stays with the
  // star.
  const [star, line] = editor.state.view.layers.slice(count);
  expect(line).toMatchObject({ kind: 'path', closed: false });
  expect(editor.state).toMatchObject({ tool: 'select', penPoints: [], selectedLayerId: star.id });
});

const pressEscape = ({ commands }: Editor) =>
  commands
    .list()
    .find(({ id }) => id === 'cancel-escape')
    ?.run();

test('the cross beside it gives up an unfinished path', () => {
  const { editor } = drawThreePoints();
  const { layers } = editor.state.view;
  // The pen's last button is the one that runs `dropDrawnPath`, so its place in the list counts
  // here. No layer and no undo step may remain.
  penTool.drawing?.buttons.at(-1)?.run(editor);
  expect(editor.state).toMatchObject({ tool: 'select', penPoints: [], canUndo: false, view: { layers } });
});

test('Escape leaves an unfinished path as the selected line, which one undo takes back', () => {
  const { editor } = drawThreePoints();
  const { layers } = editor.state.view;
  timelineCallbacks(editor).onSelect('a');
  pressEscape(editor);
  const line = editor.state.view.layers.at(-1);
  // The empty objects match whatever a point holds, so this only demands that there are three.
  expect(line).toMatchObject({ kind: 'path', closed: false, points: [{}, {}, {}] });
  expect(editor.state).toMatchObject({ tool: 'select', penPoints: [], selectedLayerId: line?.id });
  // The line goes as a whole, and its points do not return to the pen.
  editor.document.undoEdit();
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
  // The array has to match in length, too, so exactly one layer was added.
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
  // The copy written while the page is hidden has the path as one more layer, and the copy written
  // when it is seen again goes without it. The editor's own project stays as it was, with the pen
  // still drawing.
  expect(flushed.map(({ layers }) => layers.length)).toEqual([count + 1, count, count + 1]);
  expect(editor.state).toMatchObject({ project, tool: 'pen' });
});

test('the edited path moves as a whole beside its points, and whoever presses something else is done with these', () => {
  const { editor, pointer } = drawThreePoints();
  editor.canvas.finishPenPath();
  const [, other, , path] = editor.state.view.layers;
  // The nearest points are 50 pixels to either side, so the press takes none of them and drags the
  // path by 40. Its `points` stay equal, because only the layer's place changes.
  pointer.press(250, 390, path);
  pointer.move(290, 390);
  pointer.end(290, 390);
  expect(editor.state).toMatchObject({ tool: 'nodes', selectedLayerId: path.id });
  expect(editor.state.view.layers[3]).toMatchObject({ x: path.x + 40, y: path.y, points: path.points });
  // The nodes tool changes to `select` and passes this same press on, so one drag both leaves the
  // points and moves the other layer.
  pointer.press(50, 50, other);
  pointer.move(90, 50);
  pointer.end(90, 50);
  expect(editor.state).toMatchObject({ tool: 'select', selectedLayerId: other.id });
  expect(editor.state.view.layers[1].x).toBeGreaterThan(other.x + 30);
});

/** Strokes from left to right, one below the other. */
function drawStrokes({ editor }: Pick<TestEditor, 'editor'>, count: number): string[] {
  const pointer = canvasPointer(editor);
  return Array.from({ length: count }, (_, k) => {
    pointer.press(100, 100 + 50 * k);
    pointer.move(150, 100 + 50 * k);
    pointer.end(200, 100 + 50 * k);
    // A finished stroke is the last layer, so its id can be read from there.
    return editor.state.view.layers.at(-1)?.id ?? '';
  });
}

test.each<[string, (editor: Editor) => void]>([
  ['the tool', ({ screen }) => screen.chooseTool('select')],
  [
    'the tool behind the hand',
    ({ screen }) => ['hand', 'select'].forEach((tool) => void screen.chooseTool(tool as 'hand')),
  ],
  ['the canvas for effects', ({ screen }) => screen.chooseChromeTool('effects')],
])('who leaves %s has all that was drawn by hand together', (_, leave) => {
  const test = createTestEditor(keyedProject());
  const { editor } = test;
  editor.screen.chooseTool('freehand');
  const strokes = drawStrokes(test, 4);
  // Until then the last one alone gets another colour, or is taken back.
  expect(editor.state).toMatchObject({ selectedLayerId: strokes[3], selectedLayerIds: null });
  // Takes back the fourth stroke, so that leaving gathers the first three. The undo after that
  // takes the third out of the selection as well.
  editor.document.undoEdit();
  leave(editor);
  expect(editor.state.selectedLayerIds).toEqual(strokes.slice(0, 3));
  editor.document.undoEdit();
  expect(editor.state.selectedLayerIds).toEqual(strokes.slice(0, 2));
});

test.each<[string, (editor: Editor) => void, string | null]>([
  ['a layer in between', (editor) => timelineCallbacks(editor).onSelect('a'), 'a'],
  ['a shape to add', ({ layers }) => layers.addShapeLayer('star'), expect.any(String)],
  ['nothing any more', (editor) => timelineCallbacks(editor).onDeselect?.(), null],
])('who draws by hand and chooses %s has only that', (_, choose, selectedLayerId) => {
  const test = createTestEditor(keyedProject());
  test.editor.screen.chooseTool('freehand');
  drawStrokes(test, 2);
  // After this choice the strokes no longer belong together, so the change of tool below must not
  // select them again.
  choose(test.editor);
  test.editor.screen.chooseTool('select');
  expect(test.editor.state).toMatchObject({ selectedLayerId, selectedLayerIds: null });
});

test('a new drawing takes nothing of the last one along', () => {
  const test = createTestEditor(keyedProject());
  const { screen } = test.editor;
  // The two strokes of the first drawing stay as layers, but at the end only the three of the
  // second may be selected.
  const drawings = [2, 3].map((count) => {
    screen.chooseTool('freehand');
    const strokes = drawStrokes(test, count);
    screen.chooseTool('select');
    return strokes;
  });
  expect(test.editor.state.selectedLayerIds).toEqual(drawings[1]);
});
