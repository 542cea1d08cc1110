/*
 * Checks how pictures become a timed composition: the size and times of its instance, which frame
 * shows when, and which sequences are refused. No picture is decoded, so empty sources will do.
 */
import { expect, test } from 'vitest';
import { createProject, isLayerActiveAt, mapCompositionTime } from '#animation/document';
import { buildFrameSequenceComposition } from './buildFrameSequenceComposition';

const project = { ...createProject(), width: 512, height: 512, duration: 3, fps: 60 };
const frame = (width = 256, height = 128) => ({ source: '', width, height });
const frames = (count: number) => Array.from({ length: count }, () => frame());

test('one frame after another fills the canvas, each alone, the last one to the very end', () => {
  const view = buildFrameSequenceComposition(project, 'Клип', frames(12), 24, 1);
  const [instance] = view.layers;
  const [composition] = view.compositions ?? [];
  // Frames of 256 × 128 are scaled by min(512 / 256, 512 / 128) = 2, and 12 frames at 24 fps last
  // 0.5 s from second 1.
  expect(instance).toMatchObject({ name: 'Клип', x: 256, width: 512, height: 256, inPoint: 1, outPoint: 1.5 });
  const shownAt = (time: number) =>
    composition.layers
      .filter((layer) => isLayerActiveAt(layer, mapCompositionTime(instance, composition, time)))
      .map(({ name }) => Number(name));
  // At 5.5 / 24 s the sixth frame is half over. The last time is the clip's very end, where frame
  // 12 still has to show.
  expect([1, 1 + 1 / 24, 1 + 5.5 / 24, 1 + 11 / 24, 1.5].map(shownAt)).toEqual([[1], [2], [6], [12], [12]]);
});

// Each case breaks one rule: 121 is one frame too many, and 61 frames at 1 fps last 61 s.
test.each([
  ['no frames', [], 24, 'Проверьте количество'],
  ['121 frames', frames(121), 24, 'Проверьте количество'],
  ['more than a minute', frames(61), 1, 'Проверьте количество'],
  ['half a frame a second', frames(2), 0.5, 'Проверьте количество'],
  ['two sizes', [frame(), frame(255)], 24, 'одного размера'],
  ['a side under 16 pixels', [frame(15, 200)], 24, 'одного размера'],
])('a sequence with %s is refused', (_, pictures, fps, message) => {
  expect(() => buildFrameSequenceComposition(project, '', pictures, fps, 0)).toThrow(message);
});
