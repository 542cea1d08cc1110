/*
 * Plays presses, moves and lifts into a test editor and checks the layers, the selection and the
 * undo state that they leave. openEditor builds the starting state, canvasPointer turns
 * coordinates into events, and the tests read the result back from the editor's state between the
 * steps. An open drag shows its changes in the view and becomes an undo step on the lift, so
 * canUndo tells whether a gesture was taken for an edit. A layer measures 100 by 60 around (100,
 * 100) unless a test says otherwise, which puts its edges at 50 and 150 across and 70 and 130
 * down.
 */
import { expect, test } from 'vitest';
import {
  type AnimatableProperty,
  createLayer,
  createProject,
  type Layer,
  layerOutline,
  parseProjectFile,
  propertyValueAt,
} from '#animation/document';
import type { Vector } from '#basics';
import { shownBounds } from '../layers/shownBounds';
import { canvasPointer } from '../testing/canvasPointer';
import { createTestEditor } from '../testing/createTestEditor';
import { selectionFrameOf } from './transform/selectionFrame';
import { layersInFrame } from './view/layersInFrame';
import { screenScale } from './view/screenScale';

const empty = createProject();
const make = (id: string, fields: Partial<Layer> = {}) =>
  createLayer('rectangle', empty, { id, width: 100, height: 60, x: 100, y: 100, cornerRadius: 0, ...fields });

/**
 * Chooses all the layers unless told otherwise. The last id becomes selectedLayerId, and
 * selectedLayerIds is filled for two or more and null below that. Guides are off so that a drag
 * ends exactly where the pointer does.
 */
function openEditor(layers: readonly Layer[], chosen = layers.map(({ id }) => id)) {
  const test = createTestEditor({ ...empty, layers });
  const { editor } = test;
  editor.store.setState({
    selectedLayerId: chosen.at(-1) ?? null,
    selectedLayerIds: chosen.length > 1 ? chosen : null,
    snapToGuides: false,
  });
  // Looks the layer up anew on each call, because a drag puts new layer objects in the view and
  // one kept from before would show old values. The cast hides that an unknown id gives undefined.
  const layer = (id: string) => editor.state.view.layers.find((other) => other.id === id) as Layer;
  return { ...test, layer, pointer: canvasPointer(editor) };
}

test('layers that are chosen together move as one undo step, and a locked one stays', () => {
  const { editor, layer, pointer } = openEditor([make('a'), make('b', { x: 300 }), make('c', { locked: true })]);
  const before = editor.state.project;
  pointer.press(100, 100, layer('a'));
  for (const step of [10, 20, 40]) pointer.move(100 + step, 105);
  // The moves have changed the view alone; the edit is made on the lift.
  expect(editor.state.canUndo).toBe(false);
  pointer.end(150, 105);
  // The lift counts as the last move: 50 across and 5 down from the press, so a goes from 100 to
  // 150 and b from 300 to 350.
  expect([layer('a'), layer('b'), layer('c')]).toMatchObject([{ x: 150, y: 105 }, { x: 350 }, { x: 100 }]);
  editor.document.undoEdit();
  expect(editor.state.project.layers).toEqual(before.layers);
  expect(editor.state.canUndo).toBe(false);
});

test.each(['mouse', 'touch'])(
  'a click with a %s on one of the layers chosen together means that one alone',
  (pointerType) => {
    const layers = [make('a'), make('b', { x: 300 }), make('c', { x: 200, y: 300 })];
    for (const { id, x, y } of layers) {
      const { editor, layer, pointer } = openEditor(layers);
      pointer.press(x, y, layer(id), { pointerType });
      // The press must keep all three, as it may still become a drag of them together. The lift
      // without a drag narrows the choice to the pressed layer.
      expect(editor.state.selectedLayerIds).toEqual(['a', 'b', 'c']);
      pointer.end(x, y);
      expect(editor.state).toMatchObject({ selectedLayerId: id, selectedLayerIds: null, canUndo: false });
    }
  },
);

// Both ways end in cancelCanvasGesture: the first calls it directly, and a pointercancel leads
// there because endCanvasGesture finishes a drag only on pointerup.
test.each([
  ['Escape', ({ editor }: ReturnType<typeof openEditor>) => editor.canvas.cancelCanvasGesture()],
  ['a lost pointer', ({ pointer }: ReturnType<typeof openEditor>) => pointer.end(0, 0, 'pointercancel')],
])('%s puts back every layer and leaves no undo step', (_, interrupt) => {
  const opened = openEditor([make('a'), make('b', { x: 300 })]);
  const { editor, layer, pointer } = opened;
  const { layers } = editor.state.view;
  pointer.press(100, 100, layer('a'));
  pointer.move(200, 200);
  expect(layer('b').x).toBe(400);
  interrupt(opened);
  expect(editor.state).toMatchObject({ canUndo: false, snapGuides: null });
  expect(editor.state.view.layers).toEqual(layers);
  // The gesture is forgotten by now, so a pointer that goes on moving must drag nothing.
  pointer.move(300, 300);
  expect(layer('a').x).toBe(100);
});

test('drags change the chosen key of a ready motion alone, until the layer itself is pressed', () => {
  const { editor, layer, pointer } = openEditor([make('a', { x: 200, y: 200 })]);
  editor.layers.applyMotionPresetToLayer('orbit', {});
  // The playhead has to stand on the first key: after a lift, draggedKeys keeps a chosen key of a
  // ready motion only if it is the one near the time at which the drag began.
  editor.playback.seekTime(0);
  const places = () => [0, 1, 2].map((k) => Math.round(layer('a').tracks.x?.[k].value ?? 0));
  const [first, second, third] = places();
  editor.store.setState({ selectedKeys: [{ layerId: 'a', property: 'x', id: layer('a').tracks.x?.[0].id ?? '' }] });
  const drag = () => {
    pointer.press(200, 200, layer('a'));
    pointer.move(210, 200);
    pointer.end(210, 200);
  };
  // Two drags in a row show that the key stays chosen in between: 200 + 10 + 10 = 220. If the
  // choice were lost after the first, the second would shift the other keys as well.
  drag();
  drag();
  expect(places()).toEqual([220, second, third]);
  expect(first).toBe(200);
  // A click on the layer turns from the key to the whole motion, so the next drag adds 10 to all
  // three keys and the first goes from 220 to 230.
  pointer.press(200, 200, layer('a'));
  pointer.end(200, 200);
  drag();
  expect(places()).toEqual([230, second + 10, third + 10]);
});

test('a group is as large as what is in it: for the frame that chooses it, at an edge, and by its handles', () => {
  const { editor, pointer } = openEditor([make('a'), make('b', { x: 300 })]);
  editor.layers.groupSelectedLayers();
  const group = () => editor.state.view.layers[0];
  const box = () => shownBounds(group(), 0, editor.state.view);
  // The union of both layers: a spans 50 to 150 and b spans 250 to 350.
  expect(box()).toEqual({ minX: 50, maxX: 350, minY: 70, maxY: 130 });
  const chosenBy = (from: Vector, to: Vector) =>
    layersInFrame({ view: editor.state.view, time: 0, marquee: [from, from] }, to);
  expect(chosenBy([400, 300], [500, 500])).toEqual([]);
  // Touching a corner is enough: the frame ends at (60, 80), just inside the box that starts at
  // (50, 70).
  expect(chosenBy([0, 0], [60, 80])).toEqual([group().id]);
  // The lower right corner goes to (650, 190) while the upper left one stays. The width doubles
  // from 300 to 600 and the height from 60 to 120, so the result is the same whether or not the
  // sides keep their ratio.
  pointer.press(350, 130);
  pointer.move(400, 140);
  pointer.end(650, 190);
  expect(box()).toEqual({ minX: 50, maxX: 650, minY: 70, maxY: 190 });
  editor.layers.alignSelectionToComposition('x', 'min');
  expect(box().minX).toBe(0);
});

test('a click changes nothing, and neither does a drag that comes back', () => {
  const { editor, layer, pointer } = openEditor([make('a')]);
  const { project } = editor.state;
  pointer.press(100, 100, layer('a'));
  pointer.end(100.5, 100);
  // Asks for the very same object: a click must not even replace the project by an equal one.
  expect(editor.state.project).toBe(project);
  pointer.press(100, 100, layer('a'));
  pointer.move(150, 100);
  // The lift runs the drag step once more, now at the starting point. No layer differs there, so
  // the gesture ends with `changed` false and no edit is made, although it has moved.
  pointer.end(100, 100);
  expect(editor.state).toMatchObject({ canUndo: false, project: { layers: project.layers } });
});

test('an animated position gets a key where the playhead stands, and the time may change meanwhile', () => {
  const track = [{ id: 'k', time: 0, value: 100, easing: 'linear' as const }];
  const { editor, layer, pointer } = openEditor([make('a', { tracks: { x: track } })]);
  editor.store.setState({ time: 1 });
  pointer.press(100, 100, layer('a'));
  pointer.move(130, 120);
  // The time at the press is what counts. The key lands at 1 with the value from the lift, 100 +
  // 50 = 150, although the playhead has gone on to 2.
  editor.store.setState({ time: 2 });
  pointer.end(150, 120);
  expect(layer('a')).toMatchObject({ tracks: { x: [{ value: 100 }, { time: 1, value: 150 }] } });
  expect(layer('a').tracks.x).toHaveLength(2);
});

/**
 * The keys of a track share one value, so whatever differs afterwards comes from the gesture. The
 * time in the id keeps them apart.
 */
const keysAt = (times: readonly number[], value = 100, id = 'k') =>
  times.map((time) => ({ id: `${id}${time}`, time, value, easing: 'linear' as const }));

// `times` lists the keys that the property without any should have after the drag; a row that
// leaves it out expects no track at all.
test.each<[string, keyed: 'x' | 'y', other: 'x' | 'y', way: Vector, times?: number[]]>([
  ['obliquely', 'x', 'y', [30, 20], [0, 1, 2]],
  ['obliquely', 'y', 'x', [30, 20], [0, 1, 2]],
  ['straight down', 'x', 'y', [0, 20], [0, 1, 2]],
  ['exactly sideways', 'x', 'y', [30, 0]],
])(
  'a layer dragged %s while %s has keys and %s none stays where it was at these',
  (_, keyed, other, [dx, dy], times) => {
    for (const autoKey of [false, true]) {
      const { editor, layer, pointer } = openEditor([make('a', { tracks: { [keyed]: keysAt([0, 2]) } })]);
      const before = editor.state.view.layers;
      editor.store.setState({ time: 1, autoKey });
      pointer.press(100, 100, layer('a'));
      // This move is oblique in every row. The last row therefore ends exactly sideways after both
      // properties had changed, and must still leave no keys for y.
      pointer.move(150, 150);
      pointer.end(100 + dx, 100 + dy);
      const placeAt = (time: number) => (['x', 'y'] as const).map((each) => propertyValueAt(layer('a'), each, time));
      // The new place holds at 1, while 0 and 2 keep the old one. The property that had no keys
      // needs them at 0 and 2 too, or the layer would be displaced there as well.
      expect([0, 1, 2].map(placeAt)).toEqual([
        [100, 100],
        [100 + dx, 100 + dy],
        [100, 100],
      ]);
      if (!autoKey) expect(layer('a').tracks[other]?.map(({ time }) => time)).toEqual(times);
      editor.document.undoEdit();
      expect(editor.state.view.layers).toEqual(before);
    }
  },
);

test('a ready motion, a corner and whatever changes one property give the other one no keys', () => {
  const motion = keysAt([0, 2], 100, 'a_p_slide-left_x_');
  const { editor, layer, pointer } = openEditor([
    make('a', { tracks: { x: motion } }),
    make('b', { y: 300, tracks: { x: keysAt([0]) } }),
  ]);
  editor.store.setState({ time: 1, selectedLayerIds: null });
  pointer.press(100, 100, layer('a'));
  pointer.move(130, 120);
  pointer.end(130, 120);
  // The ready motion gets no key at 1. Both of its keys shift by 30, from 100 to 130, and y takes
  // its 20 in the plain field.
  expect(layer('a')).toMatchObject({ y: 120, tracks: { x: [{ value: 130 }, { value: 130 }] } });
  editor.store.setState({ selectedLayerId: 'b' });
  // Starts at b's lower right corner, (150, 330). The index is left out because a scale takes 3 by
  // default.
  editor.canvas.beginCanvasGesture(pointer.down(150, 330), 'scale', layer('b'));
  pointer.move(200, 360);
  pointer.end(200, 360);
  editor.values.setSelectedLayerValues({ x: 50, y: 50 });
  for (const phase of ['start', 'commit'] as const) editor.values.adjustLayerValues('b', { y: 60 }, phase);
  expect([layer('a'), layer('b')].map(({ tracks }) => tracks.y)).toEqual([undefined, undefined]);
});

test.each<['move' | 'scale', AnimatableProperty, AnimatableProperty]>([
  ['move', 'x', 'y'],
  ['scale', 'scaleX', 'scaleY'],
])('two people who %s a layer that has keys of %s make the same ones of %s', (mode, keyed, other) => {
  const [one, two] = [1, 2].map((time) => {
    const { editor, layer, pointer } = openEditor([
      make('a', { tracks: { [keyed]: keysAt([0], mode === 'move' ? 100 : 1) } }),
    ]);
    editor.store.setState({ time });
    // (150, 130) is the lower right corner, yet it serves for moving too, since the mode is passed
    // in and not found from the place.
    editor.canvas.beginCanvasGesture(pointer.down(150, 130), mode, layer('a'));
    pointer.move(180, 160);
    pointer.end(180, 160);
    return layer('a').tracks[other];
  });
  expect([one?.length, two?.length]).toEqual([2, 2]);
  // toEqual compares the ids too, so the first key must come out the same in both editors although
  // the drags happen at times 1 and 2. A random id would give the two people different keys.
  expect(one?.[0]).toEqual(two?.[0]);
});

test('a drag snaps to the middle; Alt lets go, and whole pixels leave the guide alone', () => {
  const { editor, layer, pointer } = openEditor([make('a')]);
  editor.store.setState({ snapToGuides: true, snapToPixels: true });
  pointer.press(100, 100, layer('a'));
  pointer.move(253.4, 180.4);
  // Across, 100 + 153.4 = 253.4 is near enough to the guide to jump to 256, where rounding alone
  // would give 253. Down, 180.4 just becomes the whole pixel 180.
  expect(layer('a')).toMatchObject({ x: 256, y: 180 });
  expect(editor.state.snapGuides).toMatchObject([{ kind: 'center', value: 256 }, null]);
  // Alt sets aside the rounding as well as the guide, so the layer stands right where the pointer
  // put it.
  pointer.move(253.4, 180.4, { altKey: true });
  expect(layer('a').x).toBeCloseTo(253.4);
  pointer.end(253, 180);
  expect(editor.state.snapGuides).toBeNull();
});

test('a finger that taps a handle chooses the layer there; dragging it scales, and a mouse always does', () => {
  // mouth begins at 150 down, so the press at (150, 145) is 5 above its upper right corner. That
  // press is told that eye lies there, which sets the handle against the layer.
  const { editor, layer, pointer } = openEditor([make('eye'), make('mouth', { y: 180 })], ['mouth']);
  const pressCorner = (pointerType: string, x = 150) => {
    pointer.press(150, 145, layer('eye'), { pointerType });
    if (x > 150) pointer.move(x, 145);
    pointer.end(x, 145);
    return editor.state.selectedLayerId;
  };
  expect(pressCorner('mouse')).toBe('mouth');
  expect(pressCorner('touch', 200)).toBe('mouth');
  expect(layer('mouth').scaleX).toBeGreaterThan(1);
  editor.document.undoEdit();
  // The tap comes last because it moves the selection to eye, and the handles of mouth go with it.
  expect(pressCorner('touch')).toBe('eye');
  expect(editor.state.canUndo).toBe(false);
});

test('the handles of a turned layer scale, stretch and turn it', () => {
  const { editor, layer, pointer } = openEditor([make('a', { x: 200, y: 200, rotation: 90 })]);
  // With the ratio locked, the two scales below could not differ.
  editor.store.setState({ aspectLocked: false });
  // Its lower right corner lies at the lower left.
  expect(editor.canvas.pressHandle(pointer.down(170, 250))).toBe(true);
  pointer.end(170, 250);
  // The turn takes the corner at (50, 30) from the middle to (-30, 50), hence (170, 250). The
  // opposite corner stays at (230, 150), so the height on screen grows from 100 to 200 and the
  // width from 60 to 90: 2 for scaleX and 1.5 for scaleY.
  editor.canvas.pressHandle(pointer.down(170, 250));
  pointer.move(140, 350);
  pointer.end(140, 350);
  expect([layer('a').scaleX, layer('a').scaleY]).toEqual([2, expect.closeTo(1.5)]);
  editor.document.undoEdit();
  // The middle of the layer's right side, which the turn has put at the bottom. A click there must
  // stretch nothing.
  editor.canvas.pressHandle(pointer.down(200, 250));
  pointer.end(200, 250);
  expect(layer('a').scaleX).toBe(1);
  // The turning handle sits above the frame as seen on screen, 26 over its top edge at 150. From
  // straight up to (280, 190) is about 83 degrees around the middle; 90 + 83 = 173, which Shift
  // rounds to 180.
  editor.canvas.pressHandle(pointer.down(200, 124));
  pointer.move(280, 190, { shiftKey: true });
  expect(layer('a').rotation).toBe(180);
  expect(editor.canvas.pressHandle(pointer.down(5, 5))).toBe(false);
});

test.each([
  ['a mouse 6 pixels beside its middle', 'mouse', 6, 6],
  ['a finger that misses it', 'touch', 18, -14],
])('a small layer on a large one is moved by %s, and grows by its corners', (_, pointerType, x, y) => {
  const face = make('face', { x: 256, y: 256, width: 400, height: 400 });
  const { layer, pointer } = openEditor([face, make('eye', { x: 200, y: 200, width: 16, height: 24 })], ['eye']);
  // What really lies at that point: 6 is within the eye's half width of 8, while 18 is outside it,
  // on the face.
  const under = Math.abs(x) < 8 ? layer('eye') : layer('face');
  pointer.press(200 + x, 200 + y, under, { pointerType });
  pointer.move(250 + x, 200 + y);
  pointer.end(250 + x, 200 + y);
  // The selected eye moves in both rows, even when the face was pressed, and scaleX 1 shows that
  // no corner was taken by mistake.
  expect(layer('eye')).toMatchObject({ x: 250, y: 200, scaleX: 1 });
  // The eye's own corner is just 8 and 12 from its middle, yet a press 24 away both ways still
  // takes hold of it. That leaves room to move a small layer.
  pointer.press(250 + 24, 200 + 24, layer('face'), { pointerType });
  pointer.move(250 + 34, 200 + 39);
  pointer.end(250 + 34, 200 + 39);
  expect(layer('eye').scaleX).toBeGreaterThan(1.3);
  expect(layer('face')).toMatchObject({ x: 256, scaleX: 1 });
});

test('a layer that its anchor puts far outside the composition can be chosen with a frame, dragged and turned', () => {
  const { editor, layer, pointer } = openEditor([make('a', { x: 90_000, anchorY: -90_000 })]);
  // Brings the distant layer to the middle of the canvas, which is why a press at (256, 256) can
  // drag it.
  editor.view.fitView('selection');
  editor.view.stepZoom('out');
  editor.view.beginMarquee(pointer.down(10, 10));
  pointer.end(500, 500);
  expect(editor.state.selectedLayerId).toBe('a');
  pointer.press(256, 256, layer('a'));
  pointer.move(266, 256);
  pointer.end(266, 256);
  // Ten pixels of the pointer are 10 / scale units in the project, however far the view is zoomed
  // out.
  expect(layer('a').x).toBeCloseTo(90_000 + 10 / screenScale(editor.state));
  const { turning } = selectionFrameOf(editor.state) ?? {};
  const [x, y] = turning?.handle ?? [];
  pointer.press(Number(x), Number(y));
  expect(editor.openEdits.canvas?.mode).toBe('rotate');
});

test('what lies on a small selected layer can still be chosen', () => {
  const { editor, layer, pointer } = openEditor(
    [make('eye', { width: 30, height: 30 }), make('pupil', { width: 9, height: 9 })],
    ['eye'],
  );
  pointer.press(100, 100, layer('pupil'));
  pointer.end(100, 100);
  expect(editor.state.selectedLayerId).toBe('pupil');
});

// After the name come the layer under the pointer, the one that a drag moves and the one that a
// click leaves selected, null for none.
test.each([
  ['on a photo below it', 'photo', 'text', 'photo'],
  ['between its letters', undefined, 'text', null],
  ['on what lies above it', 'mark', 'mark', 'mark'],
])('in the frame of a selected text, a press %s', (_, under, dragged, clicked) => {
  const open = () =>
    openEditor(
      [make('photo', { width: 200, height: 200 }), make('text', { width: 120, height: 60 }), make('mark')],
      ['text'],
    );
  const { layer, pointer } = open();
  const on = under ? layer(under) : undefined;
  pointer.press(130, 100, on);
  pointer.move(130, 130);
  pointer.end(130, 130);
  // The drag goes 30 down, so a layer whose y has left 100 is one that moved.
  expect(['photo', 'text', 'mark'].filter((id) => layer(id).y !== 100)).toEqual([dragged]);

  // canBeginGesture refuses a read-only editor, so there the click has to choose without an open
  // gesture and still reach the same result.
  for (const isReadOnly of [false, true]) {
    const other = open();
    other.editor.store.setState({ isReadOnly });
    other.pointer.press(130, 100, under ? other.layer(under) : undefined);
    other.pointer.end(130, 100);
    // The flag stands on both sides so that a failure shows which round it came from.
    expect([isReadOnly, other.editor.state.selectedLayerId]).toEqual([isReadOnly, clicked]);
  }
});

test('between small layers that are chosen together a press takes hold of them, also when the selected one is locked', () => {
  const small = { width: 9, height: 9 };
  const { layer, pointer } = openEditor([
    make('a', small),
    make('b', { ...small, x: 120 }),
    make('c', { ...small, locked: true }),
  ]);
  // Between the two: a ends at 104.5 and b begins at 115.5. The locked c is selectedLayerId, being
  // the last, and must neither block the drag nor join it.
  pointer.press(110, 100);
  pointer.move(110, 130);
  pointer.end(110, 130);
  expect([layer('a').y, layer('b').y, layer('c').y]).toEqual([130, 130, 100]);
});

test('the pen draws curves, closes at its first point, and a second finger leaves the path alone', () => {
  const { editor, pointer, layer } = openEditor([]);
  editor.screen.chooseTool('pen');
  for (const [x, y] of [
    [100, 100],
    [200, 100],
    [200, 200],
  ]) {
    // The press sets a point and the move pulls out its tangent, mirrored on the other side: outX
    // 10 comes with inX -10.
    pointer.press(x, y);
    pointer.move(x + 10, y);
    pointer.end(x + 10, y);
  }
  // Begins a fourth point and cancels it. Cancelling puts back the points kept with the gesture,
  // so three remain.
  pointer.press(400, 400);
  editor.canvas.cancelCanvasGesture();
  expect(editor.state.penPoints).toHaveLength(3);
  // 10 across and 5 down from the first point is near enough to close the path, and the press
  // alone finishes it.
  pointer.press(110, 105);
  expect(editor.state).toMatchObject({ tool: 'nodes', penPoints: [], canUndo: true });
  const path = layer(editor.state.selectedLayerId ?? '');
  expect(path).toMatchObject({ kind: 'path', closed: true, x: 150, y: 150, points: [{ outX: 10, inX: -10 }, {}, {}] });
  expect(() => parseProjectFile(JSON.stringify(editor.state.project))).not.toThrow();
});

test('each freehand stroke is a layer of its own, until there are too many for strokes and shapes alike', () => {
  // One layer short of the limit, so the first stroke still fits, while the second stroke and the
  // star are refused with a notice apiece.
  const { editor, pointer, notices } = openEditor(Array.from({ length: 199 }, (_, k) => make(`${k}`)));
  editor.screen.chooseTool('freehand');
  const draw = () => {
    pointer.press(10, 10);
    for (const x of [50, 100, 150]) pointer.move(x, 10 + x / 2);
    pointer.end(200, 100);
  };
  draw();
  expect(editor.state.view.layers).toHaveLength(200);
  expect(editor.state).toMatchObject({ tool: 'freehand', penPoints: [], canUndo: true });
  draw();
  editor.layers.addShapeLayer('star');
  expect(editor.state.view.layers).toHaveLength(200);
  expect(notices).toEqual(Array(2).fill('В проекте может быть до 200 слоёв'));
});

test('a quick stroke goes everywhere that the hand was within one frame', () => {
  const { editor, pointer } = openEditor([]);
  editor.screen.chooseTool('freehand');
  pointer.press(10, 100);
  const way = [100, 200, 300].map((x, k) => pointer.down(x, k === 1 ? 100 : 200));
  // One event carries three positions of the hand. With the press and the lift that makes 5
  // points; from the event's own place alone, the turn at (200, 100) would be lost.
  pointer.move(300, 200, { getCoalescedEvents: () => way });
  pointer.end(400, 100);
  expect(editor.state.view.layers[0].points).toHaveLength(5);
});

test('a star becomes a path whose points can be dragged while the others stay', () => {
  const { editor, layer, pointer } = openEditor([{ ...make('star', { rotation: 30, x: 256, y: 256 }), kind: 'star' }]);
  editor.playback.togglePlayback();
  editor.canvas.editLayerPoints();
  expect(editor.state).toMatchObject({ tool: 'nodes', playing: false });
  const before = layerOutline(layer('star')).v;
  // Its top, 30 units above the middle before it is turned.
  const [x, y] = [256 + 15, 256 - 26];
  expect(editor.canvas.pressHandle(pointer.down(x, y))).toBe(true);
  // A lift far away is still a click when no move came before it, since finishing repeats the drag
  // step only for a gesture that has moved. The point is chosen and stays in place.
  pointer.end(x + 40, y - 40);
  pointer.move(0, 0);
  expect(editor.state.selectedPointIndex).toBe(0);
  editor.canvas.pressHandle(pointer.down(x, y));
  pointer.move(x + 20, y - 20);
  pointer.end(x + 40, y - 40);
  const after = layerOutline(layer('star')).v;
  expect(after.slice(1).flat().map(Math.round)).toEqual(before.slice(1).flat().map(Math.round));
  // The point goes as far as the pointer, about 56.6 for 40 by 40, although the layer is turned.
  expect(Math.hypot(after[0][0] - before[0][0], after[0][1] - before[0][1])).toBeCloseTo(Math.hypot(40, 40));
  editor.canvas.deleteSelectedPoint();
  expect(layer('star').points).toHaveLength(11);
});

// rgb(0, 139, 255) is #008bff, the line colour used on green, and #7256f2 is the fill used there.
// On a ground of either colour, white replaces the one that would vanish.
test.each([
  ['blue', 'rgb(0, 139, 255)', '#ffffff', '#7256f2'],
  ['violet', '#7256f2', '#008bff', '#ffffff'],
  ['green', 'rgb(52, 199, 89)', '#008bff', '#7256f2'],
  ['a picture', '', '#008bff', '#7256f2'],
])('what is drawn on %s can be told from it', (_, ground, line, shape) => {
  const { editor, pointer } = openEditor([]);
  // Calls canvas.press itself to supply the colour under the pointer, which is asked for while a
  // drawing has no pen points yet.
  const press = (x: number, y: number) =>
    editor.canvas.press(pointer.down(x, y), () => undefined, { colorUnder: () => ground });
  editor.screen.chooseTool('freehand');
  press(100, 100);
  pointer.move(200, 100);
  pointer.end(200, 120);
  editor.screen.chooseTool('pen');
  for (const [x, y] of [
    [100, 100],
    [200, 100],
    [150, 200],
  ]) {
    press(x, y);
    pointer.end(x, y);
  }
  editor.canvas.finishPenPath();
  expect(editor.state.view.layers).toMatchObject([{ stroke: line }, { fill: shape }]);
});
