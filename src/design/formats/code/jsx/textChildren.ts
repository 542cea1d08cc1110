/*
 * Turns the characters of a text node into JSX children: bare text, spans for letters with a style
 * of their own, or one paragraph element for each line. `characterStyles` first reduces the
 * overlapping style runs to one record per character, and makes equal styles the same object. The
 * later steps rely on that and compare styles by identity, with `plainStyle` standing for no
 * difference from the text.
 */
import { isDeepEqual } from '#basics';
import {
  type CharacterStyle,
  type DesignNode,
  getParagraph,
  hasParagraphSpacing,
  MAX_LIST_INDENT,
  PARAGRAPH_SPACING_KEYS,
  splitLines,
  type TextParagraph,
} from '#design/scene';
import { textStyleRunKeys } from '#design/text';
import { jsxAst } from '../syntax/jsxAst';
import type { SyntaxNode } from '../syntax/SyntaxNode';
import { type JsxProperties, jsxAttributes, when } from './JsxProperties';
import { fillProperties } from './paintValues';
import { decorationProperties, weightValue } from './textProperties';

/** What stands in a text's element. */
export interface TextContent {
  readonly children: readonly SyntaxNode[];
  /** Whether it stays on the line of its tag. */
  readonly inline: boolean;
}

export function textChildren(node: DesignNode, depth: number): TextContent {
  const { text, textParagraphs } = node;
  const styles = characterStyles(node);
  const lines = splitLines(text).map((line, k) => ({
    ...line,
    paragraph: ownParagraph(node, getParagraph(textParagraphs, k)),
  }));
  // One line with a list or a distance of its own is enough to turn every line into a `Paragraph`,
  // plain ones included. Otherwise the line breaks stay inside the text.
  if (lines.some(({ paragraph }) => paragraph.listType !== 'NONE' || hasParagraphSpacing(paragraph))) {
    const children = lines.map(({ start, end, paragraph }) => {
      const attributes = jsxAttributes(paragraphProperties(paragraph));
      return jsxAst.element('Paragraph', attributes, runElements(node, styles, start, end), depth + 1, true);
    });
    return { children, inline: false };
  }
  // An empty text has no styles, so it passes this check too and gets no children.
  if (styles.every((style) => style === plainStyle)) return { children: text ? [jsxAst.text(text)] : [], inline: true };
  return { children: runElements(node, styles, 0, text.length), inline: true };
}

/** Without the distances that it has in common with its text. */
function ownParagraph(node: DesignNode, paragraph: TextParagraph): TextParagraph {
  // A distance equal to the text's own is removed, so it doesn't count as paragraph spacing and
  // isn't repeated on each paragraph.
  const shared = new Set<string>(PARAGRAPH_SPACING_KEYS.filter((key) => paragraph[key] === node[key]));
  const { listType, indentation } = paragraph;
  return {
    ...Object.fromEntries(Object.entries(paragraph).filter(([key]) => !shared.has(key))),
    listType,
    indentation,
  };
}

function paragraphProperties({ listType, indentation, ...spacing }: TextParagraph): JsxProperties {
  // Levels above the limit are cut to it. Level 1 goes unsaid, as a list starts there.
  const level = Math.min(indentation, MAX_LIST_INDENT);
  const list = { list: listType === 'ORDERED' ? 'ordered' : 'unordered', level: when(level > 1, level) };
  return {
    ...(listType !== 'NONE' && list),
    spacing: spacing.paragraphSpacing,
    listSpacing: spacing.listSpacing,
    indent: spacing.paragraphIndent,
  };
}

/** Code has no word for the features of fonts. */
const styleFields = textStyleRunKeys.filter((field) => field !== 'fontFeatures');

/**
 * Compared by identity, so an equal empty record made elsewhere wouldn't count as plain.
 */
const plainStyle: CharacterStyle = {};

/** What each character has otherwise than its text. Those that share a style share its record. */
function characterStyles(node: DesignNode): readonly CharacterStyle[] {
  const styles = Array<CharacterStyle>(node.text.length).fill(plainStyle);
  for (const { start, length, style } of node.styleRuns) {
    // Undefined fields are dropped, so that a later run doesn't wipe out what an earlier one set.
    // Null is a value and stays.
    const said = styleFields.filter((field) => style[field] !== undefined).map((field) => [field, style[field]]);
    const link = style.hyperlink?.type === 'URL' && { hyperlink: style.hyperlink };
    const own = { ...Object.fromEntries(said), ...link };
    // Remembers the last merge: neighbours that shared a record before the run share the merged
    // one afterwards. With bold on characters 0 to 2 and italic on 2 and 3, character 2 gets both,
    // and character 3 gets a new record with italic alone.
    let [before, after] = [plainStyle, own];
    // A run that reaches past the end of the text is cut off there.
    for (let k = start; k < Math.min(start + length, styles.length); k++) {
      if (styles[k] !== before) [before, after] = [styles[k], { ...styles[k], ...own }];
      styles[k] = after;
    }
  }
  // Maps each merged record to its reduced form. The plain style is in it from the start, so a run
  // that repeats the text's own values ends up as `plainStyle` itself, and no span is made for it.
  const known = new Map<CharacterStyle, CharacterStyle>([[plainStyle, plainStyle]]);
  return styles.map((style) => {
    let own = known.get(style);
    if (!own) {
      const different = differentFields(node, style);
      own = [...known.values()].find((each) => isDeepEqual(each, different)) ?? different;
      known.set(style, own);
    }
    return own;
  });
}

/**
 * A link is kept without a comparison; other fields only where they differ from the text's.
 */
function differentFields(node: DesignNode, style: CharacterStyle): CharacterStyle {
  const isDifferent = ([field, value]: [string, unknown]) =>
    field === 'hyperlink' || !isDeepEqual(value, node[field as keyof DesignNode]);
  return Object.fromEntries(Object.entries(style).filter(isDifferent));
}

/** Characters that look alike in one piece each. */
function runElements(node: DesignNode, styles: readonly CharacterStyle[], start: number, end: number): SyntaxNode[] {
  const elements: SyntaxNode[] = [];
  for (let from = start, to = start; from < end; from = to) {
    const style = styles[from];
    while (to < end && styles[to] === style) to++;
    const text = jsxAst.inlineText(node.text.slice(from, to));
    const isPlain = style === plainStyle;
    elements.push(isPlain ? text : jsxAst.element('Span', jsxAttributes(spanProperties(node, style)), [text], 0, true));
  }
  return elements;
}

function spanProperties(node: DesignNode, style: CharacterStyle): JsxProperties {
  const { fontSize, fontFamily, fontWeight, italic, fills, lineHeight, letterSpacing, hyperlink } = style;
  // An undefined field leaves its attribute out, while a null line height is written as `auto`,
  // since it overrides the height that the text has.
  return {
    size: fontSize,
    font: fontFamily,
    weight: fontWeight === undefined ? undefined : weightValue(fontWeight),
    italic,
    ...(fills && fillProperties(node, fills, 'color')),
    lineHeight: lineHeight === null ? 'auto' : lineHeight,
    letterSpacing,
    textDecoration: style.textDecoration?.toLowerCase(),
    ...decorationProperties(node, style),
    textCase: style.textCase?.toLowerCase(),
    href: hyperlink?.value,
  };
}
