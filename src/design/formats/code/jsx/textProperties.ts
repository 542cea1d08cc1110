/*
 * Describes the type of a text: font, alignment, spacing, decoration and the way its box resizes.
 * Whole texts are compared with the usual values and say only what differs, while runs pass the
 * few fields that they set. Both meet in `decorationProperties`, which takes a partial style for
 * that reason.
 */
import { isDeepEqual } from '#basics';
import {
  type CharacterStyle,
  colorToHexAlpha,
  createDesignNode,
  DEFAULT_FONT_FAMILY,
  type DesignNode,
  resolveTextDirection,
} from '#design/scene';
import { type JsxProperties, when } from './JsxProperties';
import { isPlainColor, paintValue } from './paintValues';

/** What a text says of its letters, lines and paragraphs. */
export function textProperties(node: DesignNode): JsxProperties {
  const { fontSize, fontFamily, fontWeight, maxLines, textTruncation } = node;
  const lower = (value: string, usual: string) => when(value !== usual, value.toLowerCase());
  // Negative distances are kept, which matters for tight letter spacing.
  const unlessZero = (value: number) => when(value !== 0, value);
  // The numbers 14 and 400 are the usual size and weight, so they go unsaid. `truncate` is written
  // only without a line limit; with one, `maxLines` stands alone.
  return {
    size: when(fontSize !== 14, fontSize),
    font: when(fontFamily !== '' && fontFamily !== DEFAULT_FONT_FAMILY, fontFamily),
    weight: when(fontWeight !== 400, weightValue(fontWeight)),
    dir: when(resolveTextDirection(node) === 'RTL', 'rtl'),
    italic: when(node.italic, true),
    textAlign: lower(node.textAlignHorizontal, 'LEFT'),
    textAlignVertical: lower(node.textAlignVertical, 'TOP'),
    lineHeight: node.lineHeight ?? undefined,
    letterSpacing: unlessZero(node.letterSpacing),
    textDecoration: lower(node.textDecoration, 'NONE'),
    ...decorationProperties(node, differentDecorations(node)),
    textCase: lower(node.textCase, 'ORIGINAL'),
    maxLines: maxLines ?? undefined,
    truncate: when(textTruncation === 'ENDING' && maxLines === null, true),
    paragraphSpacing: unlessZero(node.paragraphSpacing),
    listSpacing: unlessZero(node.listSpacing),
    paragraphIndent: unlessZero(node.paragraphIndent),
    hangingList: when(node.hangingList, true),
  };
}

/** How the box follows the text, where its other properties don't say that already. */
export function autoResizeProperty({ textAutoResize }: DesignNode, hasWidth: boolean): JsxProperties {
  // A text with a width is expected to grow in height, and one without to grow both ways. So
  // `HEIGHT` beside `w="fill"` prints nothing, whereas `NONE` beside a width prints `none`.
  const implied = hasWidth ? 'HEIGHT' : 'WIDTH_AND_HEIGHT';
  return { textAutoResize: when(textAutoResize !== implied, autoResizeValues[textAutoResize]) };
}

const autoResizeValues = { NONE: 'none', WIDTH_AND_HEIGHT: 'width', HEIGHT: 'height', TRUNCATE: 'truncate' } as const;

export function weightValue(weight: number): string | number {
  // Weights without a word stay numbers: 700 gives `bold`, 600 stays 600.
  return { 700: 'bold', 500: 'medium' }[weight] ?? weight;
}

const decorationFields = [
  'textDecorationStyle',
  'textDecorationFills',
  'textDecorationThickness',
  'textUnderlineOffset',
  'textDecorationSkipInk',
] as const;

/**
 * A fresh text that supplies the default decoration values. It is made once, belongs to no graph
 * and is only read.
 */
const newText = createDesignNode(() => '', 'TEXT');

/**
 * Keeps just the fields that differ from a new text, in the form of a run's style, so that an
 * untouched text says nothing about its decoration.
 */
function differentDecorations(node: DesignNode): CharacterStyle {
  const fields = decorationFields.filter((field) => !isDeepEqual(node[field], newText[field]));
  return Object.fromEntries(fields.map((field) => [field, node[field]]));
}

/** The details of a line under or through the letters, as far as the style says them. */
export function decorationProperties(node: DesignNode, style: CharacterStyle): JsxProperties {
  const [fill] = style.textDecorationFills ?? [];
  // A plain colour becomes hex text, anything else a call from `paintValue`. An empty list of
  // fills leaves this undefined and is written as `currentColor`; a style without the list says
  // nothing.
  const color = fill && (isPlainColor(fill) ? colorToHexAlpha(fill.color) : paintValue(node, fill));
  // Null means automatic and is written out, undefined means unsaid, and 0 passes through as a
  // number.
  const length = (value: number | null | undefined) => (value === null ? 'auto' : value);
  return {
    textDecorationStyle: style.textDecorationStyle?.toLowerCase(),
    textDecorationColor: style.textDecorationFills && (color ?? 'currentColor'),
    textDecorationThickness: length(style.textDecorationThickness),
    textUnderlineOffset: length(style.textUnderlineOffset),
    textDecorationSkipInk: style.textDecorationSkipInk,
  };
}
