/*
 * Checks text outlines against expected reasons, against the letter places of the drawing library
 * and against baselines worked out by hand. The fonts are loaded once, before any test runs, and
 * each test makes its own text node. Only the comparison with the drawing library needs the loaded
 * context; the outline functions take just a node.
 */
import { expect, test } from 'vitest';
import { type DesignNode, SceneGraph } from '#design/scene';
import { loadDrawingLibrary } from '#platform/drawing';
import { buildParagraph } from '../paragraph/buildParagraph';
import { layoutGlyphs } from '../paragraph/decorations/layoutGlyphs';
import { loadTestFonts } from '../testing';
import { textOutlineSupport, textToGlyphOutlines } from './textToGlyphOutlines';

const context = loadTestFonts(await loadDrawingLibrary());

function createText(fields: Partial<DesignNode>): DesignNode {
  const graph = new SceneGraph();
  return graph.createNode('TEXT', graph.getPages()[0].id, { fontSize: 15, width: 200, ...fields });
}

test.each<[string, Partial<DesignNode>, string | undefined]>([
  ['plain text', { text: 'Привіт' }, undefined],
  ['no text', { text: '' }, 'empty-text'],
  ['Hebrew', { text: 'a שלום' }, 'complex-script'],
  ['a font that isn’t there', { text: 'a', fontFamily: 'Nowhere' }, 'missing-font'],
  ['emoji', { text: '😀' }, 'missing-glyph'],
])('%s as outlines', (_, fields, reason) => {
  expect(textOutlineSupport(createText(fields))).toEqual(reason ? { supported: false, reason } : { supported: true });
});

test('letters stand where the drawing library sets them, wrapped and aligned', () => {
  // The expected height of 54 is three lines of ceil(15 × 1.2) = 18. The bold run covers
  // characters 13 to 16 and makes `linesOf` take `splitStyledLines`.
  const node = createText({
    text: 'Wavy letters BOLD ones and some more',
    width: 120,
    height: 100,
    textAlignHorizontal: 'RIGHT',
    styleRuns: [{ start: 13, length: 4, style: { fontWeight: 700 } }],
  });
  const layout = buildParagraph(context, node);
  const expected = layoutGlyphs(node, layout, node.text, 0)
    ?.filter(({ firstCharacter = 0 }) => node.text[firstCharacter] !== ' ')
    .map(({ x }) => x);
  // The places are plain numbers by now, so the paragraph can go before the outlines are made.
  layout.delete();
  const outlines = textToGlyphOutlines(node);
  const places = outlines?.glyphs.filter(({ commands }) => commands.length).map(({ x }) => x);
  expect(places?.length).toBe(expected?.length);
  // Walks only the places that were found, so the counts have to be compared first.
  for (const [k, x] of (places ?? []).entries()) expect(Math.abs(x - (expected?.[k] ?? 0))).toBeLessThanOrEqual(1);
  expect(outlines?.height).toBe(54);
});

test('a text that is higher than its node stands out on both sides when it is centred', () => {
  // Three lines of 20 in a height of 20 are 40 too high, half of it above: the top is −20, and the
  // baselines are −20 + 20, −20 + 40 and −20 + 60.
  const outlines = textToGlyphOutlines(
    createText({ text: 'a\nb\nc', lineHeight: 20, height: 20, textAlignVertical: 'CENTER' }),
  );
  expect(outlines?.glyphs.map(({ y }) => y)).toEqual([0, 20, 40]);
});
