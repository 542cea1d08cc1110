/*
 * Checks the reading of text records from the outside: nearly all cases go through
 * `convertTextFields` and compare only the fields in question. The first table covers single
 * settings; the tests after it cover style runs, the choice between kept and newly set glyphs, and
 * emoji. The last one calls `applyTextPath` directly, with a node made by hand.
 */
import { expect, test } from 'vitest';
import type * as Fig from '../../schema/FigRecords';
import { convertTextFields } from './convertTextFields';
import { applyTextPath } from './textPaths';

/**
 * Without blobs no outline can be found, which suits the cases that don't look at glyphs.
 */
const read = (record: Fig.NodeChange, blobs: readonly Uint8Array[] = []) => convertTextFields(record, blobs);

// Each row has a title, a record and the part of the result that matters. In the row with lists,
// an indentation of 7 comes out as 5, and the plain third line is trimmed while the plain first
// one stays.
test.each<[string, Fig.NodeChange, object]>([
  ['a layer without text', {}, { text: '', fontSize: 14, fontFamily: 'Inter', fontWeight: 400, lineHeight: null }],
  [
    'a font’s style',
    { fontName: { family: 'Onest', style: 'SemiBold Italic', postscript: '' } },
    { fontFamily: 'Onest', fontWeight: 600, italic: true },
  ],
  ['an oblique font', { fontName: { family: 'A', style: 'Oblique', postscript: '' } }, { italic: false }],
  ['the usual line height', { lineHeight: { value: 100, units: 'PERCENT' } }, { lineHeight: null }],
  ['a share of the size', { fontSize: 20, lineHeight: { value: 150, units: 'PERCENT' } }, { lineHeight: 30 }],
  ['a factor', { fontSize: 20, lineHeight: { value: 1.5, units: 'RAW' } }, { lineHeight: 30 }],
  [
    'lines that stand closer than asked for',
    { lineHeight: { value: 40, units: 'PIXELS' }, derivedTextData: { baselines: [{ lineHeight: 32 }] } },
    { lineHeight: 32 },
  ],
  ['spacing in percent', { fontSize: 20, letterSpacing: { value: 10, units: 'PERCENT' } }, { letterSpacing: 2 }],
  [
    'lists, without the plain lines at the end',
    {
      textData: {
        characters: 'a\nb\nc',
        lines: [{ lineType: 'PLAIN' }, { lineType: 'UNORDERED_LIST', indentationLevel: 7 }, { lineType: 'PLAIN' }],
      },
    },
    {
      textParagraphs: [
        { listType: 'NONE', indentation: 0 },
        { listType: 'UNORDERED', indentation: 5 },
      ],
    },
  ],
  [
    'features said twice',
    { fontVariantCaps: 'ALL_SMALL', toggledOffOTFeatures: ['ZERO'], fontVariantSlashedZero: true },
    {
      fontFeatures: [
        { tag: 'ZERO', enabled: true },
        { tag: 'SMCP', enabled: true },
        { tag: 'C2SC', enabled: true },
      ],
    },
  ],
  [
    'an axis by its number',
    {
      fontVariations: [
        { axisTag: 0x77676874, value: 650 },
        { axisName: '', value: 1 },
      ],
    },
    { fontVariations: [{ axis: 'wght', value: 650 }] },
  ],
])('%s', (_, record, expected) => {
  // A partial match, so fields that a row doesn't name can change without failing it.
  expect(read(record)).toMatchObject(expected);
});

/**
 * Seven characters with only six numbers: the last character has none, which matters once a link
 * covers the whole text.
 */
const styled: Fig.NodeChange = {
  textData: {
    characters: 'abcdefg',
    characterStyleIDs: [0, 0, 1, 1, 1, 2],
    styleOverrideTable: [
      { styleID: 1, fontName: { family: 'A', style: 'Bold', postscript: '' } },
      { styleID: 2, fontSize: 20 },
    ],
  },
};

test('styles of characters become runs, and a link of the whole text belongs to all', () => {
  // The text itself has no `fontName`, so the run carries all three font fields, even `italic:
  // false`.
  const bold = { fontFamily: 'A', fontWeight: 700, italic: false };
  expect(read(styled).styleRuns).toEqual([
    { start: 2, length: 3, style: bold },
    { start: 5, length: 1, style: { fontSize: 20 } },
  ]);
  const hyperlink = { type: 'URL', value: 'https://a.test' };
  // The link fills the gaps: the first two characters and the seventh, whose missing number is
  // read as 0, now have runs of their own.
  expect(read({ ...styled, hyperlink: { url: 'https://a.test' } }).styleRuns).toEqual([
    { start: 0, length: 2, style: { hyperlink } },
    { start: 2, length: 3, style: { ...bold, hyperlink } },
    { start: 5, length: 1, style: { fontSize: 20, hyperlink } },
    { start: 6, length: 1, style: { hyperlink } },
  ]);
});

/**
 * Every letter points to blob 0 and stands at y 9, the height of the baseline in `line`; only the
 * rotation varies.
 */
const letter = (rotation: number): Fig.Glyph => ({ commandsBlob: 0, position: { x: 2, y: 9 }, fontSize: 10, rotation });
/**
 * Two characters, one baseline and a map of 2 + 1 entries make a plain line, unless a glyph is
 * rotated or off the baseline.
 */
const line = (...glyphs: Fig.Glyph[]): Fig.NodeChange => ({
  textData: { characters: 'ab' },
  derivedTextData: { glyphs, baselines: [{ position: { x: 0, y: 9 } }], logicalIndexToCharacterOffsetMap: [0, 1, 2] },
});

test('letters keep their places only where setting the text anew would move them', () => {
  const outline = [Uint8Array.of(0)];
  expect(read(line(letter(0), letter(0)), outline).derivedTextGlyphs).toEqual([]);
  expect(read(line(letter(0), letter(1)), outline).derivedTextGlyphs).toHaveLength(2);
  // The line isn't plain, but without blobs neither letter has an outline, so the whole set is
  // given up.
  expect(read(line(letter(0), letter(1))).derivedTextGlyphs).toEqual([]);
  const old = line(letter(0), letter(1));
  // Older files keep the layout within `textData`. The same glyphs must be found there, and
  // `layoutSize` becomes `derivedLayout`.
  const { derivedTextData, ...record } = old;
  const layoutSize = { x: 30, y: 12 };
  expect(read({ ...record, textData: { ...record.textData, ...derivedTextData, layoutSize } }, outline)).toMatchObject({
    derivedLayout: { width: 30, height: 12 },
    derivedTextGlyphs: [{ x: 2 }, { x: 2 }],
  });
});

// The three ways to tell an emoji: code points on the glyph, the style of the glyph, and the style
// number of the character it begins at, here the 3 at index 1.
test.each<[string, Partial<Fig.Glyph>]>([
  ['as such', { emojiCodePoints: [0x1f499], firstCharacter: 1 }],
  ['by its style', { styleID: 3, firstCharacter: 1 }],
  ['by the style of its character', { firstCharacter: 1 }],
])('an emoji that a file marks %s keeps its place without the square that stands for it', (_, mark) => {
  const square = Uint8Array.of(1);
  const styleOverrideTable: Fig.NodeChange[] = [{ styleID: 3, fillPaints: [{ type: 'EMOJI' }] }];
  // The rotated first letter keeps the line from being plain. Otherwise `a❤`, whose two units fit
  // the map of three entries, would give no glyphs for that reason alone.
  const lettersOf = (characters: string) => {
    const textData = { characters, characterStyleIDs: [0, 3], styleOverrideTable };
    return read({ ...line(letter(1), { ...letter(0), ...mark }), textData }, [square]).derivedTextGlyphs;
  };
  expect(lettersOf('a💙')).toMatchObject([{ commandsBlob: square }, { x: 2, y: 9 }]);
  // The place is kept while the outline is swapped for an empty one.
  expect(lettersOf('a💙')[1].commandsBlob).not.toEqual(square);
  // A skin tone or a joiner makes an emoji of several code points, which must be recognised from
  // its first character on.
  for (const joined of ['☝🏽', '❤\u200D🔥']) expect(lettersOf(`a${joined}`)).toHaveLength(2);
  // Here that is a letter, for which the text is set anew.
  expect(lettersOf('a❤')).toEqual([]);
});

// A letter of size 10 at y 5 reaches up to 5 - 10 = -5. With one pixel to spare the node grows by
// 6 at the top: y goes from 100 to 94, the height from 40 to 46 and the letter from 5 to 11. To
// the left it reaches only 17.5, so x stays.
test('a text on a path grows by what its letters pass', () => {
  const glyph = { commandsBlob: new Uint8Array(), x: 20, y: 5, fontSize: 10 };
  const node = {
    x: 100,
    y: 100,
    width: 60,
    height: 40,
    fillGeometry: [],
    strokeGeometry: [],
    derivedTextGlyphs: [glyph],
  };
  // An empty network will do, as `applyTextPath` hands the path on without looking into it.
  const path = { network: { vertices: [], segments: [], regions: [] }, normalizedSize: { x: 1, y: 1 } };
  expect(applyTextPath(node, path, {})).toMatchObject({
    x: 100,
    y: 94,
    width: 60,
    height: 46,
    textPathBox: { x: 0, y: 6, width: 60, height: 40 },
    derivedTextGlyphs: [{ x: 20, y: 11 }],
  });
});
