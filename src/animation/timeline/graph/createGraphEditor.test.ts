/*
 * Drives the headless graph editor with plain calls and made-up pointers, with no page behind it.
 * Each test gets a fresh editor and an owner whose track, selection and playhead live in `owner`
 * and `store`. Changes go out through the owner's callbacks, which log the phase in `steps` and
 * put new values back, where the editor's next call reads them.
 */
import { beforeEach, expect, test } from 'vitest';
import { createStore, type StoreApi } from 'zustand/vanilla';
import type { Track } from '#animation/document';
import { createGraphEditor, type GraphEditor } from './createGraphEditor';
import type { ShownInGraph } from './GraphState';

const keys: Track = [
  { id: 'a', time: 0, value: 0, easing: 'ease-in' },
  { id: 'b', time: 1, value: 100 / 3, easing: 'linear' },
  { id: 'c', time: 2, value: 60, easing: 'linear' },
];

type Owned = ShownInGraph & { time: number };

let store: StoreApi<Owned>;
let owner: Owned;
let graph: GraphEditor;
let steps: string[];
let refuses: boolean;

/** An owner that keeps what it is given, unless it refuses. */
beforeEach(() => {
  steps = [];
  refuses = false;
  let before: Track = [];
  store = createStore(() => ({
    track: keys,
    duration: 3,
    fps: 30,
    time: 0.5,
    fallback: 0,
    bounds: { max: 80, step: 1 },
    selectedId: 'b',
    disabled: false,
  }));
  owner = store.getState();
  graph = createGraphEditor({
    shown: store,
    time: { now: () => owner.time, subscribe: store.subscribe },
    onSelect: (id) => give({ selectedId: id }),
    onTime: (time) => give({ time }),
    onChange(track, phase, keyTime) {
      steps.push(phase);
      // Keeps the track from before the edit, since a cancel and a refused commit both have to
      // bring it back.
      if (phase === 'start') before = owner.track;
      else give({ track: phase === 'cancel' || refuses ? before : track });
      if (keyTime !== undefined) give({ time: keyTime });
      return phase === 'start' ? before : undefined;
    },
  });
  // Until this call the editor counts as disabled and its edits are blocked.
  graph.start();
});

function give(values: Partial<Owned>): void {
  // Replaced before the store is told: subscribers run at once and read the playhead from `owner`.
  owner = { ...owner, ...values };
  store.setState(owner);
}

const shown = () => graph.scene();
const keyOf = (id: string) => shown().keys.find((key) => key.id === id);

/** A plot of 300 × 100 pixels: 100 to a second. */
function pointer(x: number, y: number, id = 1, isTouch = false) {
  return { x, y, width: 300, height: 100, id, isTouch };
}

test('the first press selects a point and brings the playhead to it, the next one drags it as far as it may go', () => {
  const { gestures } = graph;
  gestures.press(pointer(200, 50), 'c');
  gestures.move(pointer(250, 50));
  gestures.lift(1);
  // Key c was not selected, so the press only selects it and no gesture begins; the move of 50
  // pixels has no effect.
  expect([owner.selectedId, owner.time, steps]).toEqual(['c', 2, []]);

  give({ selectedId: 'b' });
  gestures.press(pointer(100, 50), 'b');
  // This way is exactly 5 pixels long (4 and 3), and a drag needs more.
  gestures.move(pointer(104, 53));
  expect(steps).toEqual(['start']);
  gestures.move(pointer(290, -400, 2));
  gestures.move(pointer(290, -400));
  gestures.lift(1);
  expect(steps).toEqual(['start', 'update', 'commit']);
  // 190 pixels ask for 2.9 seconds, but key c at 2 stops the point one frame before it, at 59 /
  // 30; the value ends at the bound of 80.
  expect(owner.track[1]).toMatchObject({ time: 59 / 30, value: 80 });
  expect(owner.time).toBe(59 / 30);
});

test.each<[string, () => void]>([
  ['Escape', () => graph.cancelGestures()],
  ['a lost pointer', () => graph.gestures.lose(1)],
  ['a graph that is disabled', () => give({ disabled: true })],
  ['a second finger', () => graph.gestures.press(pointer(200, 50, 2, true))],
  ['a way back to the start', () => [graph.gestures.move(pointer(100, 50)), graph.gestures.lift(1)]],
])('%s takes a drag back', (_, end) => {
  graph.gestures.press(pointer(100, 50, 1, true), 'b');
  graph.gestures.move(pointer(150, 20, 1, true));
  expect(owner.track).not.toEqual(keys);
  end();
  graph.gestures.lift(1);
  // The lift after each ending must not add a commit. Updates are left out because their number
  // differs: the way back to the start sends a second one.
  expect(steps.filter((phase) => phase !== 'update')).toEqual(['start', 'cancel']);
  expect(shown().keys).toEqual(keys);
});

test('what the owner refuses is not shown', () => {
  refuses = true;
  graph.edits.addPoint();
  graph.edits.setPoint('b', { value: 7 });
  graph.gestures.press(pointer(100, 50), 'b');
  graph.gestures.move(pointer(150, 20));
  graph.gestures.lift(1);
  expect(steps.filter((phase) => phase === 'commit')).toHaveLength(3);
  expect(shown().keys).toEqual(keys);
});

test('another time leaves the value of a key exactly as it was, and another value its time', () => {
  graph.edits.setPoint('b', { time: 1.2 });
  expect(keyOf('b')).toEqual({ ...keys[1], time: 1.2 });
  graph.edits.nudgePoint('b', -10, 0);
  expect(keyOf('b')?.value).toBe(keys[1].value);
  graph.edits.setPoint('b', { value: 50 });
  expect(keyOf('b')).toEqual({ ...keys[1], time: 26 / 30, value: 50 });
});

test('a typed value stays as it is within the bounds, and arrows go by steps', () => {
  graph.edits.setPoint('b', { value: 50.505 });
  expect(keyOf('b')?.value).toBe(50.505);
  graph.edits.nudgePoint('b', 0, 1);
  // One step up from 50.505 is 51.505, which lands on the step 52.
  expect(keyOf('b')?.value).toBe(52);
  graph.edits.setPoint('b', { value: 99.5 });
  expect(keyOf('b')?.value).toBe(80);
});

test('a removed point hands the selection on', () => {
  graph.edits.removePoint('b', (rest, index) => rest[index] ?? rest.at(-1));
  // Key b was at place 1, where c now stands. Once c goes too, that place is empty and the last
  // key left, a, is taken.
  expect(owner.selectedId).toBe('c');
  graph.edits.removePoint('c', (rest, index) => rest[index] ?? rest.at(-1));
  expect(owner.selectedId).toBe('a');
  graph.edits.removePoint('a', ([first]) => first);
  expect([owner.selectedId, owner.track]).toEqual([null, []]);
});

test('a curve in somebody’s hand is one edit of its segment and ends the smoothing', () => {
  graph.edits.toggleSmoothing();
  const smooth = owner.track;
  steps = [];
  graph.edits.curveSegment({ easing: 'linear', bezier: [0, 1, 1, 1] }, false);
  graph.edits.curveSegment({ easing: 'linear', bezier: [0, 1, 0.5, 1] }, false);
  graph.edits.curveSegment({ easing: 'hold' }, true);
  // The first curve opens the edit and sends an update too; the final one only commits. Each is
  // applied to the keys from the start, so nothing of the earlier curves remains.
  expect(steps).toEqual(['start', 'update', 'update', 'commit']);
  expect(owner.track).toEqual([smooth[0], { id: 'b', time: 1, value: keys[1].value, easing: 'hold' }, smooth[2]]);
  expect(shown().isSmoothing).toBe(false);
});

test('smoothing ends where it is undone, and holds again once it is redone', () => {
  graph.edits.toggleSmoothing();
  const smooth = owner.track;
  // Acts as an undo: the owner's track changes while the editor's own `keepsSmooth` stays true, so
  // smoothing can hold again later.
  give({ track: keys });
  expect(shown().isSmoothing).toBe(false);
  graph.edits.nudgePoint('b', 0, 1);
  expect(owner.track.map(({ easing }) => easing)).toEqual(keys.map(({ easing }) => easing));
  give({ track: smooth });
  graph.edits.nudgePoint('b', 0, 1);
  expect(shown().isSmoothing).toBe(true);
});

test('a tap on the ground clears the selection and moves the playhead, a drag moves the graph', () => {
  const { gestures } = graph;
  gestures.zoom(2);
  expect(shown().window).toMatchObject({ start: 0.75, end: 2.25 });
  gestures.press(pointer(100, 50));
  gestures.move(pointer(400, 50));
  gestures.lift(1);
  // The drag of 300 pixels is a whole width, 1.5 seconds, and would start the window at -0.75; it
  // stops at 0.
  expect(shown().window).toMatchObject({ start: 0, end: 1.5 });
  expect(owner.selectedId).toBe('b');
  gestures.press(pointer(101, 50));
  gestures.lift(1);
  // 101 of 300 pixels in a window of 1.5 seconds is 0.505, nearest to frame 15.
  expect([owner.selectedId, owner.time]).toEqual([null, 15 / 30]);
});

test('two fingers zoom about the place between them until both are lifted', () => {
  const { gestures } = graph;
  gestures.press(pointer(100, 50, 1, true));
  gestures.press(pointer(200, 50, 2, true));
  gestures.move(pointer(50, 50, 1, true));
  gestures.move(pointer(250, 50, 2, true));
  const pinched = shown().window;
  expect(pinched).toMatchObject({ start: 0.75, end: 2.25 });
  // With one finger left the gesture stays open but no longer zooms. The loss that follows is of a
  // finger already gone, so it does not undo the zoom.
  gestures.lift(2);
  gestures.lose(2); // as browsers do after each lift
  gestures.move(pointer(90, 80, 1, true));
  gestures.lift(1);
  expect(shown().window).toEqual(pinched);
});

test('the wheel zooms at the pointer with Ctrl, and no nearer than two frames', () => {
  const wheel = { deltaX: 0, deltaY: -100, deltaMode: 0, shiftKey: false, ctrlKey: true, metaKey: false } as WheelEvent;
  graph.gestures.wheel(pointer(100, 50), wheel);
  const { start, end } = shown().window;
  expect(end - start).toBeCloseTo(3 / 2.2255, 3);
  expect(start + (end - start) / 3).toBeCloseTo(1, 10);
  for (let k = 0; k < 9; k++) graph.gestures.wheel(pointer(100, 50), wheel);
  // Each turn zooms by exp(0.8), so ten would leave about 0.001 seconds; the limit holds at two
  // frames.
  expect(shown().window.end - shown().window.start).toBeCloseTo(2 / 30, 10);
});
