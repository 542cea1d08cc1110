import type { DesignNode } from '#design/scene';
import { hasOneFont } from './hasOneFont';

/**
 * Whether the drawing library has to be told that all lines of a text are as high as it says. Where the font lacks letters, but not the spaces between them, it
 * gives each line the room that both fonts want. What is all Chinese or Japanese stands in one font anyway.
 */
export function needsFixedLines(node: DesignNode): boolean {
  const { text, lineHeight, leadingTrim } = node;
  if (lineHeight === null || leadingTrim !== 'NONE' || !hasOneFont(node)) return false;
  return /\p{Lo}/u.test(text) && !chineseOrJapanese.test(text);
}

const chineseOrJapanese = /^[\p{sc=Han}\p{sc=Hiragana}\p{sc=Katakana}\u3000-\u30FF\uFF00-\uFFEF\n]*$/u;
