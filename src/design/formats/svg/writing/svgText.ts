import { type CharacterStyle, type DesignNode, roundTo, type TextDecoration } from '#design/scene';
import { resolveTextDirection } from '#design/text';
import { makeSvgElement, type SvgAttributes, type SvgElement } from './SvgElement';
import type { SvgExportContext } from './SvgExportContext';
import { svgFill } from './svgPaints';

/** A text as live characters, on one line: other programs have their own fonts and break it elsewhere. */
export function svgTextElement(context: SvgExportContext, node: DesignNode): SvgElement {
  const { text, fontSize, styleRuns, textAlignHorizontal, width } = node;
  const isRightToLeft = resolveTextDirection(node) === 'RTL';
  const isAtEnd = textAlignHorizontal === (isRightToLeft ? 'LEFT' : 'RIGHT');
  const isCentered = textAlignHorizontal === 'CENTER';
  const fill = svgFill(
    context,
    node.fills.find(({ visible }) => visible),
    node,
  );
  const attrs: SvgAttributes = {
    x: isCentered ? roundTo(width / 2, 2) : isAtEnd ? roundTo(width, 2) : 0,
    y: fontSize || 14,
    ...fontAttributes(node),
    ...fill,
    direction: isRightToLeft ? 'rtl' : null,
    'text-anchor': isCentered ? 'middle' : isAtEnd ? 'end' : null,
    'xml:space': 'preserve',
  };
  const pieces: (SvgElement | string)[] = [];
  let end = 0;
  for (const { start, length, style } of styleRuns) {
    if (start > end) pieces.push(text.slice(end, start));
    pieces.push(makeSvgElement('tspan', runAttributes(context, node, style), text.slice(start, start + length)));
    end = start + length;
  }
  if (end < text.length) pieces.push(text.slice(end));
  return makeSvgElement('text', attrs, ...pieces);
}

function runAttributes(context: SvgExportContext, node: DesignNode, style: CharacterStyle): SvgAttributes {
  const solid = style.fills?.find(({ type, visible }) => type === 'SOLID' && visible);
  return { ...fontAttributes(style), ...svgFill(context, solid, node) };
}

function fontAttributes(style: CharacterStyle): SvgAttributes {
  const { fontFamily, fontSize, fontWeight = 400, italic, textDecoration = 'NONE', letterSpacing } = style;
  return {
    'font-family': fontFamily || null,
    'font-size': fontSize || null,
    'font-weight': fontWeight === 400 ? null : fontWeight,
    'font-style': italic ? 'italic' : null,
    'text-decoration': decorations[textDecoration],
    'letter-spacing': letterSpacing ? roundTo(letterSpacing, 2) : null,
  };
}

const decorations: Readonly<Record<TextDecoration, string | null>> = {
  NONE: null,
  UNDERLINE: 'underline',
  STRIKETHROUGH: 'line-through',
};
