/*
 * Runs the key operations on a test editor and looks at the resulting tracks, selection, notices
 * and undo state. Most tests start from `open`, whose layer "a" has two keys of x, and put further
 * tracks or pasted keys on top. The operations are called through `editor.keys`, so the steps that
 * widen refs, ease and select are tested together. Times are mostly compared as frame numbers at
 * 30 fps, so 1 s reads as 30.
 */
import { describe, expect, test } from 'vitest';
import {
  type AnimatableProperty,
  type KeyBezier,
  type Keyframe,
  type KeyRef,
  type Layer,
  parseProjectFile,
  type Track,
} from '#animation/document';
import { meantKeys } from '#animation/timeline';
import { keyTransformAtPlayhead } from '../commands/keyTransformAtPlayhead';
import { changeLayer } from '../document/Edit';
import type { Editor } from '../Editor';
import { createTestEditor } from '../testing/createTestEditor';
import { keyedProject } from '../testing/keyedProject';

const first = { layerId: 'a', property: 'x', id: 'first' } as const;
const last = { ...first, id: 'last' };
/**
 * The second number lies above 1, so a way from 0 to 100 passes 100 before it arrives: halfway it
 * is at about 109.
 */
const overshoot: KeyBezier = [0.34, 1.56, 0.64, 1];
/**
 * The second number is negative, so the way first dips below its start: from 0 to 100 it is at
 * about -11 after a fifth of the time.
 */
const swingBack: KeyBezier = [0.36, -0.56, 0.66, 1];
const noRoom = 'Нет свободного места для ключей';

/** An editor whose layer "a" has keys of x at 0 s and 1 s; frames are 1/30 s long, the composition 3 s. */
function open(time = 0) {
  const test = createTestEditor(keyedProject());
  test.editor.playback.seekTime(time);
  // A function, since an edit puts a new view in the state and a track read earlier would be out
  // of date.
  const track = () => test.editor.state.view.layers[0].tracks.x;
  // Rounding hides the small errors of times that were worked out in seconds.
  return { ...test, track, times: () => track()?.map((key) => Math.round(key.time * 30)) };
}

describe('dragging', () => {
  test('away and back again leaves no undo step', () => {
    const { editor } = open();
    editor.keys.moveKeys([last], 0.1, false);
    // Steps count from where the drag began, so a delta of 0 is the way back and not a standstill
    // at 0.1 s.
    editor.keys.moveKeys([last], 0, true);
    expect(editor.state.canUndo).toBe(false);
    expect(editor.document.isGestureOpen()).toBe(false);
  });

  test('copies selects them; onto other keys it says that there is no room', () => {
    const { editor, notices, times } = open();
    // A copy of the key at 0 s would land on the one at 1 s, so it is refused with a notice and
    // without an undo step.
    editor.keys.moveKeys([first], 1, true, true);
    expect(notices).toEqual([noRoom]);
    expect(editor.state.canUndo).toBe(false);
    editor.keys.moveKeys([first], 0.5, false, true);
    // The copy of the step before, on frame 15, must be gone: only frame 6 is new, as each step
    // starts from the view before the drag.
    editor.keys.moveKeys([first], 0.2, true, true);
    expect(times()).toEqual([0, 6, 30]);
    expect(editor.state.selectedKeys).toMatchObject([{ layerId: 'a', property: 'x' }]);
  });

  test('one key onto another takes the whole drag back', () => {
    const { editor, notices, times } = open();
    editor.keys.moveKeys([last], -0.5, false);
    expect(times()).toEqual([0, 15]);
    // The key would land on the one at 0 s. It returns to frame 30, not to frame 15 where the step
    // before had put it.
    editor.keys.moveKeys([last], -1, true);
    expect(times()).toEqual([0, 30]);
    expect(notices).toEqual([noRoom]);
  });
});

describe('the key at the playhead', () => {
  test('comes with the value of this moment and goes again', () => {
    const { editor, times, track } = open(0.5);
    editor.keys.toggleKeyAtPlayhead('a', 'x');
    // x runs straight from 0 at 0 s to 100 at 1 s, which makes 50 halfway.
    expect(track()?.[1]).toMatchObject({ time: 0.5, value: 50, easing: 'linear' });
    expect(editor.state.selectedKeys).toMatchObject([{ id: track()?.[1].id }]);
    // Removing passes the current selection on, which still names the removed key. The empty
    // selection below shows that such a ref drops out.
    editor.keys.toggleKeyAtPlayhead('a', 'x');
    expect(times()).toEqual([0, 30]);
    expect(editor.state.selectedKeys).toEqual([]);
  });

  test('leaves its value behind when it was the only one', () => {
    const { editor } = open(1);
    editor.keys.deleteKeys([first]);
    editor.keys.toggleKeyAtPlayhead('a', 'x');
    // The remaining key had the value 100 at the playhead. It moves into the layer's own x, and
    // the track disappears instead of staying empty.
    expect(editor.state.view.layers[0]).toMatchObject({ x: 100, tracks: {} });
  });
});

describe('the key beside a value in the panel', () => {
  test('is for all layers that the value is for, and all of them are eased next', () => {
    const { editor } = open(1);
    const opacities = () => editor.state.view.layers.map(({ tracks }) => tracks.opacity?.map(({ value }) => value));
    editor.keys.toggleKeyAtPlayhead('c', 'opacity');
    editor.store.setState({ selectedLayerId: 'a', selectedLayerIds: ['a', 'b', 'c'] });
    // Layer c already has a key here, but the layer that decides lacks one. So a and b get theirs
    // and c keeps its single key, where the opposite choice would have removed it.
    editor.keys.toggleSelectedLayerKeys('opacity');
    expect(opacities()).toEqual([[100], [100], [100]]);
    editor.playback.seekTime(2);
    // With keys at 1 s, a new value at 2 s adds a second key to each of the three layers.
    editor.values.setSelectedLayerValues({ opacity: 0 });
    expect(opacities()).toEqual([1, 2, 3].map(() => [100, 0]));
    expect(editor.state.selectedKeys.map(({ layerId }) => layerId)).toEqual(['b', 'c', 'a']);
    // The selected keys at 2 s are the last of their tracks, so the easing goes to the keys at 1
    // s, which shape the way there.
    editor.keys.applyEasyEase();
    const easings = editor.state.view.layers.map(({ tracks }) => tracks.opacity?.[0].easing);
    expect(easings).toEqual(['ease-in-out', 'ease-in-out', 'ease-in-out']);
    editor.keys.toggleSelectedLayerKeys('opacity');
    expect(opacities()).toEqual([[100], [100], [100]]);
    // A single undo brings the keys of all three layers back, since they were removed in one edit.
    editor.document.undoEdit();
    expect(opacities()).toEqual([1, 2, 3].map(() => [100, 0]));
  });

  // The last column is also the order of the selection: the named property comes last, and that is
  // the one `toggleKeys` asks. y has no partner, so keeping proportions makes no difference to it.
  test.each<[AnimatableProperty, boolean, AnimatableProperty[]]>([
    ['scaleX', true, ['scaleY', 'scaleX']],
    ['height', true, ['width', 'height']],
    ['scaleX', false, ['scaleX']],
    ['y', true, ['y']],
  ])('of %s, while keeping proportions is %s, comes and goes with those of %s', (property, aspectLocked, keyed) => {
    const { editor } = open();
    editor.store.setState({ selectedLayerId: 'b', aspectLocked });
    const chosen = () => editor.state.selectedKeys.map((ref) => ref.property);
    const tracks = () => editor.state.view.layers[1].tracks;
    editor.keys.toggleSelectedLayerKeys(property);
    expect([chosen(), Object.keys(tracks()).sort()]).toEqual([keyed, [...keyed].sort()]);
    editor.keys.toggleSelectedLayerKeys(property);
    expect(tracks()).toEqual({});
    // A row of the timeline is one property.
    editor.keys.toggleKeyAtPlayhead('b', property);
    expect(chosen()).toEqual([property]);
  });
});

const atOnce = (editor: Editor) => editor.keys.toggleAnimation('b', 'opacity');
/**
 * The ids are read once, up front, while each key is deleted in an edit of its own. Only the
 * deletion of the last one decides what value the layer keeps.
 */
const keyByKey = (editor: Editor) => {
  const { layers } = editor.state.view;
  for (const { id } of layers[1].tracks.opacity ?? [])
    editor.keys.deleteKeys([{ layerId: 'b', property: 'opacity', id }]);
};

// The last column is the opacity that remains. The layer's own 80 wins over a key value of 0 at
// the playhead. A layer whose own opacity is 0 takes the 60 of its keys, and where the keys are 0
// too, it stays at 0.
test.each<[string, (editor: Editor) => void, Partial<Layer>, number]>([
  ['an entrance, at once', atOnce, {}, 80],
  ['an entrance, key by key', keyByKey, {}, 80],
  ['keys that somebody has set', atOnce, { tracks: { opacity: opacities(0, 60) } }, 80],
  ['keys of a layer that was hidden without them', keyByKey, { opacity: 0, tracks: { opacity: opacities(0, 60) } }, 60],
  ['keys that hid it at all times', atOnce, { opacity: 0, tracks: { opacity: opacities(0, 0) } }, 0],
])('a layer shows again without %s, also where these hid it', (_, remove, fields, opacity) => {
  const { editor } = open();
  editor.store.setState({ selectedLayerId: 'b' });
  editor.document.edit({
    label: 'Изменение слоя',
    change: changeLayer('b', (layer) => ({ ...layer, opacity: 80, ...fields })),
  });
  // Rows without tracks of their own get their keys from the entrance preset.
  if (!fields.tracks) editor.layers.applyMotionPresetToLayer('slide-in-left', {});
  // At 0 s the keys set in the table have the value 0, so simply keeping the value of this moment
  // would leave the layer hidden.
  editor.playback.seekTime(0);
  remove(editor);
  const [, layer] = editor.state.view.layers;
  expect([layer.opacity, layer.tracks.opacity]).toEqual([opacity, undefined]);
});

/**
 * Must remain a function declaration: the table above calls it while the module is still loading.
 * The position in the list serves as the time in seconds, so (0, 60) means 0 at 0 s and 60 at 1 s.
 */
function opacities(...values: number[]): Track {
  return values.map((value, time) => ({ id: `set${time}`, time, value, easing: 'linear' }));
}

// Each row takes another path by which a value read from a swinging curve, or written directly,
// can end up in the project. The curve is chosen by the side on which the property has its limit:
// above 100 for opacity, below 0 for sizes.
test.each<[string, AnimatableProperty, KeyBezier, (editor: Editor) => unknown]>([
  ['a new key', 'opacity', overshoot, ({ keys }) => keys.toggleKeyAtPlayhead('a', 'opacity')],
  ['a paired key', 'opacity', overshoot, ({ keys }) => keys.togglePairedKeys('a', 'opacity')],
  ['a transform that is kept', 'opacity', overshoot, keyTransformAtPlayhead],
  ['a property without its keys', 'opacity', overshoot, ({ keys }) => keys.toggleAnimation('a', 'opacity')],
  ['a width without its keys', 'width', swingBack, ({ keys }) => keys.toggleAnimation('a', 'width')],
  [
    'a property whose keys were deleted',
    'strokeWidth',
    swingBack,
    ({ keys, state }) =>
      keys.deleteKeys(
        state.view.layers[0].tracks.strokeWidth?.map(({ id }) => ({ layerId: 'a', property: 'strokeWidth', id })) ?? [],
      ),
  ],
  [
    'a curve that lost its keys in the graph',
    'cornerRadius',
    swingBack,
    ({ graph }) => {
      // The graph sends a change as a gesture, so the emptied track is given once to start it and
      // once to commit it.
      graph.applyGraphTrackChange('a', 'cornerRadius', [], 'start');
      graph.applyGraphTrackChange('a', 'cornerRadius', [], 'commit');
    },
  ],
  [
    'whatever else writes a value',
    'opacity',
    overshoot,
    ({ document }) =>
      document.edit({ label: 'x', change: changeLayer('a', (layer) => ({ ...layer, opacity: 150, tracks: {} })) }),
  ],
])('%s holds what a file can have, where the curve swings beyond it', (_, property, bezier, change) => {
  const { editor } = open();
  const swinging: Track = [
    { id: 'from', time: 0, value: 0, easing: 'linear', bezier },
    { id: 'to', time: 1, value: 100, easing: 'linear' },
  ];
  const keyed = changeLayer('a', (layer) => ({ ...layer, tracks: { [property]: swinging } }));
  editor.document.edit({ label: 'x', change: keyed });
  editor.store.setState({ selectedLayerId: 'a' });
  // The playhead stands where the curve is outside the range: about 109 at 0.5 s with `overshoot`,
  // about -11 at 0.2 s with `swingBack`.
  editor.playback.seekTime(bezier === overshoot ? 0.5 : 0.2);
  change(editor);
  // Without this, a row whose change did nothing would pass as well.
  expect(editor.state.view.layers[0].tracks[property]).not.toEqual(swinging);
  // Reading the saved project back is the real check, as the parser throws on a value that a file
  // can't have.
  expect(() => parseProjectFile(JSON.stringify(editor.state.project))).not.toThrow();
});

test('a pasted key takes the place of the one there, within what its new property can hold', () => {
  const { editor } = open();
  const copied = { id: 'copied', time: 9, easing: 'hold' } as const;
  // 0.51 s is frame 15.3 and snaps to 15, which is 0.5 s, so the second paste meets this key and
  // replaces it. The key's own time of 9 s plays no part, and -5 is raised to 0, the least
  // opacity.
  editor.keys.pasteKeys('a', [{ property: 'opacity', key: { ...copied, value: 150 } }], 0.51);
  editor.keys.pasteKeys('a', [{ property: 'opacity', key: { ...copied, value: -5 } }], 0.5);
  expect(editor.state.view.layers[0].tracks.opacity).toMatchObject([{ time: 0.5, value: 0, easing: 'hold' }]);
  expect(editor.state).toMatchObject({ time: 0.5, selectedLayerId: 'a' });
});

test('pasting tells how many keys would lie beyond the end and are left out', () => {
  const { editor, notices, times } = open();
  const copied = [0, 0.5, 1].map((time) => ({
    property: 'x' as const,
    key: { id: `${time}`, time, value: 7, easing: 'linear' as const },
  }));
  editor.keys.pasteKeys('a', copied, 2);
  // The copies land on frames 60, 75 and 90. The last is exactly the end of the composition and
  // still counts as inside.
  expect([times(), notices]).toEqual([[0, 30, 60, 75, 90], []]);
  // From frame 84 on, the other two would be on 99 and 114, beyond 90. The first is pasted all the
  // same, and the notice counts two.
  editor.keys.pasteKeys('a', copied, 2.8);
  expect([times(), notices]).toEqual([[0, 30, 60, 75, 84, 90], [expect.stringContaining('за концом композиции: 2')]]);
});

test.each<[string, (editor: Editor) => void, Record<string, unknown>]>([
  ['deleted', ({ keys }) => keys.deleteKeys([first]), { x: [{ time: 1 }], y: [{ time: 2 }] }],
  [
    'eased',
    ({ keys }) => keys.applyEasyEase(),
    { x: [{ easing: 'ease-in-out' }, {}], y: [{ easing: 'ease-in-out' }, {}] },
  ],
])('where X and Y are keyed together, both are %s', (_, change, tracks) => {
  const { editor } = open();
  editor.keys.pasteKeys('a', [{ property: 'y', key: { id: 'y', time: 0, value: 7, easing: 'linear' } }], 0);
  editor.keys.pasteKeys('a', [{ property: 'y', key: { id: 'y', time: 0, value: 7, easing: 'linear' } }], 2);
  // Set after pasting, because the selection has to name only the key of x. Its partner in y on
  // frame 0 is found through the mode. The other keys, x at 1 s and y at 2 s, share no frame.
  editor.store.setState({ keyframeMode: 'alight', selectedKeys: [first] });
  change(editor);
  expect(editor.state.view.layers[0].tracks).toMatchObject(tracks);
});

test('of keys that belong together, several chosen ones stand for all as a single one does', () => {
  const keys = (property: string, ...times: number[]): Track =>
    times.map((time, k) => ({ id: `${property}${k}`, time, value: 0, easing: 'linear' }));
  const [layer] = keyedProject().layers;
  const view = { fps: 30, layers: [{ ...layer, tracks: { x: keys('x', 0, 1), y: keys('y', 0, 2) } }] };
  const [x0, x1, y0] = ['x0', 'x1', 'y0'].map((id) => ({ layerId: 'a', property: id[0] as 'x', id }));
  // y0 shares a frame with x0 and is put in front, while x1 has no partner at 1 s. In mode 'ae'
  // nothing is added, and a partner that was chosen already isn't added twice.
  expect(meantKeys([x0, x1], view, 'alight')).toEqual([y0, x0, x1]);
  expect(meantKeys([x0, x1], view, 'ae')).toEqual([x0, x1]);
  expect(meantKeys([x0, y0], view, 'alight')).toEqual([x0, y0]);
});

test('a pasted key also takes the place of one that lies between its frame and the one before', () => {
  const { editor, track } = open();
  const between = changeLayer('a', (layer) => ({
    ...layer,
    tracks: { x: [{ id: 'between', time: 15.5 / 30, value: 9, easing: 'linear' }] },
  }));
  editor.document.edit({ label: 'x', change: between });
  editor.keys.pasteKeys('a', [{ property: 'x', key: { id: 'copied', time: 0, value: 7, easing: 'linear' } }], 16 / 30);
  expect(track()).toMatchObject([{ value: 7 }]);
});

test('a duplicate takes the first free frame from the playhead on', () => {
  const { editor, times, notices } = open(1);
  editor.keys.duplicateKeys([first]);
  // The playhead's frame 30 is taken, so the copy goes to 31.
  expect(times()).toEqual([0, 30, 31]);
  editor.playback.seekTime(3);
  editor.keys.duplicateKeys([first]);
  // The first copy at 3 s took frame 90, the last one there is. The next free one would be 91, so
  // only a notice follows.
  editor.keys.duplicateKeys([first]);
  expect(times()).toEqual([0, 30, 31, 90]);
  expect(notices).toEqual(['После ключа нет свободного кадра']);
});

test("in the phone's key mode the keys of X and Y on one frame are copied together", async () => {
  const { editor } = open();
  editor.store.setState({ keyframeMode: 'alight', time: 2 });
  editor.keys.pasteKeys('a', [{ property: 'y', key: { id: 'y', time: 0, value: 7, easing: 'linear' } }], 0);
  // Pasting moves the playhead to the pasted key, here to 0 s, so it has to be set again.
  editor.playback.seekTime(2);
  editor.keys.duplicateKeys([first]);
  const { x, y } = editor.state.view.layers[0].tracks;
  expect([x?.at(-1), y?.at(-1)]).toMatchObject([{ time: 2 }, { time: 2, value: 7 }]);
  expect(editor.state.selectedKeys).toHaveLength(2);
});

// All rows expect the same easings, but for different reasons. At 0.5 s there is no key, so both
// are meant, and the last one adds nothing because the key before it is eased already. With only
// the last key selected, the easing is passed back to the first.
test.each([
  ['the selected keys', { selectedKeys: [first] }, ['ease-in-out', 'linear']],
  ['else the one at the playhead', { selectedLayerId: 'a' }, ['ease-in-out', 'linear']],
  ['else all of the layer', { selectedLayerId: 'a', time: 0.5 }, ['ease-in-out', 'linear']],
  ['the way to the last key, when that is selected', { selectedKeys: [last] }, ['ease-in-out', 'linear']],
])('Easy Ease is for %s', (_, state, easings) => {
  const { editor, track } = open();
  editor.store.setState(state);
  editor.keys.applyEasyEase();
  expect(track()?.map(({ easing }) => easing)).toEqual(easings);
});

test('Easy Ease is for all keys of several chosen layers, also where only some have one at the playhead', () => {
  const { editor } = open();
  const later = [1, 2].map((time): Keyframe => ({ id: `${time}`, time, value: time, easing: 'linear' }));
  editor.document.edit({ label: 'x', change: changeLayer('b', (layer) => ({ ...layer, tracks: { y: later } })) });
  // At 0 s only layer a has a key. Easing just the keys at the playhead would leave b out, whose
  // keys are at 1 s and 2 s.
  editor.store.setState({ selectedLayerId: 'b', selectedLayerIds: ['a', 'b'], selectedKeys: [], time: 0 });
  editor.keys.applyEasyEase();
  const [a, b] = editor.state.view.layers;
  expect([a.tracks.x?.[0].easing, b.tracks.y?.[0].easing]).toEqual(['ease-in-out', 'ease-in-out']);
});

test('easing the last key eases the way to it, where gently in is gently out; a hold stays at the key', () => {
  const { editor, track } = open();
  // A hold is not passed back to the key before, so it shows on the last key and a second toggle
  // takes it off again.
  editor.keys.toggleHoldKeys([last]);
  expect(track()?.map(({ easing }) => easing)).toEqual(['linear', 'hold']);
  editor.keys.toggleHoldKeys([last]);
  editor.keys.toggleKeyEasyEase(last);
  expect(track()?.map(({ easing }) => easing)).toEqual(['ease-in-out', 'linear']);
  expect(editor.state.selectedKeys).toEqual([last]);
  // The last key is still selected, so this is about arriving: 'ease-in' is turned into 'ease-out'
  // on the key before it.
  editor.keys.applyEasyEase('ease-in');
  expect(track()?.map(({ easing }) => easing)).toEqual(['ease-out', 'linear']);
});

test('whoever eases all keys of a track gets that easing also on the last way', () => {
  const { editor, track } = open();
  editor.store.setState({ selectedKeys: [first, last] });
  // The first key is chosen itself and takes 'ease-in' as it is. The last key would ask for
  // 'ease-out' on the same way, but a key that was chosen directly is not eased a second time.
  editor.keys.applyEasyEase('ease-in');
  expect(track()?.map(({ easing }) => easing)).toEqual(['ease-in', 'linear']);
});

test.each<[string, (editor: Editor, ref: KeyRef) => void, Keyframe['easing']]>([
  ['a chosen curve', ({ keys }, ref) => keys.easeKeys([ref], 'ease-in'), 'ease-in'],
  ['Easy Ease', ({ keys }) => keys.applyEasyEase(), 'ease-in-out'],
  ['a switched easing', ({ keys }, ref) => keys.toggleKeyEasyEase(ref), 'ease-in-out'],
  ['a hold', ({ keys }, ref) => keys.toggleHoldKeys([ref]), 'hold'],
])('%s is for both scales while proportions are kept, also where they had different ones', (_, ease, easing) => {
  const { editor } = open();
  // Both scales are keyed on the same two frames but start with different easings. A toggle that
  // judged each key on its own could leave them different.
  const at = (id: string, before: Keyframe['easing']): Track => [
    { id, time: 0, value: 0, easing: before },
    { id: `${id} end`, time: 1, value: 1, easing: 'linear' },
  ];
  const tracks = { scaleX: at('x', 'linear'), scaleY: at('y', 'ease-out') };
  editor.document.edit({ label: 'x', change: changeLayer('b', (layer) => ({ ...layer, tracks })) });
  const ref = { layerId: 'b', property: 'scaleX', id: 'x' } as const;
  editor.store.setState({ selectedKeys: [ref] });
  const easings = () =>
    [editor.state.view.layers[1].tracks].map((now) => [now.scaleX?.[0].easing, now.scaleY?.[0].easing]);
  ease(editor, ref);
  expect(easings()).toEqual([[easing, easing]]);
  // Undoing restores 'linear' and 'ease-out'. With proportions no longer kept, the same call then
  // reaches only scaleX.
  editor.document.undoEdit();
  editor.screen.toggleAspectLock();
  ease(editor, ref);
  expect(easings()).toEqual([[easing, 'ease-out']]);
});

test('a key that goes on keeps the ways straight that ended beside it', () => {
  const { editor } = open();
  const at = (property: 'x' | 'y', times: number[]) =>
    times.map((time): Keyframe => ({ id: `${property} ${time}`, time, value: time, easing: 'linear' }));
  // At 1 s the key of x has another one after it, while that of y is the last of its track.
  const tracks = { x: at('x', [0, 1, 2]), y: at('y', [0, 1]) };
  editor.document.edit({ label: 'x', change: changeLayer(last.layerId, (layer) => ({ ...layer, tracks })) });
  const refs = (['x', 'y'] as const).map((property) => ({ ...last, property, id: `${property} 1` }));
  editor.keys.easeKeys(refs, 'ease-in');
  const eased = editor.state.view.layers.find(({ id }) => id === last.layerId)?.tracks;
  expect(eased?.x?.map(({ easing }) => easing)).toEqual(['linear', 'ease-in', 'linear']);
  // As x goes on from this moment, the choice counts as leaving. The way to y's last key is not
  // eased, though choosing that key alone would have done so.
  expect(eased?.y?.[0].easing).toBe('linear');
});
