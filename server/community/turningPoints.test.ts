/*
 * Checks that turningPointsOf names the one frame in which a star shows, whatever hides it before
 * and after, and that a long run can be cut short. The cases share a project of 120 frames and a
 * star that shows in frame 37 alone. They differ in what hides it: its span, its opacity, its
 * place or the composition around it.
 */
import { expect, test } from 'vitest';
import {
  type AnimationProject,
  createComposition,
  createCompositionInstanceLayer,
  createLayer,
  createProject,
  evaluateScene,
  type Layer,
} from '#animation/document';
import { TimeIsUp, withinTime } from '#basics';
import { turningPointsOf } from './turningPoints';

const empty = { ...createProject(), fps: 60, duration: 2 };
const seen = 37 / 60;
const gone = 38 / 60;

const key = (time: number, value: number, easing: 'hold' | 'linear' = 'hold') => ({
  id: `${time}`,
  time,
  value,
  easing,
});
/**
 * Held keys jump, so the value is on in frame 37 and off again from 38.
 */
const flash = (off: number, on: number) => [key(0, off), key(seen, on), key(gone, off)];
const star = (changes: Partial<Layer> = {}) => createLayer('star', empty, changes);

function nested(layer: Layer, inPoint = 0): AnimationProject {
  const composition = { ...createComposition(empty, 'Внутри'), layers: [layer] };
  const instance = createCompositionInstanceLayer(empty, composition);
  return { ...empty, compositions: [composition], layers: [{ ...instance, inPoint }] };
}

// The flying star covers 120,000 in 60 frames, 2,000 in each: x is -1,744 in frame 36, 256 in 37
// and 2,256 in 38. In the composition that begins 0.5 s later, 30 frames, the star's own start is
// frame 7.
test.each<[string, Layer | AnimationProject]>([
  ['is there for it', star({ inPoint: seen, outPoint: gone, exclusiveEnd: true })],
  ['is only visible then', star({ tracks: { opacity: flash(0, 100) } })],
  ['lies beside the frame before and after', star({ tracks: { x: flash(-5000, 256) } })],
  ['flies through the frame', star({ tracks: { x: [key(0, -73_744, 'linear'), key(1, 46_256)] } })],
  ['stands in a composition', nested(star({ inPoint: seen, outPoint: gone, exclusiveEnd: true }))],
  [
    'stands in a composition that begins later',
    nested(star({ inPoint: seen - 0.5, outPoint: gone - 0.5, exclusiveEnd: true }), 0.5),
  ],
])('what shows for a single frame since it %s is found', (_, work) => {
  const project = 'layers' in work ? work : { ...empty, layers: [work] };
  const times = turningPointsOf(evaluateScene(project));
  expect(times.map((time) => Math.round(time * 60))).toContain(37);
  // A list of all 120 frames would contain the right one too, so only a few may come back.
  expect(times.length).toBeLessThan(5);
});

test('a long work with many still layers takes no longer than it may', () => {
  const layers = Array.from({ length: 200 }, (_, k) => star({ id: `star${k}` }));
  const scene = evaluateScene({ ...empty, duration: 60, layers });
  turningPointsOf(evaluateScene({ ...empty, duration: 0.1, layers })); // their outlines are known from here on
  // 3,600 frames with 200 stars each: the clock is checked at each star, which lets the run end
  // midway.
  expect(() => withinTime(20, () => turningPointsOf(scene))).toThrow(TimeIsUp);
});
