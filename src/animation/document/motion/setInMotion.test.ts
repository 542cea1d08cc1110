/*
 * Checks what setInMotion does with a layer that already has keys, set by hand or by other
 * presets. The tests seldom look at keys; they put motions on one after another and compare the
 * poses that layerPoseAt gives at chosen times. In a film of 3 s those times follow from the
 * presets: an entrance takes 0 to 0.8 s, an exit 2.2 to 3 s, and a motion has what lies between.
 * The last group also changes the time of the layer or film before another motion is put on.
 */
import { describe, expect, test } from 'vitest';
import { withDuration } from '../compositions/withDuration';
import { withMovedEnd } from '../compositions/withMovedEnd';
import { withKeysInOrder } from '../file/withKeysInOrder';
import { layerPoseAt } from '../keyframes/layerPoseAt';
import { setKeyframe } from '../keyframes/setKeyframe';
import { type AnimatableProperty, animatableProperties } from '../project/AnimationProject';
import { createLayer } from '../project/createLayer';
import { createProject } from '../project/createProject';
import { motionPresets } from './motionPresets';
import { setInMotion } from './setInMotion';

const layer = createLayer('rectangle', createProject(), { id: 'a', x: 100, y: 200, outPoint: 3 });
/**
 * At strength 0 a preset's keys all lie on its base, so the pose shows the value around which the
 * motion would move.
 */
const still = { strength: 0 };
/**
 * One case for each property that a preset keys, so "pop-in" is tested for both scales and for the
 * opacity.
 */
const cases = motionPresets.flatMap(({ id, properties, category }) =>
  properties.map((property) => [id, property, category] as const),
);

describe.each(cases)('%s for a layer with keys of %s', (preset, property, category) => {
  /** The value around which the motion moves. An earlier one may go on behind an entrance and before an exit. */
  const atRest = { entrance: 0.8, motion: 1.5, exit: 2.2 }[category];
  // Puts the preset on at `time` without strength and reads the property at rest, which gives the
  // base that setInMotion chose.
  const base = (of: typeof layer, time: number) =>
    layerPoseAt(setInMotion(of, preset, 3, time, still), atRest)[property];

  test('begins where it was moved by hand, and an entrance or exit leaves the way there', () => {
    const moved = setKeyframe(layer, property, 0, 40, 'linear');
    // From 40 to 60 in 2 s: a motion put on at 1 s has to move around 50, while an entrance has to
    // leave the 48 that the way has at 0.8 s.
    const further = setKeyframe(moved, property, 2, 60, 'linear');
    // Here the motion is put on at 2 s, after the last key, where the layer rests at 40.
    const fromRest = setKeyframe(layer, property, 0, layer[property], 'linear');
    for (const [way, time] of [
      [moved, 1],
      [further, 1],
      [setKeyframe(fromRest, property, 1, 40, 'linear'), 2],
    ] as const)
      expect(base(way, time)).toBeCloseTo(layerPoseAt(way, category === 'motion' ? time : atRest)[property]);
  });

  test('goes on around the same place after another motion, wherever that has the layer now', () => {
    // Piles up all presets that key this property. At 0.13 s the layer is in the midst of a
    // movement, and taking the value shown there as the new base would let it drift with each
    // preset.
    const now = motionPresets
      .filter(({ properties }) => properties.includes(property))
      .reduce((each, { id }) => setInMotion(each, id, 3, 0.13), layer);
    expect(base(now, 0.13)).toBe(layer[property]);
  });
});

test('a way over the whole film stays between an entrance and an exit, whichever are tried there', () => {
  // 300 px in 3 s are 100 px a second, so x has to be 180, 250 and 320 at the times checked below.
  const way = setKeyframe(setKeyframe(layer, 'x', 0, 100, 'linear'), 'x', 3, 400, 'linear');
  // The second exit and the second entrance each follow one of their own kind, so the way also has
  // to survive their replacement.
  const tried = ['slide-in-left', 'slide-out-right', 'slide-out-left', 'slide-in-right'];
  const now = tried.reduce((each, id) => setInMotion(each, id, 3, 0), way);
  for (const time of [0.8, 1.5, 2.2]) expect(layerPoseAt(now, time).x).toBeCloseTo(100 + 100 * time);
});

test.each<AnimatableProperty>(['opacity', 'scaleX'])(
  'a layer that has no %s at that time shows in its motion',
  (property) => {
    // These curves multiply the base, so with the 0 shown here as the base every key would be 0
    // and the layer would stay hidden.
    const hidden = setKeyframe(layer, property, 0, 0, 'linear');
    expect(layerPoseAt(setInMotion(hidden, 'pop-in', 3, 0), 2)[property]).toBe(layer[property]);
  },
);

describe('motions follow each other, whichever came first:', () => {
  const put = (...presets: string[]) => presets.reduce((each, id) => setInMotion(each, id, 3, 0), layer);
  const idsOf = (kind: string) => motionPresets.filter(({ category }) => category === kind).map(({ id }) => id);
  // Rounding lets toEqual compare whole poses. A property that a pose lacks becomes NaN, which
  // toEqual takes as equal to NaN.
  const shownAt = (of: typeof layer, times: number[]) =>
    times.map((time) => animatableProperties.map((property) => Number(layerPoseAt(of, time)[property]?.toFixed(6))));
  // The limits 0.8 and 2.2 count as rest, as an entrance has arrived by then and an exit has yet
  // to leave.
  const [arriving, resting, leaving] = [
    [0, 0.2, 0.5, 0.7],
    [0.8, 1.5, 2.2],
    [2.3, 2.5, 2.8, 3],
  ];

  test.each(idsOf('entrance').flatMap((entrance) => idsOf('exit').map((exit) => [entrance, exit])))(
    '%s and %s',
    (entrance, exit) => {
      // The third order puts the same exit on twice, which must change nothing.
      for (const both of [put(entrance, exit), put(exit, entrance), put(exit, entrance, exit)]) {
        expect(shownAt(both, arriving)).toEqual(shownAt(put(entrance), arriving));
        expect(shownAt(both, resting)).toEqual(shownAt(layer, resting));
        expect(shownAt(both, leaving)).toEqual(shownAt(put(exit), leaving));
      }
    },
  );

  test.each([
    ['pop-in', 'pulse', 'pop-out'],
    ['pop-in', 'heartbeat', 'pop-out'],
    ['slide-in-left', 'orbit', 'slide-out-left'],
    ['slide-in-up', 'bounce', 'slide-out-down'],
  ])('%s, %s and %s', (entrance, motion, exit) => {
    const orders = [
      [entrance, motion, exit],
      [exit, motion, entrance],
      [motion, exit, entrance],
      [entrance, exit, motion],
      [motion, entrance, exit, motion, exit, entrance],
    ];
    // Times of the motion alone over 3 s. Between an entrance and an exit it has 1.4 s from 0.8 s
    // on, so what it shows at 0.6 s is expected at 0.8 + 0.6 / 3 × 1.4 = 1.08 s.
    const times = [0.1, 0.6, 1.5, 2.3, 2.9];
    for (const all of orders.map((order) => put(...order))) {
      expect(shownAt(all, arriving)).toEqual(shownAt(put(entrance), arriving));
      expect(
        shownAt(
          all,
          times.map((time) => 0.8 + (time / 3) * 1.4),
        ),
      ).toEqual(shownAt(put(motion), times));
      expect(shownAt(all, leaving)).toEqual(shownAt(put(exit), leaving));
    }
  });
});

describe('a layer gets a ready motion once its time has changed, and', () => {
  const film = { ...createProject(), duration: 3, fps: 30 };
  const way = (from: number, to: number) =>
    setKeyframe(setKeyframe(layer, 'x', from, 100, 'linear'), 'x', to, 400, 'linear');
  // Puts the layer into the film, lengthens that from 3 to 5 s and takes the layer out again.
  const stretched = (of: typeof layer) => {
    const view = { ...film, layers: [of] };
    return withDuration(view, { duration: 5, fps: 30 }, view).layers[0];
  };

  // The layers are made by functions, so that a failure on the way there belongs to its own case.
  // In 5 s an exit takes 4.2 to 5 s: x stays at 400 until then and ends 50.4 px further on, at
  // 450.4.
  test.each<[string, () => typeof layer, AnimatableProperty, [time: number, value: number][]]>([
    [
      'what its entrance has left behind its end has room there',
      () => {
        // The entrance is made for an end at 3 s, which then moves to 2 s and, after the exit is
        // put on, out to 2.5 s. There x still has to rest at 100.
        const shorter = withMovedEnd(setInMotion(layer, 'slide-in-left', 3, 0), 2, film);
        return withMovedEnd(setInMotion(shorter, 'fade-out', 3, 0), 2.5, film);
      },
      'x',
      [[2.5, 100]],
    ],
    [
      'the same exit leaves from the end of its way',
      () => setInMotion(stretched(setInMotion(way(0, 2), 'slide-out-right', 3, 0)), 'slide-out-right', 5, 0),
      'x',
      [
        [3.4, 400],
        [4.2, 400],
        [5, 450.4],
      ],
    ],
    [
      'the same entrance leads to the start of its way',
      () => setInMotion(stretched(setInMotion(way(1, 3), 'slide-in-left', 3, 0)), 'slide-in-left', 5, 0),
      'x',
      [
        [0, 49.6],
        [0.8, 100],
        [1.6, 100],
      ],
    ],
    [
      'a motion that was over before its entrance is gone',
      () => {
        // The float has its keys within the first second. Once the layer shows from 0.9 to 3 s,
        // the entrance takes 0.9 to 1.7 s, and nothing of the float may pull y away from 200 after
        // it.
        const moving = setInMotion({ ...layer, outPoint: 1 }, 'float', 3, 0);
        return setInMotion({ ...moving, inPoint: 0.9, outPoint: 3 }, 'slide-in-up', 3, 1);
      },
      'y',
      [
        [0.9, 149.6],
        [1.7, 200],
        [3, 200],
      ],
    ],
  ])('%s', (_, make, property, values) => {
    const made = make();
    const project = { ...film, duration: made.outPoint > 3 ? 5 : 3, layers: [made] };
    // Getting the very same project back shows that withKeysInOrder found nothing to change in the
    // keys made.
    expect(withKeysInOrder(project)).toBe(project);
    for (const [time, value] of values) expect(layerPoseAt(made, time)[property]).toBeCloseTo(value, 6);
  });
});
