/*
 * Runs the edits of selected keys on a project of two layers with the same tracks, where the
 * selection names keys of the second one only. Frames stand in for seconds, so that the tables
 * stay readable. Besides the new keys, the tests watch identity: an edit without effect has to
 * return the very project that it was given.
 */
import { expect, test } from 'vitest';
import type { AnimatableProperty, AnimationProject, Layer } from '../../project/AnimationProject';
import { createLayer } from '../../project/createLayer';
import { createProject } from '../../project/createProject';
import type { Track } from '../Keyframe';
import { deleteSelectedKeyframes } from './deleteSelectedKeyframes';
import type { KeyRef } from './KeyRef';
import { setSelectedEasing, toggleHoldEasing, toggleKeyEasing } from './selectedEasing';
import { duplicateSelectedKeyframes, moveSelectedKeyframes } from './shiftSelectedKeyframes';
import { snapKeyframeTime } from './snapKeyframeTime';

/** Keys at frames of a 60 fps project; each key's id is its property and frame. */
function track(property: string, ...frames: number[]): Track {
  return frames.map((frame) => ({ id: `${property}${frame}`, time: frame / 60, value: frame, easing: 'linear' }));
}

/**
 * The bystander has the same key ids, so an edit that looked at ids without the layer would change
 * it too. It comes first, which is why the tests read `layers[1]`.
 */
function projectWith(tracks: Layer['tracks'], overrides: Partial<Layer> = {}): AnimationProject {
  const project = createProject();
  const bystander = createLayer('star', project, { id: 'other', tracks });
  return { ...project, layers: [bystander, createLayer('star', project, { id: 'a', tracks, ...overrides })] };
}

function refs(...names: string[]): KeyRef[] {
  // "x10" becomes property "x" with id "x10", the way `track` names its keys.
  return names.map((id) => ({ layerId: 'a', property: id.replace(/\d+/, '') as AnimatableProperty, id }));
}

function framesOf({ layers }: AnimationProject, property: AnimatableProperty = 'x'): number[] {
  // Rounding takes off what dividing by 60 and multiplying again may leave.
  return (layers[1].tracks[property] ?? []).map(({ time }) => Number((time * 60).toFixed(9)));
}

/**
 * Frame 180 is the last one, which the move to the end and the copy without room rely on.
 */
const project = projectWith({ x: track('x', 0, 10, 11, 30), y: track('y', 10, 180) });

// 11 + 2.5 is 13.5 and lands on frame 14. Selected keys may take each other's frames, but the
// frame of a key that stays is taken: x10 can't go to 11 alone. In the row with x0 and x30, x0 has
// no room to the left and so keeps x30 in place too.
test.each<[string, string[], number, number[]]>([
  ['half a frame up', ['x11'], 2.5, [0, 10, 14, 30]],
  ['over each other, since both move', ['x10', 'x11'], 1, [0, 11, 12, 30]],
  ['no further than the first frame', ['x10', 'x11'], -50, [0, 10, 11, 30]],
  ['no further than the last frame', ['x30'], 500, [0, 10, 11, 180]],
  ['not when the selection is at the edge', ['x0', 'x30'], -5, [0, 10, 11, 30]],
  ['not onto another key', ['x10'], 1, [0, 10, 11, 30]],
  ['only once when named twice', ['x30', 'x30'], 1, [0, 10, 11, 31]],
])('keys move %s', (_, names, frames, expected) => {
  const moved = moveSelectedKeyframes(project, refs(...names), frames / 60);
  expect(framesOf(moved)).toEqual(expected);
  // The same project exactly when no frame has changed, a new one otherwise.
  expect(moved === project).toBe(String(expected) === String(framesOf(project)));
  expect(moved.layers[0]).toBe(project.layers[0]);
});

test('a move keeps ids and everything else of a key, and lands exactly on the grid', () => {
  // 0.1667 s is 10.002 frames; three more give 13.002, and the key has to land on 13 / 60 without
  // the remainder.
  const crooked = projectWith({ x: [{ id: 'x10', time: 0.1667, value: 5, easing: 'linear', bezier: [0, 0, 1, 2] }] });
  const [key] = moveSelectedKeyframes(crooked, refs('x10'), 3 / 60).layers[1].tracks.x ?? [];
  expect(key).toEqual({ ...crooked.layers[1].tracks.x?.[0], time: 13 / 60 });
});

// Originals stay, so unlike in a move their frames are taken. Copies of x10 and x11 one frame on
// would hit 11; forward, they go on together to 12 and 13.
test.each<[string, string[], number, boolean, number[]]>([
  ['to a free place', ['x10', 'x11'], 5, false, [0, 10, 11, 15, 16, 30]],
  ['not onto a key', ['x10', 'x11'], 1, false, [0, 10, 11, 30]],
  ['forward to the next free frames', ['x10', 'x11'], 1, true, [0, 10, 11, 12, 13, 30]],
  ['forward past the keys themselves', ['x10'], -10, true, [0, 1, 10, 11, 30]],
])('copies go %s', (_, names, frames, forward, expected) => {
  const copied = duplicateSelectedKeyframes(project, refs(...names), frames / 60, forward);
  expect(framesOf(copied.project)).toEqual(expected);
  const before = new Set(project.layers[1].tracks.x?.map((key) => key.id));
  const fresh = copied.project.layers[1].tracks.x?.filter((key) => !before.has(key.id)) ?? [];
  // The new references have to come in the order of the track, and there are none when nothing was
  // copied.
  expect(copied.created).toEqual(fresh.map(({ id }) => ({ layerId: 'a', property: 'x', id })));
});

test('a forward copy of keys that end on the last frame finds no room', () => {
  const copied = duplicateSelectedKeyframes(project, refs('y180'), 1 / 60, true);
  expect(copied).toEqual({ project, created: [] });
  expect(copied.project).toBe(project);
});

/**
 * A key with a curve gives a pair, so a curve left behind by mistake fails a comparison with the
 * bare name.
 */
function easingOf({ layers }: AnimationProject, index: number) {
  const key = layers[1].tracks.x?.[index];
  return key?.bezier ? [key.easing, key.bezier] : key?.easing;
}

test('a new easing takes the place of the old one and its curve, on selected keys alone', () => {
  const curved = setSelectedEasing(project, refs('x0', 'x10'), 'linear', [0.16, 1, 0.3, 1]);
  expect([0, 1, 2].map((k) => easingOf(curved, k))).toEqual([
    ['linear', [0.16, 1, 0.3, 1]],
    ['linear', [0.16, 1, 0.3, 1]],
    'linear',
  ]);
  expect(easingOf(setSelectedEasing(curved, refs('x0'), 'hold', [0.16, 1, 0.3, 1]), 0)).toBe('hold');
  // A key named "linear" with a curve of its own doesn't count as linear, so the first switch
  // makes it plain.
  expect(easingOf(toggleKeyEasing(curved, refs('x0')[0]), 0)).toBe('linear');
  expect(easingOf(toggleKeyEasing(curved, refs('x11')[0]), 2)).toBe('ease-in-out');
});

test('keys hold until all of them do, and then move again as before', () => {
  const curved = setSelectedEasing(project, refs('x0'), 'linear', [0.16, 1, 0.3, 1]);
  const eased = setSelectedEasing(curved, refs('x10'), 'ease-in');
  // x0 holds already when the second call comes. Since the other two don't, all three hold
  // afterwards, and x0 isn't released.
  const held = toggleHoldEasing(toggleHoldEasing(eased, refs('x0')), refs('x0', 'x10', 'x11'));
  expect(held.layers[1].tracks.x?.slice(0, 3).map(({ easing }) => easing)).toEqual(['hold', 'hold', 'hold']);
  // x10 held with the curve of "ease-in" and has to get the name back in its place; x11 had no
  // curve and returns to plain "linear".
  expect(toggleHoldEasing(held, refs('x0', 'x10', 'x11'))).toEqual(eased);
});

test('a property without its last key rests at what it showed', () => {
  const keys: Track = [
    { id: 'opacity0', time: 0, value: 0, easing: 'linear' },
    { id: 'opacity2', time: 2, value: 80, easing: 'linear' },
  ];
  const fading = projectWith({ opacity: keys, x: track('x', 0) });
  const bare = deleteSelectedKeyframes(fading, refs('opacity0', 'opacity2'), 1).layers[1];
  // Half way from 0 to 80 is 40, which becomes the static value, and the empty track goes away.
  expect([bare.opacity, Object.keys(bare.tracks)]).toEqual([40, ['x']]);
  const half = deleteSelectedKeyframes(fading, refs('opacity2'), 1).layers[1];
  // While one key is left, the static opacity stays at 100, although the key itself shows 0.
  expect([half.opacity, half.tracks.opacity]).toEqual([100, [keys[0]]]);
});

// Keys of a locked layer and references that find no key or no track both resolve to nothing.
test('an edit that changes nothing gives the project itself', () => {
  const locked = projectWith(project.layers[1].tracks, { locked: true });
  const edits: ((given: AnimationProject, selection: KeyRef[]) => AnimationProject)[] = [
    (given, selection) => moveSelectedKeyframes(given, selection, 1),
    (given, selection) => duplicateSelectedKeyframes(given, selection, 1).project,
    (given, selection) => setSelectedEasing(given, selection, 'ease-in'),
    (given, selection) => toggleHoldEasing(given, selection),
    (given, selection) => deleteSelectedKeyframes(given, selection, 0),
  ];
  for (const edit of edits) {
    expect(edit(locked, refs('x0', 'y10'))).toBe(locked);
    expect(edit(project, refs('x999', 'rotation1'))).toBe(project);
  }
  // x0 is plain "linear" already, so `withEasing` returns the key itself and its layer is kept.
  expect(setSelectedEasing(project, refs('x0'), 'linear')).toBe(project);
  expect(moveSelectedKeyframes(project, refs('x0'), Number.NaN)).toBe(project);
});

// The reach is 0.06 s. In the second row the playhead is 0.057 s away and the key on frame 30 only
// 0.007 s, so the key wins. In the third, x11 is nearest but moves itself, which leaves x10.
test.each<[string, number, number, number | undefined]>([
  ['the playhead', 0.95, 0.9, 0.9],
  ['the nearer key', 30.4 / 60, 0.45, 0.5],
  ['no key that is dragged along', 11.2 / 60, 2, 10 / 60],
  ['nothing far away', 1.51, 2.5, undefined],
])('a dragged key snaps to %s', (_, time, playhead, expected) => {
  // One layer alone, since a bystander would have a key on frame 11 that the selection doesn't
  // name.
  const keyed = {
    ...project,
    layers: [createLayer('star', project, { id: 'a', tracks: { x: track('x', 10, 11, 30) } })],
  };
  const snapped = snapKeyframeTime(time, playhead, keyed, refs('x11'), 0.06);
  expect(snapped.snappedTo).toBe(expected);
  // Without a snap the time still goes to the grid: 1.51 s is 90.6 frames and becomes 91 / 60.
  expect(snapped.time).toBe(expected ?? Math.round(time * 60) / 60);
});
