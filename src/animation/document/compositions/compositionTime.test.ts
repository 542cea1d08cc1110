import { expect, test } from 'vitest';
import type { SourceTime } from '../project/AnimationProject';
import { createLayer } from '../project/createLayer';
import { createProject } from '../project/createProject';
import { isLayerActiveAt, lastFrameTime, mapCompositionTime } from './compositionTime';

const project = createProject();

test('a layer shows up to its out point, and with an open end just before it', () => {
  const layer = createLayer('star', project, { inPoint: 1, outPoint: 2 });
  expect([0.9, 1, 1.5, 2, 2 + 1e-10, 2.1].map((time) => isLayerActiveAt(layer, time))).toEqual([
    false,
    true,
    true,
    true,
    true,
    false,
  ]);
  expect(isLayerActiveAt({ ...layer, exclusiveEnd: true }, 2)).toBe(false);
});

test.each<[string, SourceTime | undefined, number, number, number, number]>([
  ['plays once from its in point', undefined, 2, 60, 4.5, 3.5],
  ['plays backwards', { offset: 2, rate: -1, repeat: 'once' }, 2, 60, 2.5, 0.5],
  ['loops over the full duration', { offset: 0, rate: 1, repeat: 'loop' }, 2, 60, 4.5, 1.5],
  ['begins a loop anew exactly at its end', { offset: 0, rate: 1, repeat: 'loop' }, 2, 60, 3, 0],
  ['turns back where the last frame begins', { offset: 0, rate: 1, repeat: 'ping-pong' }, 1, 10, 2.2, 0.6],
  ['loses what arithmetic added to a frame', { offset: 0.1, rate: 1, repeat: 'once' }, 1, 10, 1.2, 0.3],
])('an instance %s', (_, sourceTime, duration, fps, time, expected) => {
  const layer = createLayer('rectangle', project, { inPoint: 1, ...(sourceTime && { sourceTime }) });
  expect(mapCompositionTime(layer, { ...project, duration, fps }, time)).toBeCloseTo(expected, 12);
});

test('the last frame begins one frame before the end', () => {
  expect(lastFrameTime({ duration: 3, fps: 60 })).toBe(179 / 60);
  expect(lastFrameTime({ duration: 0.1, fps: 1 })).toBe(0);
});
