/*
 * Collects the fallback kinds for one text node by walking its characters and asking, for each,
 * which script it belongs to and whether the font styled at that place lacks it. Chinese
 * characters whose language names no variant are held apart until the end, where they add a single
 * kind together.
 */
import type { DesignNode } from '#design/scene';
import { styleAt } from '../../styles/styleAt';
import { DEFAULT_FONT_FAMILY } from '../fontKeys';
import { fontStyleName } from '../fontStyles';
import { fontGlyphs } from '../sharedFonts';
import type { FallbackKind } from './fallbackSpec';
import { cjkVariantForLanguage, languageAt, scriptOfCharacter } from './scripts';

/** The scripts that a text's own fonts lack. Chinese characters without a language are all of one kind. */
export function fallbackScriptsForText(node: DesignNode): FallbackKind[] {
  const scripts = new Set<FallbackKind>();
  const ofUnknownLanguage = new Set<FallbackKind>();
  let index = 0;
  for (const character of node.type === 'TEXT' ? node.text : '') {
    const language = languageAt(node, index);
    const script = scriptOfCharacter(character, language);
    const { family, style } = fontAtIndex(node, index);
    // Counts UTF-16 units while the loop goes by code points, so U+1F600 moves it by 2. It has to
    // move before the `continue` below, or later characters would be looked up in the wrong style
    // run.
    index += character.length;
    if (!script || fontGlyphs.glyphCoverage(family, style, character) !== 'missing') continue;
    const isUnsure = (script === 'cjk-sc' || script === 'cjk-tc') && !cjkVariantForLanguage(language);
    (isUnsure ? ofUnknownLanguage : scripts).add(script);
  }
  // One traditional character decides for all the unsure ones: a mix of both kinds adds only
  // "cjk-tc".
  if (ofUnknownLanguage.size) scripts.add(ofUnknownLanguage.has('cjk-tc') ? 'cjk-tc' : 'cjk-sc');
  return [...scripts];
}

/** The font in which a character of a text is wanted. */
function fontAtIndex({ styleRuns, ...node }: DesignNode, index: number): { family: string; style: string } {
  const { fontFamily, fontWeight, italic } = { ...node, ...styleAt(styleRuns, index) };
  return { family: fontFamily || DEFAULT_FONT_FAMILY, style: fontStyleName(fontWeight, italic) };
}
