/*
 * Sets small texts with a real drawing library and test fonts, and checks the numbers, carets,
 * outlines and pixels that come out. `set` builds a layout from a node with default sizes and
 * notes it in `layouts`; after the last test these are deleted, and the count of living drawing
 * objects must be what it was before the first. A test that calls `buildParagraph` itself has to
 * add its layout to that list or delete it. Most expected numbers rest on the defaults of
 * `createText`: font size 20, line height 30, width 400.
 */
import { afterAll, expect, test } from 'vitest';
import { type DesignNode, SceneGraph, solidPaint } from '#design/scene';
import { loadDrawingLibrary } from '#platform/drawing';
import { countDrawingObjects, drawPixels } from '#platform/drawing/testing';
import { displayedText } from '../displayed/displayedText';
import { fontGlyphs, fontManager } from '../fonts/sharedFonts';
import { loadTestFonts } from '../testing';
import type { TextBlockLayout } from './blocks/TextBlockLayout';
import { buildParagraph } from './buildParagraph';
import { decorationRects, inked } from './decorations/decorationRects';
import { hasWholeOutline } from './decorations/hasWholeOutline';
import { layoutGlyphs } from './decorations/layoutGlyphs';

const drawing = await loadDrawingLibrary();
const living = countDrawingObjects(drawing);
const context = loadTestFonts(drawing);
/**
 * Counted after the fonts are loaded, since they live on through all tests. Counted earlier, they
 * would look like layouts that nobody released.
 */
const before = living();
const layouts: TextBlockLayout[] = [];

afterAll(() => {
  for (const layout of layouts) layout.delete();
  expect(living()).toEqual(before);
});

/**
 * The given fields are spread last, so a test can replace each default, also the width.
 */
function createText(fields: Partial<DesignNode>): DesignNode {
  const graph = new SceneGraph();
  return graph.createNode('TEXT', graph.getPages()[0].id, { fontSize: 20, lineHeight: 30, width: 400, ...fields });
}

function set(fields: Partial<DesignNode>): TextBlockLayout {
  const layout = buildParagraph(context, createText(fields));
  layouts.push(layout);
  return layout;
}

const item = { listType: 'UNORDERED', indentation: 1 } as const;
const number = { listType: 'ORDERED', indentation: 1 } as const;
const plain = { listType: 'NONE', indentation: 0 } as const;

// The tops add up line by line: 30 and a spacing of 10 give 40, the empty paragraph's 30 gives 70,
// and 30 with a list spacing of 5 gives 105. The last line ends at 135. The empty paragraph keeps
// its height but has a width of 0.
test('spacing belongs below a paragraph, and lists have their own', () => {
  const textParagraphs = [{ ...plain, paragraphSpacing: 10 }, plain, { ...item, listSpacing: 5 }, item];
  const layout = set({ text: 'one\n\nthree\nfour', textParagraphs });
  expect(layout.blocks.map(({ y }) => y)).toEqual([0, 40, 70, 105]);
  expect([layout.getHeight(), layout.getLineMetrics()[1].width]).toEqual([135, 0]);
});

test.each([
  ['LEFT', 'LTR', 0],
  ['CENTER', 'LTR', 0.5],
  ['RIGHT', 'LTR', 1],
  ['LEFT', 'RTL', 1],
] as const)(
  'letter spacing lies between letters, not beside the text: aligned %s, written %s',
  (textAlignHorizontal, textDirection, share) => {
    // Three letters have two gaps, so a spacing of 10 adds 20 to the unspaced width and -2 takes
    // off 4. `share` is the part of the spare room that lies to the left of the text: all of it
    // for text on the right, half for centred text.
    const letters = set({ text: 'HHH' }).getLongestLine();
    for (const letterSpacing of [10, -2]) {
      const layout = set({ text: 'HHH', letterSpacing, width: 200, textAlignHorizontal, textDirection });
      expect(layout.getLongestLine()).toBeCloseTo(letters + 2 * letterSpacing, 1);
      const [{ positions }] = layout.getShapedLines()[0].runs;
      expect(positions[0]).toBeCloseTo((200 - letters - 2 * letterSpacing) * share, 1);
    }
  },
);

// The last column counts the gaps that grow. The five Korean syllables have 4, so a spacing of 10
// makes them 40 wider. In `Sale हिन्दी` only the four Latin letters and the space count, which
// gives 5, and the Hindi word stays as it is.
test.each([
  ['Thai', 'น้ำปิ่น นี่', 0],
  ['Hindi', 'हिन्दी में एक', 0],
  ['Hebrew with points', 'בְּרֵאשִׁית', 0],
  ['Hebrew', 'שלום', 3],
  ['Hindi beside Latin', 'Sale हिन्दी', 5],
  ['Vietnamese', 'Việt', 3],
  ['Russian with a stress mark', 'доро\u0301га', 6],
  ['Korean', '안녕하세요', 4],
])('letter spacing never tears signs off their letters: %s', (_, text, gaps) => {
  const lengths = [0, 10].map((letterSpacing) => set({ text, letterSpacing }).getLongestLine());
  expect(lengths[1] - lengths[0]).toBeCloseTo(10 * gaps, 1);
});

test.each([
  ['Arabic', 'مرحبا بكم في متجرنا الجديد'],
  ['Arabic and Latin', 'Hello مرحبا بكم hello hello hello'],
  ['Latin', 'hello hello hello hello'],
])('lines are as far apart as their text says, also where its font lacks the script: %s', (_, text) => {
  fontManager.setArabicFallbackFamily('Noto Naskh Arabic');
  const layout = set({ text, width: 120 });
  const baselines = layout.getLineMetrics().map(({ baseline }) => baseline);
  expect(baselines.length).toBeGreaterThan(1);
  expect(
    [...baselines.slice(1), layout.getHeight()].map((next, k) =>
      Math.round(next - (k < baselines.length - 1 ? baselines[k] : 0)),
    ),
  ).toEqual([...baselines.slice(1).map(() => 30), 30 * baselines.length]);
});

test('letters that lie closer leave the last one of a line so much more room', () => {
  const spaced = { letterSpacing: -2, text: 'HHH HHH' };
  // The box is 1.5 narrower than two words, which is less than the spacing of 2 that the last
  // letter gives back. Two words must still share the first line; if they did not, each of the
  // three would take its own.
  const width = set(spaced).getLongestLine() - 1.5;
  expect(set({ ...spaced, text: 'HHH HHH HHH', width }).getLineMetrics()).toHaveLength(2);
});

test('a carriage return takes the room of a letter', () => {
  expect(set({ text: 'ab\r' }).getLongestLine()).toBeGreaterThan(set({ text: 'ab' }).getLongestLine() + 3);
});

test.each([
  ['left to right', 'LTR', 30],
  ['right to left', 'RTL', 0],
] as const)('lists written from %s stand in, with their markers before them', (_, textDirection, x) => {
  // From left to right the room for the marker moves the block to 30. From right to left that room
  // is on the other side, so the block stays at 0 and the bullet lies beyond the line's right end.
  const layout = set({ text: 'one\ntwo', textParagraphs: [item, number], textDirection });
  const [first] = layout.getLineMetrics();
  const [bullet, digit] = layout.getMarkers();
  expect([layout.blocks[0].x, bullet.kind, digit.kind]).toEqual([x, 'bullet', 'number']);
  if (textDirection === 'LTR') expect(bullet.x).toBeLessThan(first.left);
  else expect(bullet.x).toBeGreaterThan(first.left + first.width);
});

test('lists with two digits have room for them', () => {
  // Ten items need the number 10, nine get by with one digit. The difference of the insets is the
  // room for the second digit, and may be off by less than half a pixel.
  const indentOf = (count: number) =>
    set({ text: Array(count).fill('x').join('\n'), textParagraphs: Array(count).fill(number) }).blocks[0].inset;
  expect(indentOf(10) - indentOf(9)).toBeCloseTo(12.7, 0);
});

test('a text that is cut off ends in an ellipsis, wherever its lines are used up', () => {
  const text = 'one two three four five six seven eight';
  // A paragraph spacing other than 0 makes `buildParagraph` set each paragraph as a block of its
  // own. The three lines are shared by all blocks: they are used up in the second, so the third is
  // hidden.
  const layout = set({
    text: `${text}\n${text}\n${text}`,
    width: 200,
    paragraphSpacing: 1,
    textTruncation: 'ENDING',
    maxLines: 3,
  });
  expect(layout.blocks.map(({ isVisible }) => isVisible)).toEqual([true, true, false]);
  expect([layout.getLineMetrics().length, layout.didExceedMaxLines()]).toEqual([3, true]);
  // At this width each paragraph fits in one line. The hidden block has to come back, so a layout
  // must not keep what an earlier width cut off.
  layout.layout(1000);
  expect(layout.blocks.map(({ isVisible }) => isVisible)).toEqual([true, true, true]);
  expect(layout.didExceedMaxLines()).toBe(false);
});

// Without spacing the text is set as one paragraph, with spacing in blocks. Both ways of building
// have to pass.
test.each([
  ['one text', {}],
  ['paragraphs', { paragraphSpacing: 4 }],
])('a justified text is cut off also where no letter has room: %s', (_, spacing) => {
  const fields = { text: 'Sie sind da', textTruncation: 'ENDING', maxLines: 2, ...spacing } as const;
  const layout = set({ ...fields, textAlignHorizontal: 'JUSTIFIED', width: 90 });
  const right = () => layout.getRectsForRange(0, 8, drawing.RectHeightStyle.Tight, drawing.RectWidthStyle.Tight);
  const [justified] = right().slice(-1);
  // Each new width can rebuild the paragraph and delete the old one. After all the narrow widths,
  // the same width of 90 must give the same rectangle for the end of `Sie sind`, which reaches the
  // right edge.
  for (let width = 1; width < 60; width++) layout.layout(width);
  layout.layout(90);
  expect(right().at(-1)).toEqual(justified);
  expect(justified.rect[2]).toBeCloseTo(90, 0);
});

test.each<[string, Partial<DesignNode>]>([
  ['plain text', { text: 'Grüße 👩‍👩‍👧 aus\nÉ Kiew, déjà' }],
  ['a list', { text: 'ab\n\ncd', textParagraphs: [item, item, number], paragraphIndent: 12 }],
  ['an indented text', { text: 'one two three four five\nsix', paragraphIndent: 40, width: 150 }],
  ['Arabic', { text: 'مرحبا بالعالم' }],
  [
    'lines of several heights',
    {
      text: 'small LARGE small again',
      width: 90,
      styleRuns: [{ start: 6, length: 5, style: { fontSize: 40, lineHeight: 60 } }],
    },
  ],
])('whoever clicks on a caret of %s gets to its place', (_, fields) => {
  const layout = set(fields);
  const text = fields.text ?? '';
  // The segmenter goes by whole graphemes, so the family emoji is tried once, at its start. There
  // is no caret between its parts to come back to.
  for (const { index } of new Intl.Segmenter().segment(text)) {
    const caret = layout.getCaretRect(index);
    if (!caret) throw new Error(`No caret at ${index}`);
    // The caret lies on the border of two letters. A tenth of a pixel moves the point into the
    // letter behind it, which is to the left in the Arabic text.
    const { pos } = layout.getGlyphPositionAtCoordinate(
      caret.x + 0.1 * (fields.text?.startsWith('م') ? -1 : 1),
      (caret.top + caret.bottom) / 2,
    );
    expect([index, pos]).toEqual([index, index]);
  }
});

// The style run covers indices 4 to 7, so the first tab has size 20 and the other two have size
// 40. The first must be wider than 20, and the two large ones together wider than 80.
test('tabs are gaps as wide as a letter, in whatever style', () => {
  const styleRuns = [{ start: 4, length: 4, style: { fontSize: 40 } }];
  const layout = set({ text: '12\t3\t\t45', styleRuns });
  const [line] = layout.getShapedLines();
  // Glyph 0 is the one that a font shows for characters it lacks. A tab must not be drawn as such
  // a box.
  expect(line.runs.flatMap(({ glyphs }) => [...glyphs])).not.toContain(0);
  const xOf = (index: number) => layout.getCaretRect(index)?.x ?? 0;
  expect(xOf(3) - xOf(2)).toBeGreaterThan(20);
  expect(xOf(6) - xOf(4)).toBeGreaterThan(80);
  expect(layout.getGlyphPositionAtCoordinate(xOf(7) - 1, 10).pos).toBe(7);
});

// An empty text is set in blocks, where the caret comes from the metrics of its empty line instead
// of a letter. It is as low as the line height of 30.
test('an empty text has a caret', () => {
  expect(set({ text: '' }).getCaretRect(0)).toMatchObject({ x: 0, bottom: 30 });
});

test.each<[string, string, Partial<DesignNode>, number]>([
  ['Latin', 'ab\ncd\n', {}, 0],
  ['two Enters', 'ab\n\n', {}, 0],
  ['Hebrew', 'שלום\n', {}, 400],
  ['centred text', 'ab\n', { textAlignHorizontal: 'CENTER' }, 200],
  ['text on the right', 'ab\n', { textAlignHorizontal: 'RIGHT' }, 400],
  ['indented text', 'ab\n', { paragraphIndent: 40 }, 40],
  ['a higher line', 'ab\n', { styleRuns: [{ start: 0, length: 3, style: { lineHeight: 60 } }] }, 0],
])('after Enter the caret stands where the next letter comes: %s', (_, text, fields, x) => {
  const caret = set({ text, ...fields }).getCaretRect(text.length);
  // The same text with one more letter shows where the caret should be. Its top and bottom must
  // match too, so that the caret doesn't jump when typing goes on, also below a line of height 60.
  const next = set({ text: `${text}${text[0]}`, ...fields }).getCaretRect(text.length);
  // The two defaults differ on purpose: if neither text had a caret, -1 and -2 would still not be
  // equal.
  expect([caret?.x, caret?.top, caret?.bottom].map((value) => Math.round(value ?? -1))).toEqual(
    [x, next?.top, next?.bottom].map((value) => Math.round(value ?? -2)),
  );
});

test.each([
  ['', 'first\nsecond\nthird', 3],
  [', also before a last line break', 'first\nsecond\nthird\n', 4],
  [', also where some lines run the other way', 'ראשון\nsecond\nthird.', 3],
])('each line is as high as its largest line height%s', (_, text, lines) => {
  // The first line has six characters with its line feed in each text, so the run starts with
  // `second`. The height of a line counts from the baseline above to its own, which gives 40 and
  // then 20.
  const layout = set({
    text,
    lineHeight: 20,
    styleRuns: [{ start: 6, length: 6, style: { lineHeight: 40 } }],
  });
  const baselines = layout.getLineMetrics().map(({ baseline }) => Math.round(baseline));
  const [first, second, third] = baselines;
  expect([baselines.length, second - first, third - second]).toEqual([lines, 40, 20]);
  expect(layout.blocks[0].placement?.pieces?.length).toBeGreaterThan(1);
});

test('a text of several sizes that is edited looks as if it had been set anew', () => {
  const node = createText({ text: '', textAutoResize: 'WIDTH_AND_HEIGHT', textAlignHorizontal: 'CENTER' });
  const looks = (layout: TextBlockLayout) => drawPixels(drawing, 200, 200, (canvas) => layout.draw(canvas, 0, 0)).bytes;
  let edited: TextBlockLayout | undefined;
  // The steps change a line, split one in two, and then take one away while changing another.
  // Lines kept from the layout before must not show in the pixels.
  for (const text of [
    'Soup\nwith bread\nTea',
    'Soups\nwith bread\nTea',
    'Soups\nwith\nbread\nTea',
    'Soup\nbread\nTea',
  ]) {
    const styleRuns = [{ start: 0, length: 4, style: { fontSize: 30, lineHeight: 44 } }];
    const next = buildParagraph(context, { ...node, text, styleRuns }, {}, edited);
    // The old layout hands its lines over while the next one is built, so it can be deleted only
    // after that. These layouts are not in `layouts`, and the last one is deleted after the loop.
    edited?.delete();
    edited = next;
    expect(next.blocks[0].placement?.pieces?.length).toBeGreaterThan(1);
    expect(looks(next)).toEqual(looks(set({ ...node, text, styleRuns })));
  }
  edited?.delete();
});

test('signs between two scripts are drawn where the caret finds them, also before a higher line', () => {
  const text = 'مرحبا hello ■■ Привіт';
  const styleRuns = [{ start: text.indexOf('П'), length: 6, style: { lineHeight: 60 } }];
  const layout = set({ text, width: 170, styleRuns });
  expect(layout.getLineMetrics()).toHaveLength(2);
  const [{ x, y, width, height }] = layout.getLineRects(text.indexOf('■'), text.indexOf('■') + 1);
  const { bytes } = drawPixels(drawing, 170, 100, (canvas) => layout.draw(canvas, 0, 0));
  // This is the pixel in the middle of the first square, counted row by row in an image 170 wide.
  // Each pixel has four bytes, and the last of them, its opacity, must be full.
  const middle = Math.round(y + height / 2) * 170 + Math.round(x + width / 2);
  expect(bytes[4 * middle + 3]).toBe(255);
});

// Each line is rounded by itself: 32.5 becomes 33, and two lines of 22.5 become 23 each. Together
// they are 46, not 45.
test('half pixels of a line height count', () => {
  expect(
    [set({ text: 'one', lineHeight: 32.5 }), set({ text: 'one\ntwo', lineHeight: 22.5 })].map((layout) =>
      layout.getHeight(),
    ),
  ).toEqual([33, 46]);
});

test.each([{}, { paragraphSpacing: 5 }])(
  'a space before a line feed counts for the middle of its line, with %o',
  (fields) => {
    const centered = { ...fields, textAutoResize: 'WIDTH_AND_HEIGHT', textAlignHorizontal: 'CENTER' } as const;
    // The space makes the first line wider, and a centred line that is wider starts further to the
    // left. If the space were left out, both would start at the same place.
    const [plain, spaced] = ['ab\nlonger line', 'ab \nlonger line'].map(
      (text) => set({ ...centered, text, width: 200 }).getLineMetrics()[0].left,
    );
    expect(plain - spaced).toBeGreaterThan(1);
  },
);

// Lines are broken with 0.01 of extra room, so a box that is 0.005 too narrow still holds the
// word. One that is 3 too narrow breaks it in two.
test('a word stays whole in the box that was made for it', () => {
  const width = set({ text: 'onetwothree', width: 500 }).getLongestLine();
  const lines = (room: number) => set({ text: 'onetwothree', width: room }).getLineMetrics().length;
  expect([lines(width), lines(width - 0.005), lines(width - 3)]).toEqual([1, 1, 2]);
});

test('lines without a height lie on one another, in the middle of their box', () => {
  const layout = set({ text: 'one\ntwo', fontSize: 20, lineHeight: 0 });
  expect(layout.getHeight()).toBeCloseTo(0, 1);
  const [first, second] = layout.getLineMetrics();
  expect(first.baseline).toBeGreaterThan(5);
  expect(second.baseline).toBeCloseTo(first.baseline, 1);
  const { top = 0, bottom = 0 } = layout.getCaretRect(1) ?? {};
  // The line is flat, so its full height would give a caret that nobody can see. `visibleRects`
  // then takes the height of the letters.
  expect(bottom - top).toBeGreaterThan(15);
});

test('capitals that take more letters than they were typed with', () => {
  const node = createText({
    text: 'Straße don’t go BY car',
    styleRuns: [{ start: 0, length: 6, style: { textCase: 'UPPER' } }],
    textCase: 'TITLE',
  });
  expect(displayedText(node)).toBe('STRASSE Don’t Go BY Car');
  const layout = buildParagraph(context, node);
  layouts.push(layout);
  // The typed text has 22 characters, but `ß` becomes `SS`. The indices of a layout belong to the
  // displayed text, so the line ends at 23.
  expect(layout.getLineMetrics()[0].endIndex).toBe(23);
});

test('a line under such capitals is as long as they are', () => {
  const node = createText({ text: 'Maß', textCase: 'UPPER', textDecoration: 'UNDERLINE' });
  const layout = buildParagraph(context, node);
  layouts.push(layout);
  // The glyphs are matched with the displayed `MASS`, not with the three letters that were typed.
  // Otherwise the line would go by the wrong letters.
  const [{ width }] = decorationRects(node, (layoutGlyphs(node, layout, displayedText(node), 0) ?? []).map(inked));
  expect(width).toBeCloseTo(layout.getLongestLine(), 0);
});

test('letters that no font has are shown as boxes', () => {
  const layout = set({ text: '中' });
  expect(layout.unresolvedCodepoints()).toEqual([0x4e2d]);
  const pixels = drawPixels(drawing, 30, 30, (canvas) => layout.draw(canvas, 0, 0));
  expect(pixels.bytes.some((byte) => byte > 0)).toBe(true);
});

test.each<[string, Partial<DesignNode>, number, string]>([
  ['a line under letters has gaps', {}, 3, 'SOLID'],
  ['unless it goes through them', { textDecorationSkipInk: false }, 1, 'SOLID'],
  ['a line through letters has none', { textDecoration: 'STRIKETHROUGH', textDecorationStyle: 'WAVY' }, 1, 'SOLID'],
  [
    'every colour has its own',
    { textDecorationSkipInk: false, styleRuns: [{ start: 0, length: 1, style: { fills: [] } }] },
    2,
    'SOLID',
  ],
])('%s', (_, fields, count, style) => {
  const node = createText({ text: 'agog', textDecoration: 'UNDERLINE', ...fields });
  const layout = buildParagraph(context, node);
  layouts.push(layout);
  const glyphs = layoutGlyphs(node, layout, node.text, 0) ?? [];
  expect(glyphs.every(({ source }) => source)).toBe(true);
  const rects = decorationRects(node, glyphs.map(inked));
  expect([rects.length, rects[0].style]).toEqual([count, style]);
});

const red = solidPaint({ r: 1, g: 0, b: 0, a: 1 });

// Arabic letters change their shape with their neighbours. Each text puts the letter beside
// something else that could hide which glyph was drawn: spaces, marks, another colour, Latin
// letters or an ellipsis.
test.each<[string, Partial<DesignNode>]>([
  ['alone', { text: 'و' }],
  ['between words', { text: 'قهوة و شاي' }],
  ['at the end of a sentence', { text: 'شاي و.' }],
  ['of another colour', { text: 'بيت', styleRuns: [{ start: 0, length: 1, style: { fills: [red] } }] }],
  ['beside marks that nobody sees', { text: '\u200fو\u200d \u2067ب\u2069' }],
  ['in Latin text', { text: 'a و b' }],
  ['before an ellipsis', { text: 'و شاي شاي شاي', width: 60, textTruncation: 'ENDING', maxLines: 1 }],
])('a letter from right to left %s has its own outline', (_, fields) => {
  const node = createText(fields);
  fontManager.setArabicFallbackFamily('Noto Naskh Arabic');
  const layout = set(fields);
  const arabic = fontGlyphs.glyphOutlineProvider('Noto Naskh Arabic', 'Regular');
  const glyphs = layoutGlyphs(node, layout, node.text, 0) ?? [];
  // A glyph without a character gets the index -1, for which `charAt` gives an empty string. It
  // matches no script and drops out.
  const letters = glyphs.filter(({ firstCharacter = -1 }) => /\p{sc=Arabic}/u.test(node.text.charAt(firstCharacter)));
  // Without this line the loop below could run over nothing and the test would pass unchecked.
  expect(letters.length).toBeGreaterThan(0);
  for (const { id, source } of letters) expect(source?.outline(id, 20)).toEqual(arabic?.outline(id, 20));
  expect(hasWholeOutline(node, glyphs)).toBe(true);
});

test('signs that a font for code draws as one have a whole outline, and a letter that it lacks has none', () => {
  // The made-up font knows `=` as glyph 1. For `=>` the layout has the empty glyph 9 and then the
  // arrow, which draws both signs, so the outline is whole. The font has no glyph for `日`, so
  // there the same empty glyph means that a letter is absent.
  const [empty, equals, arrow] = [9, 1, 2];
  const source = {
    covers: () => true,
    glyphOf: (character: string) => (character === '=' ? equals : 0),
    glyphsOf: () => [],
    outline: (id: number) => (id === equals || id === arrow ? ([{ type: 'Z' }] as const) : []),
  };
  const isWhole = (text: string, ...ids: number[]) => {
    const place = { x: 0, y: 0, drawnY: 0, drop: 0, fontSize: 20, advance: 9, lineLeft: 0, source };
    return hasWholeOutline(
      createText({ text }),
      ids.map((id, firstCharacter) => ({ ...place, id, firstCharacter })),
    );
  };
  expect([isWhole('=>', empty, arrow), isWhole('日=', empty, equals)]).toEqual([true, false]);
});

// These characters have no shape of their own, so a glyph without an outline must not count as a
// gap in the text.
test.each(['soft\u00adhyphen', 'zero\u200bwidth', 'word\u2060joiner', '\u200eleft', 'x\u200dy'])(
  'the outline of %j is whole, though fonts lack what nobody sees',
  (text) => {
    const node = createText({ text });
    expect(hasWholeOutline(node, layoutGlyphs(node, set({ text }), text, 0) ?? [])).toBe(true);
  },
);
