import type { Paragraph, ParagraphStyle, TextStyle } from 'canvaskit-wasm';
import { type CharacterStyle, type DesignNode, resolveTextDirection } from '#design/scene';
import { releasing } from '#platform/drawing';
import { displayedTextInRange } from '../../displayed/displayedText';
import { EMOJI_FONT_FAMILY } from '../../fonts/fallbacks/fallbackSpec';
import { fontFamilyChain } from '../../fonts/fallbacks/fontFamilyChain';
import type { TextContext, TextLook } from '../TextContext';
import { DEFAULT_FONT_SIZE, type Truncation, truncationOptions } from '../textLimits';
import { ownFill, shapedTextStyle } from './shapedTextStyle';
import { hasTornLetters, unspacedWords } from './unspacedWords';

/** How a paragraph stands in its text. */
export interface ParagraphPlace {
  /** Free space before the first word. */
  readonly firstLineIndent?: number;
  /** In place of the node's own. */
  readonly truncation?: Truncation;
  readonly isFirst?: boolean;
  readonly isLast?: boolean;
  /** Whether all lines are as high as the text says, whatever the fonts of their letters ask for. */
  readonly hasFixedLines?: boolean;
}

/** Sets a text, or one paragraph of it, in one style after another. The caller releases it. */
export function buildShapedParagraph(
  context: TextContext,
  node: DesignNode,
  look: TextLook = {},
  place: ParagraphPlace = {},
): Paragraph {
  const { drawing, fontProvider } = context;
  if (!fontProvider) throw new Error('Font provider not initialized');
  return releasing((own) => {
    const baseStyle = shapedTextStyle(context, node, look);
    const style = paragraphStyle(context, node, baseStyle, place);
    const builder = own(drawing.ParagraphBuilder.MakeFromFontProvider(style, fontProvider));
    const { foregroundPaint } = look;
    const background = foregroundPaint && own(new drawing.Paint());
    background?.setColor(drawing.TRANSPARENT);
    const push = (textStyle: TextStyle, style?: CharacterStyle) => {
      if (foregroundPaint && background && !ownFill(style))
        builder.pushPaintStyle(textStyle, foregroundPaint, background);
      else builder.pushStyle(textStyle);
    };
    if (foregroundPaint) push(baseStyle);
    if (place.firstLineIndent) {
      const { PlaceholderAlignment, TextBaseline } = drawing;
      builder.addPlaceholder(place.firstLineIndent, 0, PlaceholderAlignment.Baseline, TextBaseline.Alphabetic, 0);
    }
    const isTorn = hasTornLetters(node.text);
    const addWords = (text: string, style?: CharacterStyle) => {
      for (const [k, part] of (isTorn ? text.split(unspacedWords) : [text]).entries()) {
        const isUnspaced = k % 2 === 1;
        if (isUnspaced) push(shapedTextStyle(context, node, look, { ...style, letterSpacing: 0 }), style);
        builder.addText(part);
        if (isUnspaced) builder.pop();
      }
    };
    const addText = (from: number, to: number, style?: CharacterStyle) => {
      for (const [k, part] of splitAtSpecial(displayedTextInRange(node, from, to)).entries()) {
        const isTab = part.startsWith('\t');
        const isSpecial = k % 2 === 1;
        if (isSpecial) {
          const special = isTab ? tabStyle(node, style) : withLetter.test(part) && { fontFamily: EMOJI_FONT_FAMILY };
          const textStyle = shapedTextStyle(context, node, look, { ...style, ...special });
          push(special ? textStyle : withColorfulEmoji(textStyle), style);
        }
        if (isTab) builder.addText(' '.repeat(part.length));
        else addWords(part, style);
        if (isSpecial) builder.pop();
      }
    };
    let end = 0;
    for (const run of node.styleRuns) {
      addText(end, run.start);
      end = run.start + run.length;
      push(shapedTextStyle(context, node, look, run.style), run.style);
      addText(run.start, end, run.style);
      builder.pop();
    }
    addText(end, node.text.length);
    return builder.build();
  });
}

/**
 * Tabs, emoji, and signs that are letters of most fonts, such as hearts, but are meant as emoji because U+FE0F follows or they are joined to one. These
 * have the odd places.
 */
function splitAtSpecial(text: string): string[] {
  return /\t|\uFE0F|\p{Emoji_Presentation}/u.test(text) ? text.split(special) : [text];
}

/** Emoji with all that is joined to them to one picture. */
const special =
  /(\t+|\p{Emoji}(?:\uFE0F\u20E3?|\p{Emoji_Modifier}|(?=\u200D\p{Emoji}))(?:\u200D\p{Emoji}\p{Emoji_Modifier}?\uFE0F?)*|(?:\p{Emoji_Presentation}(?!\uFE0E)[\p{Emoji_Modifier}\u{E0020}-\u{E007F}]*(?:\u200D\p{Emoji}\p{Emoji_Modifier}?)*)+)/u;

/** Emoji among which is a sign that most fonts have as a letter. */
const withLetter = /\uFE0F|(?:^|\u200D)\P{Emoji_Presentation}/u;

/** Fonts that came for other letters, such as Hebrew ones, may have black emoji. Those of the text's own font stay. */
function withColorfulEmoji(style: TextStyle): TextStyle {
  const [family = '', ...others] = style.fontFamilies ?? [];
  return { ...style, fontFamilies: fontFamilyChain(family, [EMOJI_FONT_FAMILY], others) };
}

/** Fonts have no letter for tabs. They are wide spaces. */
function tabStyle(node: DesignNode, style: CharacterStyle = {}): CharacterStyle {
  const spacing = style.letterSpacing ?? node.letterSpacing;
  return { letterSpacing: spacing + (style.fontSize || node.fontSize || DEFAULT_FONT_SIZE) };
}

function paragraphStyle(
  { drawing }: TextContext,
  node: DesignNode,
  textStyle: TextStyle,
  { truncation = truncationOptions(node), isFirst = true, isLast = true, hasFixedLines = false }: ParagraphPlace,
): ParagraphStyle {
  const { TextAlign, TextDirection, TextHeightBehavior } = drawing;
  const isRtl = resolveTextDirection(node) === 'RTL';
  // Left and right mean the start and the end of a line.
  const alignments = {
    LEFT: isRtl ? TextAlign.Right : TextAlign.Left,
    RIGHT: isRtl ? TextAlign.Left : TextAlign.Right,
    CENTER: TextAlign.Center,
    JUSTIFIED: TextAlign.Justify,
  };
  const trimmed = isFirst
    ? isLast
      ? TextHeightBehavior.DisableAll
      : TextHeightBehavior.DisableFirstAscent
    : isLast
      ? TextHeightBehavior.DisableLastDescent
      : TextHeightBehavior.All;
  return new drawing.ParagraphStyle({
    textStyle,
    textAlign: alignments[node.textAlignHorizontal],
    textDirection: isRtl ? TextDirection.RTL : TextDirection.LTR,
    // It would take the fraction from each width.
    applyRoundingHack: false,
    ...(hasFixedLines && { strutStyle: { ...textStyle, strutEnabled: true, forceStrutHeight: true } }),
    textHeightBehavior: node.leadingTrim === 'CAP_HEIGHT' ? trimmed : TextHeightBehavior.All,
    ...truncation,
  });
}
