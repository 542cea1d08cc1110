/*
 * Drives graph edits through a test editor, from start through update to commit, and looks at the
 * layer, the playhead and undo. It covers keys that end an edit, the rule that only one edit is
 * open at a time, effect parameters, and when a change to one track also reaches its companion.
 * Tests that need another target or other tracks first cancel the edit that `open` has begun.
 */
import { expect, test } from 'vitest';
import type { Keyframe } from '#animation/document';
import { changeLayer } from '../document/Edit';
import { createTestEditor } from '../testing/createTestEditor';
import { keyedProject } from '../testing/keyedProject';

const key = (id: string, time: number, value = 0): Keyframe => ({ id, time, value, easing: 'linear' });

/**
 * Leaves an edit of `x` on layer `a` open, begun at 0.5 seconds. `layer` is a function because
 * each step puts a new layer object into the state.
 */
function open() {
  const test = createTestEditor(keyedProject());
  const { graph } = test.editor;
  test.editor.store.setState({ time: 0.5 });
  graph.applyGraphTrackChange('a', 'x', [], 'start');
  return { ...test, layer: () => test.editor.state.view.layers[0] };
}

// Two keys 1e-8 seconds apart count as being at the same time. The rest break the order, repeat an
// id, lie past the end or exceed the range of values.
test.each([
  ['out of order', [key('a', 1), key('b', 0)]],
  ['at the same time', [key('a', 1), key('b', 1 + 1e-8)]],
  ['with one id', [key('a', 0), key('a', 1)]],
  ['after the end', [key('a', 4)]],
  ['beyond the property’s range', [key('a', 0, 1e6)]],
])('keys %s end the edit', (_, keys) => {
  const { editor, layer } = open();
  const before = editor.state.project.layers;
  // A good step comes first and moves the playhead to 0, so the checks below show that both the
  // keys and the time really go back.
  editor.graph.applyGraphTrackChange('a', 'x', [key('first', 0)], 'update', 0);
  editor.graph.applyGraphTrackChange('a', 'x', keys, 'update', 0);
  expect(layer()).toEqual(before[0]);
  expect(editor.state.time).toBe(0.5);
  expect(editor.document.isGestureOpen()).toBe(false);
});

test('without keys the property rests where it was when the edit began', () => {
  const { editor, layer } = open();
  // The playhead was at 0.5 when the edit began and `x` was 50 there, so 50 remains once the keys
  // are gone.
  editor.graph.applyGraphTrackChange('a', 'x', [], 'commit');
  expect(layer()).toMatchObject({ x: 50, tracks: {} });
});

test('nothing else begins while an edit is open, and the time that it showed stays after undo', () => {
  const { editor, layer } = open();
  expect(editor.graph.applyGraphTrackChange('b', 'x', [], 'start')).toBeUndefined();
  // The last argument moves the playhead to 1. Undo brings back the two old keys but not the time,
  // unlike a cancelled edit, which restores both.
  editor.graph.applyGraphTrackChange('a', 'x', [key('first', 0, 5)], 'commit', 1);
  editor.document.undoEdit();
  expect(layer().tracks.x).toHaveLength(2);
  expect(editor.state.time).toBe(1);
});

test('an effect’s parameter has a graph too', () => {
  const { editor, layer } = open();
  // While the edit from `open` lasts, a start for the effect would return undefined.
  editor.graph.cancelGraphEdit();
  editor.store.setState({ selectedLayerId: 'a' });
  editor.layers.addEffectToSelectedLayer('blur');
  const { id } = layer().effects?.[0] ?? { id: '' };
  const change = (keys: readonly Keyframe[], phase: 'start' | 'update' | 'commit') =>
    editor.graph.applyEffectGraphTrackChange('a', id, 'radius', keys, phase);
  expect(change([], 'start')).toEqual([]);
  change([key('a', 1, 8), key('b', 2, 4)], 'update');
  // The commit has one key where the update had two: each step replaces the one before.
  change([key('a', 1, 8)], 'commit');
  expect(layer().effects?.[0].tracks.radius).toEqual([key('a', 1, 8)]);
  editor.document.undoEdit();
  // One undo goes back to before the start, not to the state that the update showed.
  expect(layer().effects?.[0].tracks).toEqual({});
  change([], 'start');
  // The value is too large for the parameter, which must close the edit and not leave a gesture
  // hanging.
  change([key('a', 1, 1e9)], 'update');
  expect(editor.document.isGestureOpen()).toBe(false);
});

// Y begins with 0 at 0 seconds and 7 at 1 second. A key moved to 0.5 takes its 7 along; a new key
// at 0.5 gets 3.5, the value halfway; a key deleted from X goes from Y too.
test.each<[string, Keyframe[], Partial<Keyframe>[]]>([
  [
    'a curve',
    [{ ...key('first', 0), easing: 'ease-in' }, key('last', 1, 100)],
    [{ time: 0, easing: 'ease-in' }, { time: 1 }],
  ],
  ['another time', [key('first', 0), key('last', 0.5, 100)], [{ time: 0 }, { time: 0.5, value: 7 }]],
  ['a key between', [key('first', 0), key('new', 0.5, 80), key('last', 1, 100)], [{}, { time: 0.5, value: 3.5 }, {}]],
  ['one key less', [key('last', 1, 100)], [{ time: 1, value: 7 }]],
])('where X and Y are keyed together, Y gets %s as X does', (_, keys, expected) => {
  const { editor, layer } = open();
  editor.graph.cancelGraphEdit();
  const y = [key('y0', 0), key('y1', 1, 7)];
  const change = changeLayer('a', (before) => ({ ...before, tracks: { ...before.tracks, y } }));
  editor.document.edit({ label: 'x', change });
  // The same keys are committed in both modes: `ae` has to leave Y alone, `alight` has to carry
  // the change over.
  for (const keyframeMode of ['ae', 'alight'] as const) {
    editor.store.setState({ keyframeMode });
    editor.graph.applyGraphTrackChange('a', 'x', [], 'start');
    editor.graph.applyGraphTrackChange('a', 'x', keys, 'commit');
    expect(layer().tracks.y).toMatchObject(keyframeMode === 'ae' ? y : expected);
    // Gives the next mode the same tracks to start from.
    editor.document.undoEdit();
  }
});

// Only the first case keeps ids, times and values, so it alone may reach the other scale. The
// others change the curve as well, which shows that one moved, changed or missing key is enough to
// keep the edit to `scaleX`.
test.each<[string, Keyframe[], boolean]>([
  ['a curve is', [{ ...key('x0', 0), easing: 'ease-in' }, key('x1', 1, 2)], true],
  ['a key that has moved is not', [{ ...key('x0', 0), easing: 'ease-in' }, key('x1', 0.5, 2)], false],
  ['another value is not', [{ ...key('x0', 0), easing: 'ease-in' }, key('x1', 1, 3)], false],
  ['a deleted key is not', [{ ...key('x0', 0), easing: 'ease-in' }], false],
])('while proportions are kept, %s for both scales', (_, keys, isForBoth) => {
  const { editor, layer } = open();
  editor.graph.cancelGraphEdit();
  const [scaleX, scaleY] = ['x', 'y'].map((axis) => [key(`${axis}0`, 0), key(`${axis}1`, 1, 2)]);
  const change = changeLayer('a', (before) => ({ ...before, tracks: { scaleX, scaleY } }));
  editor.document.edit({ label: 'x', change });
  for (const aspectLocked of [true, false]) {
    editor.store.setState({ aspectLocked });
    editor.graph.applyGraphTrackChange('a', 'scaleX', [], 'start');
    editor.graph.applyGraphTrackChange('a', 'scaleX', keys, 'commit');
    // Just the first key of `scaleY` may take the new curve, and only while proportions are
    // locked; its times and values stay in every case.
    const easing = isForBoth && aspectLocked ? 'ease-in' : 'linear';
    expect(layer().tracks).toEqual({ scaleX: keys, scaleY: [{ ...scaleY[0], easing }, scaleY[1]] });
    editor.document.undoEdit();
  }
});
