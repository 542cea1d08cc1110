/*
 * Checks which frame is chosen to stand for a project. The projects last two seconds, so an
 * expected 0 means the first frame and 1 the middle one. The cases vary what shows at the start,
 * directly and inside a composition, and the last two tests cover the time limit and the cost of
 * measuring.
 */
import { expect, test } from 'vitest';
import { withinTime } from '#basics';
import { createCompositionInstanceLayer } from '../compositions/compositionInstance';
import { createComposition } from '../compositions/createComposition';
import { createEffect } from '../effects/createEffect';
import { setEffectKeyframe } from '../effects/setEffectKeyframe';
import type { Layer } from '../project/AnimationProject';
import { createLayer } from '../project/createLayer';
import { createProject } from '../project/createProject';
import { restingTime } from './restingTime';

const project = { ...createProject(), duration: 2, fps: 60 };
/**
 * Progress falls from the given value to 0 within a second. Only 100 or more counts as wiped away,
 * so a start at 60 still shows at time 0.
 */
const reveal = (from: number) => [
  setEffectKeyframe(setEffectKeyframe(createEffect('linear-wipe'), 'progress', 0, from), 'progress', 1, 0),
];
/**
 * At time 0 the star is about a twentieth of its middle width, which is below the tenth of the
 * middle's area that the first frame needs.
 */
const growing: Layer['tracks'] = {
  scaleX: [0.05, 1].map((value, time) => ({ id: `${time}`, time, value, easing: 'linear' })),
};

test.each<[string, Partial<Layer>, number]>([
  ['shows from its start', {}, 0],
  ['comes later', { inPoint: 0.5 }, 1],
  ['begins in the colour of its ground', { fill: project.background, inPoint: 0 }, 1],
  ['begins as a dot', { tracks: growing }, 1],
  ['is revealed by a wipe', { effects: reveal(100) }, 1],
  ['shows in part behind a wipe', { effects: reveal(60) }, 0],
])('the picture of a work that %s', (_, fields, time) => {
  expect(restingTime({ ...project, layers: [createLayer('star', project, fields)] })).toBe(time);
});

/**
 * It covers the frame from the start, so its area is left out of the comparison. Alone it gives 0
 * against 0, and the first frame stays.
 */
const whole = { width: project.width, height: project.height };
const ground = createLayer('rectangle', project, { ...whole, fill: '#ffcc00' });
const late = createLayer('star', project, { inPoint: 0.5 });
const sceneOf = (background: string, layers: readonly Layer[]) => ({
  ...createComposition(project, 'Сцена'),
  background,
  layers,
});

test.each<[string, readonly Layer[], number]>([
  ['nothing else', [ground], 0],
  ['what is there, too', [ground, createLayer('star', project)], 0],
  ['what comes later', [ground, late], 1],
])('a work with a ground over all of it and %s, also as a scene', (_, layers, time) => {
  expect(restingTime({ ...project, layers })).toBe(time);
  const scene = sceneOf('transparent', layers);
  const film = { ...project, compositions: [scene], layers: [createCompositionInstanceLayer(project, scene)] };
  expect(restingTime(film)).toBe(time);
});

test('the colour behind a scene is a ground', () => {
  // The search treats every scene's background as transparent, so the yellow adds no area. The
  // star is absent at 0, which leaves the middle.
  const scene = sceneOf('#ffcc00', [late]);
  const film = { ...project, compositions: [scene], layers: [createCompositionInstanceLayer(project, scene)] };
  expect(restingTime(film)).toBe(1);
});

test('a work whose picture takes long to choose stands on its first frame', () => {
  const late = { ...project, layers: [createLayer('star', project, { tracks: growing })] };
  // The copy is needed because results are remembered by object: the fallback 0 belongs to the
  // copy, and the search for the original still runs and finds 1.
  expect(withinTime(0, () => restingTime({ ...late }))).toBe(0);
  expect(restingTime(late)).toBe(1);
});

test('a drawing that shows a hundred times is measured once', () => {
  let looks = 0;
  const corner = {
    // Counts how often this coordinate is read. Measuring the drawing for each instance would take
    // at least a hundred reads.
    get x() {
      looks++;
      return 9;
    },
    y: 9,
  };
  const drawing = createLayer('path', project, { points: [{ x: 0, y: 0 }, corner] });
  const inner = { ...createComposition(project, 'Рисунок'), layers: [drawing] };
  const layers = Array.from({ length: 100 }, () => createCompositionInstanceLayer(project, inner));
  restingTime({ ...project, compositions: [inner], layers });
  expect(looks).toBeLessThan(9);
});
