/*
 * Checks that toggling keys of a property group at a frame adds what is missing or removes a
 * complete set, without changing what the layer shows there. Several tests toggle twice at the
 * same time: the first call parts a curve with a new key, the second has to join the halves again.
 * The last test covers jumps between keys, which share the notion of a key's frame with toggling.
 */
import { expect, test } from 'vitest';
import { createLayer } from '../project/createLayer';
import { createProject } from '../project/createProject';
import { adjacentKeyframe } from './adjacentKeyframe';
import type { EasingName, KeyBezier, Keyframe } from './Keyframe';
import { propertyValueAt } from './layerPoseAt';
import { setKeyframe } from './setKeyframe';
import { toggleKeyframesAt } from './toggleKeyframesAt';

const project = createProject();
const plain = createLayer('star', project, { id: 'a', x: 5, y: 7 });
/**
 * Frame 29 at 60 fps: 0.49 seconds is frame 29.4 and 0.485 is frame 29.1, and both round to 29.
 */
const frameTime = 29 / 60;

test('missing keys of a group are added on the frame, and complete ones removed with the value that showed', () => {
  // The second key of `x` lies beside the frame grid but belongs to frame 29, so only `y` lacks a
  // key there and the track of `x` stays the same object.
  const half = setKeyframe(setKeyframe(plain, 'x', 0, 0, 'linear'), 'x', 0.485, 48.5, 'hold');
  const full = toggleKeyframesAt(half, 'position', 0.49, 60);
  expect(full.layer.tracks.x).toBe(half.tracks.x);
  expect(full.layer.tracks.y).toMatchObject([{ time: frameTime, value: 7, easing: 'linear' }]);
  expect([full.added, full.refs]).toEqual([
    true,
    [
      { layerId: 'a', property: 'x', id: half.tracks.x?.[1].id },
      { layerId: 'a', property: 'y', id: full.layer.tracks.y?.[0].id },
    ],
  ]);

  // The static 100 never shows while `y` has a key. Removing that last key writes the 7 that
  // showed into the static value, so the layer does not jump to 100.
  const bare = toggleKeyframesAt({ ...full.layer, y: 100 }, 'position', 0.49, 60);
  expect([bare.added, bare.refs, bare.layer.y, bare.layer.tracks]).toEqual([false, [], 7, { x: [half.tracks.x?.[0]] }]);
});

test.each<[EasingName, KeyBezier?]>([['linear'], ['ease-in-out'], ['hold'], ['linear', [0.7, -0.4, 0.3, 1]]])(
  'a key between two leaves their motion as it was, and so does taking it away again: %s %j',
  (easing, bezier) => {
    const from: Keyframe = { id: 'from', time: 0, value: 0, easing, ...(bezier && { bezier }) };
    const moving = { ...plain, tracks: { rotation: [from, { ...from, id: 'to', time: 1, value: 90 }] } };
    const { layer } = toggleKeyframesAt(moving, 'rotation', 0.3, 60);
    expect(layer.tracks.rotation).toHaveLength(3);
    // These times lie on both sides of the new key at 0.3 and on it, so each half of the parted
    // curve is compared with the whole.
    for (const time of [0.1, 0.3, 0.5, 0.9])
      expect(propertyValueAt(layer, 'rotation', time)).toBeCloseTo(propertyValueAt(moving, 'rotation', time), 3);
    const [start] = toggleKeyframesAt(layer, 'rotation', 0.3, 60).layer.tracks.rotation ?? [];
    expect(start).toMatchObject({ easing, ...(bezier && { bezier: bezier.map((part) => expect.closeTo(part)) }) });
  },
);

test('a key where half of a curve overshoots too far bends no more than that half, and taking it away restores the whole', () => {
  // By frame 22 this curve has already reached about 99.7 of 100 and then rises to nearly 110.
  // Measured by the 0.3 left to go, that overshoot is far beyond the -2 to 3 to which a curve's
  // values are held.
  const from: Keyframe = { id: 'from', time: 0, value: 0, easing: 'linear', bezier: [0.34, 1.56, 0.64, 1] };
  const moving = { ...plain, tracks: { rotation: [from, { ...from, id: 'to', time: 1, value: 100 }] } };
  const { layer } = toggleKeyframesAt(moving, 'rotation', 22 / 60, 60);
  for (let frame = 0; frame <= 60; frame++) {
    const [before, after] = [moving, layer].map((each) => propertyValueAt(each, 'rotation', frame / 60));
    // Up to the new key the motion has to match almost exactly; after it the held half may stray,
    // but by less than 10.
    expect(Math.abs(after - before)).toBeLessThan(frame <= 22 ? 0.01 : 10);
  }
  // The first half was kept exact, which is enough to get the whole curve back although the second
  // was held in range.
  const [start] = toggleKeyframesAt(layer, 'rotation', 22 / 60, 60).layer.tracks.rotation ?? [];
  expect(start.bezier).toEqual(from.bezier?.map((part) => expect.closeTo(part)));
});

test('a key with a curve of its own takes it along', () => {
  // The middle key has its own ease-in-out and is no part of a longer curve, so its neighbours
  // stay just as they were when it goes.
  const keys = [0, 20, 90].map((value, k): Keyframe => ({ id: `${k}`, time: k / 2, value, easing: 'ease-in-out' }));
  const { layer } = toggleKeyframesAt({ ...plain, tracks: { rotation: keys } }, 'rotation', 0.5, 60);
  expect(layer.tracks.rotation).toEqual([keys[0], keys[2]]);
});

test('no key is added beyond the end or to a locked layer', () => {
  // Time 9 is held to the duration of 3, and the key lands on the end itself.
  expect(toggleKeyframesAt(plain, 'opacity', 9, 60, 3).layer.tracks.opacity?.[0].time).toBe(3);
  const locked = { ...plain, locked: true };
  expect(toggleKeyframesAt(locked, 'opacity', 1, 60)).toEqual({ layer: locked, added: false, refs: [] });
});

test('a key half way between two frames belongs to the later one, where a jump to it leads', () => {
  // At 30 fps this is frame 37.5, which counts as 38: toggling at 38 removes the key, while
  // toggling at 37 finds none and adds a second.
  const between = setKeyframe(plain, 'rotation', 37.5 / 30, 4, 'linear');
  expect(toggleKeyframesAt(between, 'rotation', 38 / 30, 30)).toMatchObject({ added: false, layer: { tracks: {} } });
  expect(toggleKeyframesAt(between, 'rotation', 37 / 30, 30).layer.tracks.rotation).toHaveLength(2);
});

test('the next and the previous key are those at least half a frame away', () => {
  // Half a frame at 30 fps is about 0.017 seconds, so seen from time 1 the key at 1.01 is passed
  // over and the one at 1.02 is next.
  const keyed = [0.5, 1.01, 1.02].reduce((layer, time) => setKeyframe(layer, 'x', time, 0), plain);
  // Without a layer id the search spans all layers, and a locked one still counts: its key at 0.9
  // is nearer than the one at 0.5.
  const other = setKeyframe(createLayer('star', project, { id: 'b', locked: true }), 'y', 0.9, 0);
  const shown = { ...project, fps: 30, layers: [keyed, other] };
  const at = (...[layerId, direction, properties]: [string?, ('prev' | 'next')?, 'x'?]) =>
    adjacentKeyframe(shown, layerId, 1, direction ?? 'next', properties)?.time;
  expect(at('a')).toBe(1.02);
  expect(at(undefined, 'prev')).toBe(0.9);
  expect(at(undefined, 'prev', 'x')).toBe(0.5);
  expect(at('b')).toBeUndefined();
});
