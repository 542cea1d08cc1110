/*
 * Tests what hands do to the keys of an effect: press, drag, arrow keys, paste and delete.
 * `openKeys` builds a real timeline over a test owner with one blurred star, whose radius has keys
 * at 1, 2 and 3 seconds. Edits go out through `onUpdateEffects` into the owner's store and are
 * read back from there by `times`, so a test sees what was really stored. The playhead is a plain
 * variable that `onTime` moves.
 */
import { expect, test } from 'vitest';
import { createEffect, createLayer, createProject, type LayerEffect, setEffectKeyframe } from '#animation/document';
import { createTimeline } from '../../panel/createTimeline';
import { createTimelineOwner } from '../../testing/timelineOwner';
import { changeEffect } from '../EditedEffects';

/**
 * With 10 frames per second a frame lasts 0.1 s, which makes snapped times easy to read.
 */
const empty = { ...createProject(), fps: 10, duration: 3 };
/**
 * Each key has its own time as its value, so a copied key can be told by its value.
 */
const keyed = [1, 2, 3].reduce((effect, time) => setEffectKeyframe(effect, 'radius', time, time), createEffect('blur'));
const [first, second, last] = keyed.tracks.radius;

function openKeys(locked = false) {
  let time = 0;
  const undoSteps: string[] = [];
  const layer = createLayer('star', empty, { effects: [keyed], locked, outPoint: 3 });
  const { store, owner } = createTimelineOwner({ ...empty, layers: [layer] });
  store.setState({ selected: layer.id });
  const timeline = createTimeline({
    ...owner,
    time: { now: () => time, subscribe: () => () => {} },
    onTime(next) {
      time = next;
    },
    // An update without the flag counts as an undo step, as with the final write of a drag. The
    // writes during a drag pass false and only change the store.
    onUpdateEffects(_, effects: readonly LayerEffect[], recordUndo = true) {
      store.setState({ project: { ...empty, layers: [{ ...layer, effects }] } });
      if (recordUndo) undoSteps.push(times());
    },
  });
  const { effectKeys } = timeline;
  timeline.store.setState({ mode: 'effects' });
  effectKeys.pick(layer.id, keyed.id, 'radius');
  const times = () => `${effectKeys.picked()?.track.map((key) => key.time)}`;
  // Turns seconds into a distance on the current axis, so that the tests don't depend on its zoom.
  const pixels = (seconds: number) => seconds * timeline.core.axis().pixelsPerSecond;
  const layerNow = () => store.getState().project.layers[0];
  const effects = () => layerNow().effects?.map(({ type }) => type);
  // Writes to the store past the timeline, as a change from elsewhere would.
  const addEffect = (type: string) => {
    const { effects: before = [] } = layerNow();
    store.setState({ project: { ...empty, layers: [{ ...layer, effects: [...before, createEffect(type)] }] } });
  };
  return { timeline, effectKeys, undoSteps, times, pixels, addEffect, effects, now: () => time };
}

test('the first press selects a key and the second one drags it, over another key, as one undo step', () => {
  const { effectKeys, undoSteps, times, pixels, now } = openKeys();
  // The press selects the key and brings the playhead to 1, but a drag needs the key to be
  // selected before the press.
  expect(effectKeys.press(first, 0)).toBe(false);
  expect(now()).toBe(1);
  expect(effectKeys.press(first, 0)).toBe(true);
  // Three pixels are below the threshold of four, so this isn't a drag yet.
  effectKeys.move(3);
  expect(times()).toBe('1,2,3');
  effectKeys.move(pixels(0.5));
  expect(times()).toBe('1.5,2,3');
  // The distance counts from the start of the drag, not from the last move: 1 + 1.01 = 2.01 snaps
  // to 2, where the dragged key replaces the one that was there.
  effectKeys.move(pixels(1.01));
  effectKeys.release();
  // Release first puts the old keys back without an undo step and then writes the final ones with
  // one, so undo leads to the state before the drag.
  expect(undoSteps).toEqual(['2,3']);
});

test('an effect that somebody adds during a drag stays', () => {
  const { effectKeys, times, pixels, addEffect, effects } = openKeys();
  effectKeys.press(first, 0);
  effectKeys.press(first, 0);
  effectKeys.move(pixels(0.2));
  addEffect('glow');
  // The drag replaces only its own parameter in the effects as they are now. Writing back the
  // whole list from its start would lose the glow.
  effectKeys.move(pixels(0.5));
  effectKeys.release();
  expect([times(), effects()]).toEqual(['1.5,2,3', ['blur', 'glow']]);
});

test('a drag that is taken back leaves keys and playhead where they were', () => {
  const { effectKeys, undoSteps, times, pixels, now } = openKeys();
  effectKeys.press(second, 0);
  effectKeys.press(second, 0);
  effectKeys.move(pixels(0.5));
  effectKeys.cancel();
  // The press had already moved the playhead to 2, the key's own time, and cancelling returns it
  // there.
  expect([times(), now(), undoSteps.length]).toEqual(['1,2,3', 2, 0]);
});

test('arrow keys select a key, then move it within the composition', () => {
  const { effectKeys, undoSteps, times } = openKeys();
  effectKeys.nudge(last, 1);
  // The key is selected now, but 3.1 s lies beyond the duration of 3 s, so it stays and no undo
  // step appears.
  effectKeys.nudge(last, 1);
  expect(undoSteps).toEqual([]);
  effectKeys.nudge(first, -10);
  // The call before only selected the key. This one asks for 1 - 10 = -9 s and ends at 0.
  effectKeys.nudge(first, -100);
  expect(times()).toBe('0,2,3');
});

test('whatever is written at the playhead is the key that is meant next, and whoever moves through time means none', () => {
  const { effectKeys, timeline } = openKeys();
  const write = (time: number) => {
    timeline.core.seek(time);
    const { layer, effect } = effectKeys.picked() ?? {};
    if (layer && effect) changeEffect(effectKeys.edited(layer), setEffectKeyframe(effect, 'radius', time, 9));
  };
  const chosen = () => effectKeys.picked()?.track.find(({ id }) => id === effectKeys.picked()?.keyId)?.time;
  effectKeys.pickKey(first);
  // Writes a new key between two others. Its id can't be known beforehand, so the selection has to
  // find it by the playhead.
  write(2.5);
  expect(chosen()).toBe(2.5);
  timeline.scrubbing.press({ id: 1, x: 100, y: 0 }, false, true);
  timeline.scrubbing.lift(1);
  expect(chosen()).toBeUndefined();
});

test('a pasted key takes the place of the one on its frame, also where that lies between two', () => {
  const { effectKeys, timeline, times } = openKeys();
  const { layer, effect } = effectKeys.picked() ?? {};
  // At 1.55 s the key lies between the frames at 1.5 and 1.6, so comparing times for equality
  // wouldn't find it from the playhead at 1.6.
  if (layer && effect) changeEffect(effectKeys.edited(layer), setEffectKeyframe(effect, 'radius', 1.55, 9));
  timeline.core.seek(1.6);
  effectKeys.paste(last);
  expect(times()).toBe('1,1.55,2,3');
  expect(effectKeys.picked()?.track[1].value).toBe(3);
});

test('Delete removes the selected key, whichever has the focus', () => {
  const { effectKeys, times } = openKeys();
  effectKeys.pickKey(last);
  effectKeys.remove(first);
  expect(times()).toBe('1,2');
  // No key is selected any more, so the one with the focus goes.
  effectKeys.remove(first);
  expect(times()).toBe('2');
});

test('the keys of a locked layer can only be selected', () => {
  const { effectKeys, undoSteps } = openKeys(true);
  effectKeys.press(first, 0);
  // On an unlocked layer this second press would begin a drag.
  expect(effectKeys.press(first, 0)).toBe(false);
  effectKeys.nudge(first, 1);
  effectKeys.remove(first);
  expect(undoSteps).toEqual([]);
});
