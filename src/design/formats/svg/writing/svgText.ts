import {
  type CharacterStyle,
  type DesignNode,
  listMarkers,
  resolveTextDirection,
  roundTo,
  splitLines,
  type TextDecoration,
  type TextGlyph,
} from '#design/scene';
import { cutsOffLines, displayedTextInRange } from '#design/text';
import { storedGlyphBaselines } from '../../fig/writing/text/storedGlyphBaselines';
import { directionMarks } from './directionMarks';
import { makeSvgElement, type SvgAttributes, type SvgChild, type SvgElement } from './SvgElement';
import type { SvgExportContext, TextLine } from './SvgExportContext';
import { svgFill, svgStroke } from './svgPaints';

/** A text as live characters, broken where the design breaks it as far as that is known: other programs have their own fonts. */
export function svgTextElement(context: SvgExportContext, node: DesignNode): SvgElement {
  const { textAlignHorizontal, width, letterSpacing } = node;
  const isRightToLeft = resolveTextDirection(node) === 'RTL';
  // Left and right are the sides where lines begin and end, and so is an anchor.
  const isAtEnd = textAlignHorizontal === 'RIGHT';
  const isCentered = textAlignHorizontal === 'CENTER';
  const isAtRight = isRightToLeft !== isAtEnd;
  const fill = svgFill(
    context,
    node.fills.find(({ visible }) => visible),
    node,
  );
  // An anchor counts the spacing behind the last letter.
  const end = isAtEnd || isCentered ? width + letterSpacing : width;
  const aligned = isCentered ? end / 2 : isAtRight ? end : undefined;
  const letters = lettersOnPath(context, node);
  if (letters) {
    const look = {
      ...ownFontAttributes({ ...node, letterSpacing: 0 }),
      fill: 'none',
      ...fill,
      ...textStroke(context, node),
      direction: 'ltr',
    };
    return makeSvgElement('text', { ...look, 'xml:space': 'preserve' }, ...letters);
  }
  const lines = linesOf(context, node);
  // The other lines would take over the first one's.
  const isSpaced = lines.some(({ wordSpacing }) => wordSpacing);
  const markers = isRightToLeft ? [] : markersOf(node, lines);
  const marks = lines.length + markers.length > 1 ? directionMarks(node, lines) : [];
  const placed = lines.map(({ x, y, start, end, wordSpacing = 0, ending = '' }, k) => {
    const { before, behind } = marks[k] ?? { before: '', behind: '' };
    const around = [before, ...textPieces(context, node, start, end), ending + behind];
    return {
      place: {
        x: roundTo(aligned ?? x, 2),
        y: roundTo(y, 2),
        'word-spacing': isSpaced ? roundTo(wordSpacing, 2) : null,
      },
      pieces: around.filter((piece) => piece !== ''),
    };
  });
  const [first, ...others] = placed;
  const attrs: SvgAttributes = {
    ...first.place,
    ...ownFontAttributes(linesAreApart(node) ? { ...node, textDecoration: 'NONE' } : node),
    fill: 'none',
    ...fill,
    ...textStroke(context, node),
    direction: isRightToLeft ? 'rtl' : 'ltr',
    'text-anchor': isCentered ? 'middle' : isAtEnd ? 'end' : null,
    'xml:space': 'preserve',
  };
  const below = others.map(({ place, pieces }) => makeSvgElement('tspan', place, ...pieces));
  return makeSvgElement('text', attrs, ...first.pieces, ...below, ...markers);
}

/**
 * The letters of a text on a path, each turned in its place; nothing for other texts, and where it isn't known which letter shows which character.
 * Lists of places in one element would do, but browsers don't agree on how emoji count there.
 */
function lettersOnPath(context: SvgExportContext, node: DesignNode): readonly SvgElement[] | undefined {
  const { text, textPathData, derivedTextGlyphs } = node;
  const glyphs = (derivedTextGlyphs ?? []).flatMap(({ firstCharacter: start, ...glyph }) =>
    start === undefined ? [] : { ...glyph, start },
  );
  if (!textPathData || !glyphs.length || glyphs.length !== derivedTextGlyphs?.length) return undefined;
  glyphs.sort((one, other) => one.start - other.start);
  return glyphs.map(({ x, y, rotation = 0, start }, k) => {
    const place = { x: roundTo(x, 2), y: roundTo(y, 2), rotate: roundTo((-rotation * 180) / Math.PI, 2) };
    return makeSvgElement('tspan', place, ...textPieces(context, node, start, glyphs[k + 1]?.start ?? text.length));
  });
}

/** Whether a text has more lines than its box shows. */
export function isCutOff(context: SvgExportContext, node: DesignNode): boolean {
  return cutsOffLines(node) && linesOf(context, node).some(({ y }) => y + 0.2 * node.fontSize > node.height + 1);
}

/** The bullets and numbers of its lists, each in front of its line. */
function markersOf(node: DesignNode, lines: readonly TextLine[]): readonly SvgElement[] {
  return listMarkers(node.text, node.textParagraphs).flatMap(({ start, marker }) => {
    const line = lines.find((each) => each.start === start);
    const place = line && { x: roundTo(line.x - 0.4 * node.fontSize, 2), y: roundTo(line.y, 2), 'text-anchor': 'end' };
    return place ? [makeSvgElement('tspan', place, marker)] : [];
  });
}

/** A line under a whole text can't be taken from some of its characters, so each piece has its own. */
function linesAreApart({ textDecoration, styleRuns }: DesignNode): boolean {
  return (
    textDecoration !== 'NONE' &&
    styleRuns.some(({ style }) => (style.textDecoration ?? textDecoration) !== textDecoration)
  );
}

/** A stroke around the letters is one twice as wide behind them. */
function textStroke(context: SvgExportContext, node: DesignNode): SvgAttributes {
  const stroke = node.strokes.find(({ visible }) => visible);
  if (stroke?.align !== 'OUTSIDE') return svgStroke(context, node);
  const wide = { ...node, strokes: [{ ...stroke, weight: 2 * stroke.weight }] };
  return { ...svgStroke(context, wide), 'paint-order': 'stroke' };
}

/** As the letters stand that were drawn last, or else one below the other. There is at least one. */
function linesOf({ outlines }: SvgExportContext, node: DesignNode): readonly TextLine[] {
  const { text, fontSize, lineHeight, derivedTextGlyphs, textAlignHorizontal, textTruncation } = node;
  const stored = derivedTextGlyphs?.length && text ? storedLines(node, derivedTextGlyphs) : undefined;
  // Letters don't tell where a text is cut off, and in some files not how far apart words were moved.
  const isSpaced = (line: TextLine) => textAlignHorizontal !== 'JUSTIFIED' || line.wordSpacing !== undefined;
  const saysAll = textTruncation !== 'ENDING' && stored?.every(isSpaced);
  const lines = saysAll ? stored : (outlines?.lines?.(node) ?? stored);
  if (lines?.length) {
    return lines.map((line) => {
      const { start, end } = line;
      // The space at which a line was broken would move a centred one.
      return end < text.length ? { ...line, end: start + text.slice(start, end).trimEnd().length } : line;
    });
  }
  const size = fontSize || 14;
  return splitLines(text).map((line, k) => ({ ...line, x: 0, y: size + k * (lineHeight ?? Math.ceil(1.2 * size)) }));
}

function storedLines(node: DesignNode, glyphs: readonly TextGlyph[]): readonly TextLine[] {
  const { text, letterSpacing } = node;
  const placed = new Map(glyphs.map((glyph) => [glyph.firstCharacter, glyph]));
  /** All words of a line are equally far apart. */
  const spacingIn = (start: number, end: number) => {
    const space =
      start +
      text
        .slice(start, end)
        .trimEnd()
        .search(/[ \u00a0]/);
    if (space < start) return { wordSpacing: 0 };
    const [glyph, next] = [placed.get(space), placed.get(space + 1)];
    return glyph?.advance && next ? { wordSpacing: next.x - glyph.x - glyph.advance - letterSpacing } : {};
  };
  return storedGlyphBaselines(node, glyphs).baselines.map(
    ({ firstCharacter: start = 0, endCharacter: end = text.length, position: { x = 0, y = 0 } = {} }) => {
      return { start, end, x, y, ...(node.textAlignHorizontal === 'JUSTIFIED' && spacingIn(start, end)) };
    },
  );
}

/** The characters of a line, those with a style of their own in elements. */
function textPieces(context: SvgExportContext, node: DesignNode, from: number, to: number): readonly SvgChild[] {
  const pieces: SvgChild[] = [];
  const textBetween = (start: number, end: number) => displayedTextInRange(node, start, end).replaceAll('\n', '');
  const shared: CharacterStyle = linesAreApart(node) ? { textDecoration: node.textDecoration } : {};
  const plain = (start: number, end: number) => {
    const text = textBetween(start, end);
    return shared.textDecoration ? makeSvgElement('tspan', fontAttributes(shared), text) : text;
  };
  let done = from;
  for (const { start, length, style } of node.styleRuns) {
    const [first, end] = [Math.max(start, from), Math.min(start + length, to)];
    if (first >= end) continue;
    if (first > done) pieces.push(plain(done, first));
    pieces.push(
      makeSvgElement('tspan', runAttributes(context, node, { ...shared, ...style }), textBetween(first, end)),
    );
    done = end;
  }
  if (done < to) pieces.push(plain(done, to));
  return pieces;
}

function runAttributes(context: SvgExportContext, node: DesignNode, style: CharacterStyle): SvgAttributes {
  const solid = style.fills?.find(({ type, visible }) => type === 'SOLID' && visible);
  return { ...ownFontAttributes(style), ...svgFill(context, solid, node) };
}

/** With the usual values, too: a run takes them back of its text's style, and a text of the page's in which the drawing stands. */
function ownFontAttributes(style: CharacterStyle): SvgAttributes {
  return {
    ...fontAttributes(style),
    'font-weight': style.fontWeight,
    'font-style': style.italic === undefined ? null : style.italic ? 'italic' : 'normal',
    'letter-spacing': style.letterSpacing === undefined ? null : roundTo(style.letterSpacing, 2),
  };
}

function fontAttributes(style: CharacterStyle): SvgAttributes {
  const { fontFamily, fontSize, fontWeight = 400, italic, textDecoration = 'NONE', letterSpacing } = style;
  return {
    'font-family': fontFamily ? familyNames(fontFamily) : null,
    'font-size': fontSize || null,
    'font-weight': fontWeight === 400 ? null : fontWeight,
    'font-style': italic ? 'italic' : null,
    'text-decoration': decorations[textDecoration],
    'letter-spacing': letterSpacing ? roundTo(letterSpacing, 2) : null,
  };
}

/** With a kind of letters for whoever doesn't have the font. Browsers pass over a name with a digit at the start of a word, such as “Exo 2”, unless it is quoted. */
function familyNames(family: string): string {
  const isPlain = family.split(' ').every((word) => /^-?[\p{L}_][\p{L}\d_-]*$/u.test(word));
  const name = isPlain ? family : `'${family.replace(/['\\]/g, '\\$&')}'`;
  const kind = monospaced.test(family) ? 'monospace' : serif.test(family) ? 'serif' : 'sans-serif';
  return `${name}, ${kind}`;
}

/** Fonts don't say of which kind they are, but most names do. */
const monospaced = /\b(?:mono|monospace|code|courier|consolas|inconsolata|menlo|monaco)\b/i;
const serif =
  /(?<!sans[ -]?)serif|slab|\b(?:times|georgia|cambria|palatino|garamond|baskerville|bodoni|caslon|didot|playfair|merriweather|lora|cormorant|crimson|spectral|bitter|prata|alegreya)\b(?! sans)/i;

const decorations: Readonly<Record<TextDecoration, string | null>> = {
  NONE: null,
  UNDERLINE: 'underline',
  STRIKETHROUGH: 'line-through',
};
