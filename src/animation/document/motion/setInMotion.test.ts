import { describe, expect, test } from 'vitest';
import { layerPoseAt } from '../keyframes/layerPoseAt';
import { setKeyframe } from '../keyframes/setKeyframe';
import { type AnimatableProperty, animatableProperties } from '../project/AnimationProject';
import { createLayer } from '../project/createLayer';
import { createProject } from '../project/createProject';
import { motionPresets } from './motionPresets';
import { setInMotion } from './setInMotion';

const layer = createLayer('rectangle', createProject(), { id: 'a', x: 100, y: 200, outPoint: 3 });
const still = { strength: 0 };
const cases = motionPresets.flatMap(({ id, properties, category }) =>
  properties.map((property) => [id, property, category] as const),
);

describe.each(cases)('%s for a layer with keys of %s', (preset, property, category) => {
  /** The value around which the motion moves. An earlier one may go on behind an entrance and before an exit. */
  const atRest = { entrance: 0.8, motion: 1.5, exit: 2.2 }[category];
  const base = (of: typeof layer, time: number) =>
    layerPoseAt(setInMotion(of, preset, 3, time, still), atRest)[property];

  test('begins where it was moved by hand, and an entrance or exit leaves the way there', () => {
    const moved = setKeyframe(layer, property, 0, 40, 'linear');
    const further = setKeyframe(moved, property, 2, 60, 'linear');
    const fromRest = setKeyframe(layer, property, 0, layer[property], 'linear');
    for (const [way, time] of [
      [moved, 1],
      [further, 1],
      [setKeyframe(fromRest, property, 1, 40, 'linear'), 2],
    ] as const)
      expect(base(way, time)).toBeCloseTo(layerPoseAt(way, category === 'motion' ? time : atRest)[property]);
  });

  test('goes on around the same place after another motion, wherever that has the layer now', () => {
    const now = motionPresets
      .filter(({ properties }) => properties.includes(property))
      .reduce((each, { id }) => setInMotion(each, id, 3, 0.13), layer);
    expect(base(now, 0.13)).toBe(layer[property]);
  });
});

test('a way over the whole film stays between an entrance and an exit, whichever are tried there', () => {
  const way = setKeyframe(setKeyframe(layer, 'x', 0, 100, 'linear'), 'x', 3, 400, 'linear');
  const tried = ['slide-in-left', 'slide-out-right', 'slide-out-left', 'slide-in-right'];
  const now = tried.reduce((each, id) => setInMotion(each, id, 3, 0), way);
  for (const time of [0.8, 1.5, 2.2]) expect(layerPoseAt(now, time).x).toBeCloseTo(100 + 100 * time);
});

test.each<AnimatableProperty>(['opacity', 'scaleX'])(
  'a layer that has no %s at that time shows in its motion',
  (property) => {
    const hidden = setKeyframe(layer, property, 0, 0, 'linear');
    expect(layerPoseAt(setInMotion(hidden, 'pop-in', 3, 0), 2)[property]).toBe(layer[property]);
  },
);

describe('motions follow each other, whichever came first:', () => {
  const put = (...presets: string[]) => presets.reduce((each, id) => setInMotion(each, id, 3, 0), layer);
  const idsOf = (kind: string) => motionPresets.filter(({ category }) => category === kind).map(({ id }) => id);
  const shownAt = (of: typeof layer, times: number[]) =>
    times.map((time) => animatableProperties.map((property) => Number(layerPoseAt(of, time)[property]?.toFixed(6))));
  const [arriving, resting, leaving] = [
    [0, 0.2, 0.5, 0.7],
    [0.8, 1.5, 2.2],
    [2.3, 2.5, 2.8, 3],
  ];

  test.each(idsOf('entrance').flatMap((entrance) => idsOf('exit').map((exit) => [entrance, exit])))(
    '%s and %s',
    (entrance, exit) => {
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
