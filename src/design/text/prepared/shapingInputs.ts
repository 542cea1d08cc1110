import type { DesignNode, NodeField } from '#design/scene';

/** The values that a text's letters and their places follow from. Two texts with the very same ones are set alike. */
export type ShapingInputs = readonly unknown[];

/** A text that is cut off also follows its own size, as does one that is drawn. */
export function shapingInputs(node: DesignNode, isDrawn = false): ShapingInputs {
  const inputs: unknown[] = shapingFields.map((field) => node[field]);
  if (isDrawn || node.textTruncation === 'ENDING') inputs.push(node.width, node.height);
  return inputs;
}

export function hasSameInputs(one: ShapingInputs, other: ShapingInputs): boolean {
  return one.length === other.length && one.every((value, index) => value === other[index]);
}

const shapingFields = [
  'text',
  'fontFamily',
  'fontSize',
  'fontWeight',
  'italic',
  'styleRuns',
  'fontVariations',
  'fontFeatures',
  'textLanguage',
  'textDirection',
  'textCase',
  'letterSpacing',
  'lineHeight',
  'textAlignHorizontal',
  'leadingTrim',
  'textDecoration',
  'textDecorationStyle',
  'textDecorationThickness',
  'textDecorationFills',
  'textDecorationSkipInk',
  'textUnderlineOffset',
  'textTruncation',
  'maxLines',
  'textParagraphs',
  'listSpacing',
  'paragraphSpacing',
  'paragraphIndent',
  'hangingList',
  'textAutoResize',
] as const satisfies readonly NodeField[];
