import { type CharacterStyle, type DesignNode, TEXT_STYLE_PROPERTIES } from '#design/scene';

/** The fields that a character of a text can have of its own and that change how it looks. */
export const textStyleRunKeys = [
  'fontFamily',
  'fontWeight',
  'italic',
  'fontSize',
  'letterSpacing',
  'lineHeight',
  'fills',
  'textDecoration',
  'textDecorationStyle',
  'textDecorationThickness',
  'textDecorationFills',
  'textDecorationSkipInk',
  'textUnderlineOffset',
  'fontFeatures',
  'textCase',
] as const satisfies readonly (keyof CharacterStyle & keyof DesignNode)[];

export const styleRunFieldKeys = [
  ...textStyleRunKeys,
  'hyperlink',
  'textStyleId',
  'fillStyleId',
  'boundVariables',
] as const;

/** What can be said of every character of a text. */
export type FullCharacterStyle = Pick<DesignNode, (typeof textStyleRunKeys)[number]> &
  Pick<CharacterStyle, 'hyperlink' | 'textStyleId' | 'fillStyleId' | 'boundVariables'>;

/** The style of all characters that have none of their own. */
export function baseTextStyle(node: DesignNode): FullCharacterStyle {
  const style = Object.fromEntries(textStyleRunKeys.map((key) => [key, node[key]]));
  return {
    ...(style as Pick<DesignNode, (typeof textStyleRunKeys)[number]>),
    textStyleId: node.textStyleId,
    fillStyleId: node.fillStyleId,
    boundVariables: Object.fromEntries(
      Object.entries(node.boundVariables).filter(([field]) => textStyleProperties.has(field)),
    ),
  };
}

const textStyleProperties: ReadonlySet<string> = new Set(TEXT_STYLE_PROPERTIES);
