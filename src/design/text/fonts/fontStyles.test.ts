/*
 * Checks that style names in many spellings are read as a weight and a slant, and that generated
 * names survive the way back.
 */
import { expect, test } from 'vitest';
import { fontStyleName, parseFontStyle } from './fontStyles';

// "Condensed Bold" counts as 400 because its width word stays in the name, which then matches no
// weight word.
test.each([
  ['Semi Bold Italic', 600, true],
  ['Bold 700', 700, false],
  ['Oblique', 400, true],
  ['Demi', 600, false],
  ['W6', 600, false],
  ['Condensed Bold', 400, false],
  [undefined, 400, false],
  ['W1000', 400, false],
  ['45 Light', 300, false],
  ['76 Bold Italic', 700, true],
  ['55 Roman', 400, false],
  ['Lt', 300, false],
  ['MdIt', 500, true],
  ['Bd Obl', 700, true],
  ['Digital', 400, false],
])('a font style called %s', (name, weight, italic) => {
  expect(parseFontStyle(name)).toEqual({ weight, italic });
});

test('every style is read back from its own name', () => {
  for (let weight = 100; weight <= 900; weight += 100)
    for (const italic of [false, true])
      expect(parseFontStyle(fontStyleName(weight, italic))).toEqual({ weight, italic });
});
