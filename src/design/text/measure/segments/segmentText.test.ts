/*
 * Pins down where segmentText allows a line to break, with expected segments written in one string
 * and a bar at each boundary. The rows cover punctuation, numbers, addresses, unbreakable spaces
 * and several scripts. A second test looks at the kinds given to white space when it is kept.
 */
import { expect, test } from 'vitest';
import { segmentText } from './segmentText';

/**
 * These flags go straight to segmentText, without the collapsing that prepareText does first, so
 * the samples are written with single spaces.
 */
const normal = { mode: 'normal', preserveOrdinarySpaces: false, preserveHardBreaks: false } as const;
const kept = { mode: 'pre-wrap', preserveOrdinarySpaces: true, preserveHardBreaks: true } as const;

test.each([
  ['brackets', 'say (hello) now.', 'say| |(hello)| |now.'],
  ['money and percent', 'from $5 to 10%', 'from| |$5| |to| |10%'],
  ['a negative number', 'at -5 or well-known', 'at| |-5| |or| |well-|known'],
  ['dots apart and attached', 'a .... b.... c', 'a| |....| |b....| |c'],
  ['a date', '2024-01-02', '2024-|01-|02'],
  ['times and products', '12:30 3×4 1,000.50', '12:30| |3×4| |1,000.50'],
  ['an address', 'see https://a.example/b-c, or', 'see| |https://a.example/b-c,| |or'],
  ['an address with a query', 'https://a.example/?q=1&r=2 x', 'https://a.example/?|q=1&r=2| |x'],
  ['an unbreakable space', '10\u00A0km away', '10\u00A0km| |away'],
  ['words joined by a comma', 'one,two three', 'one,two| |three'],
  ['a soft hyphen', 'hy\u00ADphen', 'hy|\u00AD|phen'],
  ['Chinese', '他说「你好」。再见', '他|说|「你好」。|再见'],
  ['Arabic', 'مرحبا، العالم', 'مرحبا،| |العالم'],
])('lines can break between the segments of %s', (_, text, segments) => {
  // The quote rule is passed in as a fixed value, so the result does not depend on the browser
  // that runs the test.
  const found = segmentText(text, normal, { carryCJKAfterClosingQuote: false });
  expect(found.map((segment) => segment.text).join('|')).toBe(segments);
  // Each start must point at the segment's own text, which catches a join or split that forgets to
  // move it.
  for (const segment of found) expect(text.slice(segment.start).startsWith(segment.text)).toBe(true);
});

test('white space counts as it is written', () => {
  const found = segmentText('a  b\t\nc', kept, { carryCJKAfterClosingQuote: false });
  // Two spaces in a row make one segment.
  expect(found.map(({ kind }) => kind)).toEqual(['text', 'preserved-space', 'text', 'tab', 'hard-break', 'text']);
});
