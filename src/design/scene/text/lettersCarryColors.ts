import type { DesignNode } from '../nodes/DesignNode';
import type { Paint } from '../paints/Paint';
import type { TextGlyph } from './TextGlyph';
import { hasListParagraphs } from './textParagraphs';

/** Whether the letters can show the colours of their characters: these are plain, and it is known which letter shows which. */
export function lettersCarryColors({ derivedTextGlyphs, fills, styleRuns, textParagraphs }: DesignNode): boolean {
  if (!styleRuns.length) return true;
  const isKnown = ({ firstCharacter }: TextGlyph) => firstCharacter !== undefined;
  // Older files paint emoji as such.
  const isPlain = ({ type, blendMode = 'NORMAL' }: Paint) =>
    type === 'EMOJI' || (type === 'SOLID' && blendMode === 'NORMAL');
  return (
    fills.filter(({ visible }) => visible).length === 1 &&
    (hasListParagraphs({ textParagraphs }) ? derivedTextGlyphs?.some(isKnown) : derivedTextGlyphs?.every(isKnown)) ===
      true &&
    styleRuns.every(({ style }) => style.fills?.every(isPlain) ?? true)
  );
}
