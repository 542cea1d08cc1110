/*
 * Checks list markers and the upkeep of paragraph entries when text or selections change. Lines
 * are written in a shorthand that `paragraph` reads and `shorten` writes back, so a whole list
 * fits into one string.
 */
import { expect, test } from 'vitest';
import { listMarkers, orderedListWidth } from './listMarkers';
import type { TextParagraph } from './TextParagraph';
import {
  paragraphValue,
  rangeParagraphs,
  remapParagraphs,
  setListIndent,
  setListType,
  splitLines,
} from './textParagraphs';

// In "o3 o3 o1 o3" the first items have no outer list and form group 0. The "o1" opens group 2,
// and the last "o3" counts from i again but stays in that group, as it lies inside.
test.each([
  ['one list', 'o1 o1 o1', '1. 2. 3.', '0 0 0'],
  ['a list inside another', 'o1 o2 o2 o1 o2', '1. a. b. 2. a.', '0 0 0 0 0'],
  ['a line between lists', 'o1 - o1', '1. 1.', '0 2'],
  ['another kind of list', 'o1 u1 u1 o1', '1. • • 1.', '0 1 1 3'],
  ['a skipped level', 'o3 o3 o1 o3', 'i. ii. 1. i.', '0 0 2 2'],
  ['a level that counts on after a deeper list of the other kind', 'u1 o2 u3 o2', '• a. • b.', '0 0 0 0'],
  ['no level', 'o0 o4 o5', '1. 1. a.', '0 0 0'],
])('%s has its markers', (_, lines, markers, groups) => {
  const paragraphs = lines.split(' ').map(paragraph);
  const found = listMarkers(paragraphs.map(() => 'x').join('\n'), paragraphs);
  expect([found.map(({ marker }) => marker).join(' '), found.map(({ groupStart }) => groupStart).join(' ')]).toEqual([
    markers,
    groups,
  ]);
});

test('long lists count in letters and roman numerals', () => {
  // 999 breaks make 1000 lines, one for each entry. At level 2, 703 leaves 27 full rounds of 26
  // before it, which is "aa", and then adds "a".
  const markersOf = (level: number) => {
    const markers = listMarkers('\n'.repeat(999), Array(1000).fill(paragraph(`o${level}`)));
    return [4, 26, 27, 53, 703, 949].map((ordinal) => markers[ordinal - 1].marker).join(' ');
  };
  expect(markersOf(2)).toBe('d. z. aa. ba. aaa. ajm.');
  expect(markersOf(3)).toBe('iv. xxvi. xxvii. liii. dcciii. cmxlix.');
  expect(orderedListWidth(listMarkers('\n'.repeat(11), Array(12).fill(paragraph('o1'))))).toBe(2);
  expect(orderedListWidth(listMarkers('a', [paragraph('o2')]))).toBe(0);
  // The plain line gets no marker but still counts, so the item has index 1 and starts after "ab"
  // and the break.
  expect(listMarkers('ab\nc', [paragraph('-'), paragraph('u1')])).toMatchObject([
    { start: 3, end: 4, paragraph: 1, startsList: true },
  ]);
});

// The columns are the text before, the text after, the stored entries and the expected ones. An
// empty result means that no entry is left, since `shorten` gives at least a sign for each.
test.each([
  ['a letter in a list item', 'ab\ncd', 'ab\ncxd', '- o2', '- o2'],
  ['a line break at the end of an item', 'ab', 'ab\n', 'o1', 'o1 o1'],
  ['a line break at the start of an item', 'ab\ncd', 'ab\n\ncd', 'o1 u1', 'o1 u1 u1'],
  ['two lines joined', 'ab\ncd\nef', 'abcd\nef', 'o1 u1 u2', 'o1 u2'],
  ['a pasted text of several lines', 'ab\ncd', 'a1\n2\n3b\ncd', 'u3 o1', 'u3 u3 u3 o1'],
  ['a new text', 'ab\ncd', 'x', '- o1', ''],
  ['a repeated line gone', 'a\na\na', 'a\na', 'o1 o1 o1', 'o1 o1'],
  ['a stored entry too many', 'a', 'ab', 'o1 o1', 'o1'],
])('lists stay with their lines: %s', (_, before, after, paragraphs, remapped) => {
  expect(remapParagraphs(paragraphs.split(' ').map(paragraph), before, after).map(shorten).join(' ')).toBe(remapped);
});

test('a selection changes the lines that it touches', () => {
  const change = (start: number, end: number) =>
    rangeParagraphs([], 'ab\ncd\nef', start, end, (line) => setListType(line, 'ORDERED'))
      .map(shorten)
      .join(' ');
  // The lines start at 0, 3 and 6. A selection that ends at 3 leaves the second line alone, but a
  // caret at 3 changes it, with a plain entry filling the place before. Positions past the end
  // count for the last line.
  expect([change(0, 3), change(3, 3), change(2, 7), change(9, 99)]).toEqual(['o1', '- o1', 'o1 o1 o1', '- - o1']);
  // Leaving a list resets the level to 0; other levels are rounded and kept within 0 to 5.
  expect(
    [
      setListType(paragraph('o3'), 'NONE'),
      setListIndent(paragraph('u1'), 7),
      setListIndent(paragraph('-'), 2.6),
      setListIndent(paragraph('-'), -1),
    ].map(({ indentation }) => indentation),
  ).toEqual([0, 5, 3, 0]);
  expect(splitLines('a\n')).toEqual([
    { start: 0, end: 1 },
    { start: 2, end: 2 },
  ]);
  const node = {
    textParagraphs: [{ ...paragraph('-'), paragraphSpacing: 0 }],
    paragraphSpacing: 8,
    listSpacing: 1,
    paragraphIndent: 2,
  };
  // A line's own 0 wins over the node's 8; the second line has no entry and follows the node.
  expect([0, 1].map((line) => paragraphValue(node, line, 'paragraphSpacing'))).toEqual([0, 8]);
});

/** "o2" is an ordered item of the second level, "u1" an unordered one, "-" a plain line. */
function paragraph(text: string): TextParagraph {
  // For "-" nothing is left to read as a number, which gives level 0.
  const listType = text[0] === 'o' ? 'ORDERED' : text[0] === 'u' ? 'UNORDERED' : 'NONE';
  return { listType, indentation: Number(text.slice(1)) };
}

function shorten({ listType, indentation }: TextParagraph): string {
  // A plain line's level is dropped here, so comparisons in shorthand don't notice it.
  return listType === 'NONE' ? '-' : listType[0].toLowerCase() + indentation;
}
