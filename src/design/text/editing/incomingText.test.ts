/*
 * Pins down which characters `incomingText` rewrites and which it must leave alone.
 */
import { expect, test } from 'vitest';
import { incomingText } from './incomingText';

// Normalizing everything would fail: NFKC takes ½, ² and ™ apart, and even NFC replaces the
// Chinese variants.
test.each([
  ['letters that a PDF has joined', 'ﬁnal ﬂow, oﬃce', 'final flow, office'],
  ['Korean in separate strokes', '\u1112\u1161\u11ab\u1100\u1173\u11af', '한글'],
  ['accents that are letters of their own', 'Cafe\u0301', 'Café'],
  ['the variant of a Chinese character in a name', '\ufa19\u{2f804}', '\ufa19\u{2f804}'],
  ['what merely looks joined or small', '½ m² ™ …', '½ m² ™ …'],
  ['ends of lines, and what nobody sees', 'a\r\nb\rc\u00ad\0', 'a\nb\nc'],
])('%s: a text comes in as its letters', (_, text, letters) => expect(incomingText(text)).toBe(letters));
