import type { DesignNode } from '#design/scene';

/** The values of a text that the letters of each of its paragraphs follow from. */
export function paragraphInputs(node: DesignNode): readonly unknown[] {
  // Many texts are asked for these at once, and fields that a list names are read more slowly.
  return [
    node.fontFamily,
    node.fontSize,
    node.fontWeight,
    node.italic,
    node.fontVariations,
    node.fontFeatures,
    node.textLanguage,
    node.textDirection,
    node.textCase,
    node.letterSpacing,
    node.lineHeight,
    node.textAlignHorizontal,
    node.leadingTrim,
    node.hangingList,
  ];
}
