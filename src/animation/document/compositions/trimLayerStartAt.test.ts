import { expect, test } from 'vitest';
import type { SourceTime } from '../project/AnimationProject';
import { createLayer } from '../project/createLayer';
import { createProject } from '../project/createProject';
import { mapCompositionTime } from './compositionTime';
import { trimLayerStartAt } from './trimLayerStartAt';

const project = createProject();

test.each<[string, SourceTime | undefined]>([
  ['of its own pace', undefined],
  ['that runs backwards in a loop', { offset: 1, rate: -2, repeat: 'loop' }],
])('an instance %s shows the same at the same time, wherever it begins', (_, sourceTime) => {
  const layer = createLayer('rectangle', project, {
    compositionId: 'a',
    inPoint: 0.5,
    ...(sourceTime && { sourceTime }),
  });
  const later = trimLayerStartAt(layer, 1.25);
  expect(later.inPoint).toBe(1.25);
  expect(mapCompositionTime(later, project, 2)).toBeCloseTo(mapCompositionTime(layer, project, 2), 9);
});

test('any other layer only begins at another time', () => {
  const star = createLayer('star', project);
  expect(trimLayerStartAt(star, 1)).toEqual({ ...star, inPoint: 1 });
});
