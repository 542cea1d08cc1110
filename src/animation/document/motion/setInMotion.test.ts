import { describe, expect, test } from 'vitest';
import { layerPoseAt } from '../keyframes/layerPoseAt';
import { setKeyframe } from '../keyframes/setKeyframe';
import type { AnimatableProperty } from '../project/AnimationProject';
import { createLayer } from '../project/createLayer';
import { createProject } from '../project/createProject';
import { motionPresets } from './motionPresets';
import { setInMotion } from './setInMotion';

const layer = createLayer('rectangle', createProject(), { id: 'a', x: 100, y: 200, outPoint: 3 });
const still = { strength: 0 };
const cases = motionPresets.flatMap(({ id, properties }) => properties.map((property) => [id, property] as const));

describe.each(cases)('%s for a layer with keys of %s', (preset, property) => {
  /** The value around which the motion moves. */
  const base = (of: typeof layer, time: number) => layerPoseAt(setInMotion(of, preset, 3, time, still), 1.5)[property];

  test('begins where it was moved by hand', () => {
    const moved = setKeyframe(layer, property, 0, 40, 'linear');
    expect(base(moved, 1)).toBe(40);
    expect(base(setKeyframe(moved, property, 2, 60, 'linear'), 1)).toBe(50);
  });

  test('goes on around the same place after another motion, wherever that has the layer now', () => {
    const now = motionPresets
      .filter(({ properties }) => properties.includes(property))
      .reduce((each, { id }) => setInMotion(each, id, 3, 0.13), layer);
    expect(base(now, 0.13)).toBe(layer[property]);
  });
});

test.each<AnimatableProperty>(['opacity', 'scaleX'])(
  'a layer that has no %s at that time shows in its motion',
  (property) => {
    const hidden = setKeyframe(layer, property, 0, 0, 'linear');
    expect(layerPoseAt(setInMotion(hidden, 'pop-in', 3, 0), 2)[property]).toBe(layer[property]);
  },
);
