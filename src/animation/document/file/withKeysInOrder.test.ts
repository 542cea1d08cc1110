/*
 * Checks that `withKeysInOrder` turns faulty tracks into ones the strict schema takes, while the
 * layer moves as it did. Every case puts the same track on the layer's `x` and on a parameter of
 * an effect, since both kinds have to be put right.
 */
import { expect, test } from 'vitest';
import { createEffect } from '../effects/createEffect';
import type { Keyframe, Track } from '../keyframes/Keyframe';
import { keyframeValueAt } from '../keyframes/keyframeValueAt';
import type { AnimationProject, Layer } from '../project/AnimationProject';
import { createLayer } from '../project/createLayer';
import { createProject } from '../project/createProject';
import { schemaFault } from './schemaFault';
import { withKeysInOrder } from './withKeysInOrder';

const film = { ...createProject(), duration: 3 };
/**
 * The first layer has nothing to put right and shows whether such layers are left alone; the
 * second takes the fields under test.
 */
const filmWith = (fields: Partial<Layer>): AnimationProject => ({
  ...film,
  layers: [createLayer('rectangle', film), createLayer('rectangle', film, fields)],
});
const key = (id: string, time: number, value: number): Keyframe => ({ id, time, value, easing: 'ease-in-out' });

// The film ends at 3. In the first case the keys at 4 and 5 give way to one at the end, which
// takes the id of the last key, "d". Repeated ids get an "x" in front until they are free.
test.each<[string, Track, ids: string[]]>([
  ['behind the end', [key('a', 0, 0), key('b', 2, 50), key('c_p_float', 4, 40), key('d', 5, 10)], ['a', 'b', 'd']],
  ['a trifle behind the end', [key('a', 0, 0), key('b', 3 + 1e-12, 50)], ['a', 'b']],
  [
    'with one id',
    [key('a_p_float', 0, 0), key('a_p_float', 1, 50), key('a_p_float', 2, 9)],
    ['a_p_float', 'xa_p_float', 'xxa_p_float'],
  ],
  ['in another order', [key('b', 2, 50), key('a', 0, 0)], ['a', 'b']],
])('keys %s are put right, and move their layer as before', (_, track, ids) => {
  const blur = createEffect('blur');
  const parameter = Object.keys(blur.params)[0];
  const project = filmWith({ tracks: { x: track }, effects: [{ ...blur, tracks: { [parameter]: track } }] });
  const right = withKeysInOrder(project);
  expect(schemaFault(right)).toBeUndefined();
  // A second run must return the very same object, not just an equal one.
  expect(withKeysInOrder(right)).toBe(right);
  // Cloned layers are new objects, so nothing remembered about the first ones can help: the result
  // has to follow from the content alone.
  expect(withKeysInOrder(structuredClone(project))).toEqual(right);
  const [still, { tracks, effects }] = right.layers;
  expect(still).toBe(project.layers[0]);
  for (const each of [tracks.x, effects?.[0].tracks[parameter]]) {
    expect(each?.map(({ id }) => id)).toEqual(ids);
    for (const time of [0, 0.7, 1.5, 2.4, 3])
      expect(keyframeValueAt(each, time, 0)).toBeCloseTo(keyframeValueAt(track, time, 0), 6);
  }
});

test('of two keys at one time the later one counts', () => {
  // "b" wins because it stands later in the list, not because its value is greater.
  const { layers } = withKeysInOrder(filmWith({ tracks: { x: [key('a', 1, 0), key('b', 1, 50), key('c', 2, 9)] } }));
  expect(layers[1].tracks.x?.map(({ id }) => id)).toEqual(['b', 'c']);
});
