import { expect, test } from 'vitest';
import { createLayer, createProject, setKeyframe } from '#animation/document';
import { applyCompositionSettings } from './applyCompositionSettings';

const project = { ...createProject(), duration: 3, fps: 60 };
const { title, width, height, fps, background } = project;

test('keys stretch with the duration; layers end with the composition if they did before', () => {
  const whole = setKeyframe(createLayer('star', project), 'x', 1.5, 7, 'linear');
  const late = createLayer('star', project, { inPoint: 2.9, outPoint: 2.95 });
  const resized = (duration: number) =>
    applyCompositionSettings({ ...project, layers: [whole, late] }, { title, width, height, fps, background, duration })
      .layers;
  expect(resized(6)).toMatchObject([
    { outPoint: 6, tracks: { x: [{ time: 3 }] } },
    { inPoint: 2.9, outPoint: 2.95 },
  ]);
  expect(resized(1.5)).toMatchObject([{ tracks: { x: [{ time: 0.75 }] } }, { inPoint: 1.5 - 1 / 60, outPoint: 1.5 }]);
});
