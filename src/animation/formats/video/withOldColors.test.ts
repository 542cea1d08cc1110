/*
 * Wraps a frame description in a small settings record, rewrites it with withOldColors, and
 * compares the whole record with one built around the expected description.
 */
import { expect, test } from 'vitest';
import { withOldColors } from './withOldColors';

/** What an encoder says of its frames, and the same as FFmpeg's `h264_metadata` writes it with these colours. */
test.each([
  [
    'Firefox, which says nothing of colours',
    '67640016acd94080106840000003004007a12003c58b6580',
    '67640016acd940801069a83030320000030002003d09001e2c5b2c',
  ],
  ['an encoder that gives no hints', '6742c00ad9052f888840', '6742c00ad9052f88889a83030301'],
  [
    'one that says HD',
    '6742c00ad9052f8888c05a808080a0000003002000000641e244c9',
    '6742c00ad9052f8888c05a83030320000003002000000641e244c9',
  ],
])('the colours of old television are named for %s', (_, said, named) => {
  const rest = '010004deadbeef';
  // The length before the frames is counted anew for each text, so the second case expects 14
  // bytes where 10 went in.
  const settings = (frames: string) =>
    Buffer.from(`0142c00affe100${(frames.length / 2).toString(16).padStart(2, '0')}${frames}${rest}`, 'hex');
  expect(Buffer.from(withOldColors(settings(said))).toString('hex')).toBe(settings(named).toString('hex'));
});
