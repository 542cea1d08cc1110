/*
 * Checks that a saved Arabic letter is reported when its outline came from another font under the
 * same glyph number, and left alone when the outline is the right one. The letter is saved at size
 * 13.7 but compared at size 1, so a match must not depend on size.
 */
import { expect, test } from 'vitest';
import { pathCommandsToGeometryBlob, SceneGraph, type TextGlyph } from '#design/scene';
import { loadDrawingLibrary } from '#platform/drawing';
import { fontGlyphs, fontManager } from '../../fonts/sharedFonts';
import { loadTestFonts } from '../../testing';
import { textsWithMistakenLetters } from './mistakenLetters';

loadTestFonts(await loadDrawingLibrary());

/** A lone letter as it was saved, with the outline that a family has under the number of the Arabic one. */
function storedLetter(family: string, text: string, fontSize: number): TextGlyph {
  const [glyph] = fontGlyphs.glyphOutlineProvider('Noto Naskh Arabic', 'Regular')?.glyphsOf('و', []) ?? [];
  const outline = fontGlyphs.glyphOutlineProvider(family, 'Regular')?.outline(glyph, fontSize) ?? [];
  return {
    commandsBlob: pathCommandsToGeometryBlob(outline, fontSize),
    x: 0,
    y: 20,
    fontSize,
    firstCharacter: text.indexOf('و'),
  };
}

test.each([
  ['a Latin letter in place of an Arabic one', 'Inter', 'شاي و', true],
  ['the right letter', 'Noto Naskh Arabic', 'شاي و', false],
])('%s in a saved text is told from others', (_, family, text, isMistaken) => {
  const graph = new SceneGraph();
  const node = graph.createNode('TEXT', graph.getPages()[0].id, {
    text,
    fontSize: 13.7,
    derivedTextGlyphs: [storedLetter(family, text, 13.7)],
  });
  // A mistake is only found by way of a further font that covers the letter; this names one for
  // the fallback chain.
  fontManager.setArabicFallbackFamily('Noto Naskh Arabic');
  expect(textsWithMistakenLetters([node])).toEqual(isMistaken ? [node] : []);
});
