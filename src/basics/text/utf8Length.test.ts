import { expect, test } from 'vitest';
import { utf8Length } from './utf8Length';

test.each(['', 'щ', `a${'😀'.repeat(40_000)}`, `\ud83d${'я'.repeat(40_000)}\ude00`])(
  'a text has the bytes of its file',
  (text) => {
    expect(utf8Length(text)).toBe(new Blob([text]).size);
  },
);
