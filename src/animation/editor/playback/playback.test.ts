/*
 * Runs a whole test editor against a clock that moves only when a test says so, and checks where
 * the time ends up. The tests cover playing, looping and stopping, snapping to frames, jumps
 * between keys, and the frame kept across page loads. Several also check `startOfNew`, which
 * depends on whether the user or the studio itself last moved the playhead.
 */
import { expect, test, vi } from 'vitest';
import { createTestStorage } from '#platform/testing';
import type { Editor } from '../Editor';
import { createTestEditor } from '../testing/createTestEditor';
import { keyedProject } from '../testing/keyedProject';
import { startOfNew } from './startOfNew';

/** An editor of a composition of 3 s at 30 fps. */
function open(time = 0) {
  const test = createTestEditor(keyedProject());
  test.editor.playback.seekTime(time);
  return test;
}

test('the time follows the clock and starts again at the end', () => {
  const { editor, clock } = open(2);
  editor.playback.togglePlayback();
  clock.pass(500);
  expect(editor.state.time).toBeCloseTo(2.5, 1);
  // 2.5 s and 1 s more make 3.5 s, which is 0.5 s into the next round of 3 s.
  clock.pass(1000);
  expect(editor.state.time).toBeCloseTo(0.5, 1);
  editor.playback.togglePlayback();
  const { time } = editor.state;
  // Once paused, the passing clock must leave the time alone.
  clock.pass(1000);
  expect(editor.state.time).toBe(time);
});

test('whoever stops it sees the nearest frame', () => {
  const { editor, clock } = open();
  editor.playback.togglePlayback();
  clock.pass(850);
  // Makes sure that there is something to snap: 0.85 s is 25.5 frames at 30 fps.
  expect((editor.state.time * 30) % 1).not.toBe(0);
  editor.playback.stopPlayback();
  const { time } = editor.state;
  expect(time).toBe(Math.round(time * 30) / 30);
});

test.each<[string, (editor: Editor) => void]>([
  ['in the dock', ({ screen }) => screen.chooseChromeTool('effects')],
  [
    'by their command',
    ({ commands }) =>
      commands
        .list()
        .find(({ id }) => id === 'open-effects')
        ?.run(),
  ],
])('it stops for the effects that somebody opens %s', (_, openEffects) => {
  const { editor } = open();
  editor.store.setState({ selectedLayerId: 'a' });
  editor.playback.togglePlayback();
  openEffects(editor);
  expect(editor.state).toMatchObject({ activePanel: 'effects', playing: false });
});

test('without the loop it ends exactly at the end, and then plays from the start', () => {
  const { editor, clock } = open(2);
  editor.playback.togglePlayback();
  clock.pass(500);
  // The loop is on in a new editor, so this turns it off while playing.
  editor.playback.toggleLoop();
  clock.pass(2000);
  // 2.5 s and 2 s more would be 4.5 s, but the time is held at the end.
  expect(editor.state).toMatchObject({ time: 3, playing: false });
  editor.playback.togglePlayback();
  clock.pass(1000);
  expect(editor.state.time).toBeCloseTo(1, 1);
});

test('it goes on from wherever the time is set meanwhile', () => {
  const { editor, clock } = open();
  editor.playback.togglePlayback();
  clock.pass(1000);
  editor.playback.playFrom(0.2);
  clock.pass(1000);
  expect(editor.state.time).toBeCloseTo(1.2, 1);
  // The composition now ends at 1 s, before the current 1.2 s. Playback therefore starts over from
  // 0 and reaches 0.5 s.
  editor.document.edit({ label: 'Изменение композиции', change: () => ({ ...editor.state.view, duration: 1 }) });
  clock.pass(500);
  expect(editor.state.time).toBeCloseTo(0.5, 1);
});

// The number is the expected start of a new layer. Each case begins after the user has gone to 1
// s. A time that only the studio has chosen gives 0, while any move by the user makes the playhead
// count: three frames back from 2 s is 1.9 s. Coming back to 2 s by way of 0 counts too, because
// the mark is dropped as soon as the time differs from it.
test.each<[string, (editor: Editor, pass: (ms: number) => void) => void, number]>([
  ['has gone to show a look', ({ playback }) => playback.showAt(2), 0],
  [
    'has played to show a motion',
    ({ playback }, pass) => [playback.playFrom(1), pass(500), playback.stopPlayback()],
    0,
  ],
  ['had gone before the user did', ({ playback }) => [playback.showAt(2), playback.stepFrames(-3)], 1.9],
  [
    'had gone before the user came back',
    ({ playback }) => [playback.showAt(2), playback.seekTime(0), playback.seekTime(2)],
    2,
  ],
  [
    'had gone before the user played on',
    ({ playback }, pass) => [playback.showAt(2), playback.togglePlayback(), pass(500), playback.togglePlayback()],
    2.5,
  ],
])('a new layer, where the studio %s, begins where the user would look for it', (_, go, start) => {
  const { editor, clock } = open(1);
  go(editor, clock.pass);
  expect(startOfNew(editor.state)).toBeCloseTo(start, 1);
});

// 1.234 s is 37.02 frames at 30 fps, so frame 37 is shown.
test.each([
  ['between two frames', 1.234, 37 / 30],
  ['beyond the end', 9, 3],
  ['before the start', -1, 0],
])('a time %s becomes the nearest frame', (_, time, shown) =>
  expect(open(time).editor.state.time).toBeCloseTo(shown, 9),
);

test('a step from between two frames lands on a frame', () => {
  const { editor } = open();
  // Set directly in the store, since `seekTime` would snap it. 0.51 s is 15.3 frames, and one more
  // rounds to frame 16.
  editor.store.setState({ time: 0.51 });
  editor.playback.stepFrames(1);
  expect(editor.state.time).toBeCloseTo(16 / 30, 9);
});

test('the way to the next key passes over the one at the playhead', () => {
  const { editor } = open();
  editor.playback.jumpToAdjacentKey('next');
  expect(editor.state).toMatchObject({ time: 1, selectedKeys: [{ layerId: 'a', property: 'x', id: 'last' }] });
  // There is no later key, so nothing moves.
  editor.playback.jumpToAdjacentKey('next');
  expect(editor.state.time).toBe(1);
});

test.each([['the user', 'seekTime', 2] as const, ['the studio', 'showAt', 0] as const])(
  'a page that a phone has ended while it was hidden comes back to the frame to which %s had gone, and a closed project begins at its start',
  (_, go, startOfPhoto) => {
    // The kept time goes through `sessionStorage`, so each case gets an empty one of its own.
    vi.stubGlobal('sessionStorage', createTestStorage());
    const project = keyedProject();
    const hidden = createTestEditor(project);
    hidden.editor.playback[go](2);
    // Must come before the event, because the time is kept only if the page is hidden by then.
    hidden.page.isVisible = false;
    hidden.events.dispatchEvent(new Event('visibilitychange'));
    // Another project doesn't take over the time that was kept.
    expect(createTestEditor().editor.state.time).toBe(0);
    const { editor, stop } = createTestEditor(project);
    // The frame comes back in both cases, and so does who had chosen it: a new layer starts at 2 s
    // after the user's move and at 0 after the studio's.
    expect([editor.state.time, startOfNew(editor.state)]).toEqual([2, startOfPhoto]);
    // Closing the project clears what was kept, so the next editor begins at 0.
    stop();
    expect(createTestEditor(project).editor.state.time).toBe(0);
    vi.unstubAllGlobals();
  },
);
