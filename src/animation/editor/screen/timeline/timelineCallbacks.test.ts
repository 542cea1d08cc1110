/*
 * Runs the timeline's callbacks against a test editor that holds a keyed project. Each test opens
 * an editor of its own, calls the callbacks as the timeline would, and then compares the resulting
 * state, so the editor's parts behind the callbacks are tested along with them.
 */
import { expect, test } from 'vitest';
import { createEffect } from '#animation/document';
import { createTestEditor } from '../../testing/createTestEditor';
import { keyedProject } from '../../testing/keyedProject';
import { timelineCallbacks } from './timelineCallbacks';

/**
 * `layer` looks in the current state at each call, so a test can ask for the same layer again
 * after an edit.
 */
function open() {
  const opened = createTestEditor(keyedProject());
  const layer = (id: string) => opened.editor.state.view.layers.find((one) => one.id === id);
  return { ...opened, layer, timeline: timelineCallbacks(opened.editor) };
}

test('a property loses its animation where it is now, and gets it back with one key', () => {
  const { editor, layer, timeline } = open();
  // At 0.5 the track gives x the value 50. That value stays on the layer when the track goes, and
  // the second toggle writes it into the one new key.
  editor.playback.seekTime(0.5);
  timeline.onToggleAnimation?.('a', 'x');
  expect(layer('a')).toMatchObject({ x: 50, tracks: {} });
  timeline.onToggleAnimation?.('a', 'x');
  expect(layer('a')?.tracks.x).toMatchObject([{ time: 0.5, value: 50 }]);
});

test('a key that is being dragged goes back when another layer is selected', () => {
  const { editor, layer, timeline } = open();
  // The drag isn't finished here: the key stands at 2 for the moment, returns to 1 with the
  // selection of "b", and leaves nothing to undo.
  timeline.onMoveKeys([{ layerId: 'a', property: 'x', id: 'last' }], 1, false, false);
  expect(layer('a')?.tracks.x?.[1].time).toBe(2);
  timeline.onSelect('b');
  expect(layer('a')?.tracks.x?.[1].time).toBe(1);
  expect(editor.state).toMatchObject({ selectedLayerId: 'b', selectedKeys: [], canUndo: false });
});

test('effects that are tried out make one undo step; those of a locked layer stay', () => {
  const { editor, layer, timeline, notices } = open();
  const glow = createEffect('glow');
  timeline.onUpdateEffects?.('a', [glow], false);
  expect(editor.state.canUndo).toBe(false);
  // The same effect given twice is refused with a notice, and the single glow stays, which the
  // last check relies on.
  timeline.onUpdateEffects?.('a', [glow, glow]);
  expect(notices).toEqual(['Некорректные данные эффекта.']);
  timeline.onToggleLock?.('a');
  timeline.onUpdateEffects?.('a', []);
  expect(layer('a')?.effects).toHaveLength(1);
});

test('whoever adds an effect gets the effects of that layer, also after several were chosen for a transition', () => {
  const { editor, timeline } = open();
  // With several layers chosen, "b" as the last one is also the `selectedLayerId`. Adding an
  // effect to "a" has to replace both fields.
  timeline.onLayerSelection?.(['a', 'b']);
  timeline.onAnimateLayers?.();
  expect(editor.state).toMatchObject({ offersMotions: true, selectedLayerIds: ['a', 'b'] });
  timeline.onAddEffect?.('a');
  expect(editor.state).toMatchObject({ offersMotions: false, selectedLayerIds: null, activePanel: 'effects' });
});
