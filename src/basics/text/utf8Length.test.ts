/*
 * Checks the counted bytes against the size of a `Blob`.
 */
import { expect, test } from 'vitest';
import { isLargerThan } from './isLargerThan';
import { utf8Length } from './utf8Length';

// The “a” shifts the emoji by one unit, so that the first piece would end between two halves.
test.each(['', 'щ', '€', `a${'😀'.repeat(40_000)}`, `\ud83d${'я'.repeat(40_000)}\ude00`])(
  'a text has the bytes of its file',
  (text) => {
    const { size } = new Blob([text]);
    expect(utf8Length(text)).toBe(size);
    expect([isLargerThan(text, size), isLargerThan(text, size - 1)]).toEqual([false, true]);
  },
);
