import type { DesignNode } from '#design/scene';

/** The font of a text in the words of browsers. */
export function cssFont({ fontFamily, fontSize, fontWeight, italic }: DesignNode): string {
  return `${italic ? 'italic ' : ''}${fontWeight} ${fontSize}px ${JSON.stringify(fontFamily)}`;
}
