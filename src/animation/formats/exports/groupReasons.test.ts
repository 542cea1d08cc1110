/*
 * Checks that reasons are counted together once the quoted layer name at their start is cut off.
 */
import { expect, test } from 'vitest';
import { groupReasons } from './groupReasons';

test('equal reasons of several layers are one', () => {
  const frames = Array.from({ length: 97 }, (_, k) => `«clip / ${k + 1}»: это изображение.`);
  const reasons = [
    ...frames,
    'Telegram stickers require a 512 × 512 canvas.',
    '“A” leaves the canvas.',
    '“B” leaves the canvas.',
  ];
  // The 97 frames leave the first text and 96 others; groups stand in the order of first
  // appearance.
  expect(groupReasons(reasons)).toEqual([
    { text: '«clip / 1»: это изображение.', others: 96 },
    { text: 'Telegram stickers require a 512 × 512 canvas.', others: 0 },
    { text: '“A” leaves the canvas.', others: 1 },
  ]);
});
