/*
 * Sets the marker of a list item as a left-to-right paragraph of its own and works out how far the
 * item stands in. The marker takes the node's settings with the style of the list laid over them,
 * and is measured at once in unbounded width. Its position starts at zero, for the block layout to
 * fill in. The paragraph belongs to whoever receives it and is released together with its block.
 */
import type { CharacterStyle, DesignNode, ListMarker } from '#design/scene';
import { fontGlyphs } from '../../fonts/sharedFonts';
import { buildShapedParagraph } from '../shaping/buildShapedParagraph';
import { fontOf } from '../shaping/shapedTextStyle';
import type { TextContext, TextLook } from '../TextContext';
import { DEFAULT_FONT_SIZE, UNBOUNDED_WIDTH } from '../textLimits';
import type { ListMarkerText } from './TextBlock';

/** A list item, and the style in which its list begins. */
export interface ListedItem extends Pick<ListMarker, 'marker' | 'listType' | 'level'> {
  readonly style: CharacterStyle;
  /** How many digits the largest number of the outermost lists has. */
  readonly digits: number;
}

/** Sets a list item's bullet or number. `inset` is how far the item stands in. */
export function buildListMarker(
  context: TextContext,
  node: DesignNode,
  look: TextLook,
  { style, digits, ...item }: ListedItem,
): { marker: ListMarkerText; inset: number } {
  // A size of 0 is passed over like a missing one.
  const em = style.fontSize || node.fontSize || DEFAULT_FONT_SIZE;
  const face = fontOf(node, style);
  const isNumber = item.listType === 'ORDERED';
  const features = style.fontFeatures ?? node.fontFeatures;
  // A `lineHeight` key in the style wins even when it holds no value: null then stands in place of
  // the node's height. The node's style runs are replaced because their offsets count in its text,
  // not in the marker.
  const paragraph = buildShapedParagraph(
    context,
    {
      ...node,
      text: item.marker,
      fontSize: em,
      fontFamily: face.family,
      fontWeight: face.weight,
      italic: face.italic,
      letterSpacing: style.letterSpacing ?? node.letterSpacing,
      lineHeight: 'lineHeight' in style ? (style.lineHeight ?? null) : node.lineHeight,
      fontVariations: style.fontVariations ?? node.fontVariations,
      textLanguage: style.textLanguage ?? node.textLanguage,
      // Figures of one width keep the numbers of a list in line.
      fontFeatures: isNumber ? [...features, { tag: 'TNUM', enabled: true }] : features,
      styleRuns: style.fills ? [{ start: 0, length: item.marker.length, style: { fills: style.fills } }] : [],
      textCase: 'ORIGINAL',
      textDirection: 'LTR',
      textAlignHorizontal: 'LEFT',
    },
    look,
    { truncation: {} },
  );
  // The width and the baseline below can be read only after a layout.
  paragraph.layout(UNBOUNDED_WIDTH);
  const width = paragraph.getLongestLine();
  const [{ baseline }] = paragraph.getLineMetrics();
  const extraDigits = isNumber ? Math.max(0, digits - 1) : 0;
  // At level 2 without hanging lists there are 2 steps. With an em of 20, three-digit numbers and
  // digits 12 wide, the inset is 2 × 1.5 × 20 + 2 × 12 = 84.
  const steps = item.level - (node.hangingList ? 1 : 0);
  return {
    marker: {
      paragraph,
      width,
      baseline,
      kind: isNumber ? 'number' : 'bullet',
      em,
      face,
      x: 0,
      y: 0,
      lineNumber: 0,
    },
    inset: steps * 1.5 * em + extraDigits * digitWidth(face, em),
  };
}

function digitWidth({ family, style }: ListMarkerText['face'], em: number): number {
  const digit = fontGlyphs.glyphOutlineProvider(family, style)?.glyphOf('0');
  // Falls back to 0.6 em when the font or its zero can't be found, and also when the width comes
  // back as 0.
  return (digit && fontGlyphs.glyphAdvanceWidth(family, style, digit, em)) || 0.6 * em;
}
