/*
 * Checks how an instance's source offset follows when its start is moved. The first table expects
 * the picture at a fixed moment to stay the same, the second expects the offset to stop at the
 * scene's start or end, and the last test covers a layer without a composition.
 */
import { expect, test } from 'vitest';
import type { SourceTime } from '../project/AnimationProject';
import { createLayer } from '../project/createLayer';
import { createProject } from '../project/createProject';
import { lastFrameTime, mapCompositionTime } from './compositionTime';
import { createComposition } from './createComposition';
import { trimLayerStartAt } from './trimLayerStartAt';

const scene = { ...createComposition(createProject(), 'Scene'), duration: 3 };
const project = { ...createProject(), compositions: [scene] };

/**
 * Without a `sourceTime` the property stays absent, so the fallback to the plain one is tested
 * too.
 */
const instance = (inPoint: number, sourceTime?: SourceTime) =>
  createLayer('rectangle', project, { compositionId: scene.id, inPoint, ...(sourceTime && { sourceTime }) });

// For the backward loop, 0.75 s later at rate -2 turns offset 1 into -0.5; at time 2 both layers
// reach -2 before wrapping. The waiting instance goes from -1 to -0.5, so a negative offset must
// not simply be raised to 0.
test.each<[string, SourceTime | undefined, to: number]>([
  ['of its own pace', undefined, 1.25],
  ['that runs backwards in a loop', { offset: 1, rate: -2, repeat: 'loop' }, 1.25],
  ['that runs in a loop, and begins earlier', { offset: 0, rate: 1, repeat: 'loop' }, 0],
  ['that was cut, and gets back what was before', { offset: 1, rate: 1, repeat: 'once' }, 0],
  ['that waits before it plays', { offset: -1, rate: 1, repeat: 'once' }, 1],
])('an instance %s shows the same at the same time, wherever it begins', (_, sourceTime, to) => {
  const layer = instance(0.5, sourceTime);
  const moved = trimLayerStartAt(layer, to, project);
  expect(moved.inPoint).toBe(to);
  expect(mapCompositionTime(moved, scene, 2)).toBeCloseTo(mapCompositionTime(layer, scene, 2), 9);
});

// Starting 1 s earlier would give offset -1 or -0.5 forwards, which is held at 0.
test.each<[string, SourceTime | undefined, first: number]>([
  ['forwards', undefined, 0],
  ['forwards without its first half second', { offset: 0.5, rate: 1, repeat: 'once' }, 0],
  ['backwards', { offset: lastFrameTime(scene), rate: -2, repeat: 'once' }, lastFrameTime(scene)],
])(
  'a scene that plays %s and begins earlier than there is something of it begins with its start',
  (_, played, first) => {
    const moved = trimLayerStartAt(instance(2, played), 1, project);
    expect(mapCompositionTime(moved, scene, 1)).toBeCloseTo(first, 9);
  },
);

test('any other layer only begins at another time', () => {
  const star = createLayer('star', project);
  expect(trimLayerStartAt(star, 1, project)).toEqual({ ...star, inPoint: 1 });
});
