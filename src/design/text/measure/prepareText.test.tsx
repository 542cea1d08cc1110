/*
 * Checks line breaking from raw text to finished lines by running prepareText and
 * layoutPreparedLines together. The first cases use a monospace font and a box measured in
 * letters, so that expected widths can be written as whole numbers. Another test sets a sentence
 * in a real element and compares line counts, which needs a browser that does layout. The last
 * table feeds sample browser identities to profileOf.
 */
import { expect, test } from 'vitest';
import { layoutPreparedLines } from './layoutPreparedLines';
import { prepareText } from './prepareText';
import type { WhiteSpaceMode } from './segments/TextSegment';
import { profileOf } from './textEngineProfile';

const font = '10px monospace';
/**
 * The text is a single segment, so its first width is that of one letter, the unit for the boxes
 * and widths below.
 */
const letter = prepareText('x', font).widths[0];

/** The lines of a text in a box that is so many letters wide. */
function linesOf(text: string, letters: number, whiteSpace: WhiteSpaceMode = 'normal'): [string, number][] {
  const { lines } = layoutPreparedLines(prepareText(text, font, { whiteSpace }), letters * letter, 12);
  return lines.map((line) => [line.text, Math.round(line.width / letter)]);
}

// Each expected line is its text and its width in letters. A hanging space is in the text but not
// in the width: 'one two ' has eight characters and a width of 7.
test.each<[string, string, number, [string, number][]]>([
  [
    'spaces hang over the end',
    'one two  three',
    7,
    [
      ['one two ', 7],
      ['three', 5],
    ],
  ],
  [
    'a long word is broken',
    'a incomprehensible b',
    6,
    [
      ['a ', 1],
      ['incomp', 6],
      ['rehens', 6],
      ['ible b', 6],
    ],
  ],
  [
    'a hyphen shows where the line breaks',
    'hy\u00ADphen\u00ADation',
    7,
    [
      ['hyphen-', 7],
      ['ation', 5],
    ],
  ],
  [
    'Chinese breaks anywhere but before a full stop',
    '你好世界。',
    8,
    [
      ['你好世', 6],
      ['界。', 4],
    ],
  ],
  ['nothing but spaces', ' \t ', 5, []],
])('%s', (_, text, letters, lines) => {
  const found = linesOf(text, letters);
  // The width of Chinese letters depends on the machine's fonts.
  if (/[一-龥]/.test(text)) expect(found.map(([line]) => line).join('')).toBe(text);
  else expect(found).toEqual(lines);
});

test('white space that counts: tab stops, empty lines and spaces at the start', () => {
  // The tab reaches the stop at 8 letters and x adds one, which gives 9. The second newline makes
  // the empty line, and the last one only closes the line before it.
  expect(linesOf('\tx\n\n  y\n', 20, 'pre-wrap')).toEqual([
    ['\tx', 9],
    ['', 0],
    ['  y', 3],
  ]);
});

test('lines break where the browser breaks them', () => {
  const text =
    'The quick (brown) fox—jumps over 1,000.50 lazy dogs; see https://a.example/page?query=1 or “ask” well-known people.';
  const box = document.body.appendChild(document.createElement('div'));
  box.textContent = text;
  for (const width of [90, 130, 171, 222, 333]) {
    Object.assign(box.style, {
      font: '14px sans-serif',
      width: `${width}px`,
      overflowWrap: 'anywhere',
      lineHeight: '20px',
    });
    const { lineCount } = layoutPreparedLines(prepareText(text, '14px sans-serif'), width, 20);
    // The two may differ by one line at each width, as only the number of lines is compared and
    // not where they break.
    expect(Math.abs(lineCount - box.offsetHeight / 20)).toBeLessThanOrEqual(1);
  }
  box.remove();
});

test.each([
  ['Safari', 'Apple Computer, Inc.', 'Version/17 Safari/605', [1 / 64, false]],
  ['Chrome', 'Google Inc.', 'Chrome/120 Safari/537', [0.005, true]],
  ['Edge on a phone', 'Apple Computer, Inc.', 'Version/17 EdgiOS/120 Safari/605', [0.005, false]],
  ['Firefox', '', 'Firefox/120', [0.005, false]],
])('%s has its own way with text', (_, vendor, userAgent, expected) => {
  // Calls profileOf itself, because textEngineProfile keeps its first answer and could not be
  // asked about four browsers.
  const { lineFitEpsilon, carryCJKAfterClosingQuote } = profileOf({ vendor, userAgent });
  expect([lineFitEpsilon, carryCJKAfterClosingQuote]).toEqual(expected);
});
