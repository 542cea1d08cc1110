import { graphemeBoundary } from './graphemes';

export function hasEmoji(text: string): boolean {
  return /\p{Emoji_Presentation}|\uFE0F/u.test(text);
}

/** The emoji that begins at a place of a text, with all that is joined to it to one picture. */
export function emojiAt(text: string, start = -1): string | undefined {
  if (start < 0 || start >= text.length || graphemeBoundary(text, start + 1, -1) !== start) return undefined;
  const character = text.slice(start, graphemeBoundary(text, start, 1));
  return /\p{Emoji_Presentation}(?!\uFE0E)|\uFE0F/u.test(character) ? character : undefined;
}
