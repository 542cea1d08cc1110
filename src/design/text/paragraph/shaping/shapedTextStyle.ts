import type { FontWeight, FontWeightEnumValues, InputColor, TextStyle } from 'canvaskit-wasm';
import { clamp } from '#basics';
import {
  type CharacterStyle,
  type DesignNode,
  type FontVariation,
  type Paint,
  resolveDocumentColor,
  type TextCase,
} from '#design/scene';
import { fontFamilyChain } from '../../fonts/fallbacks/fontFamilyChain';
import { DEFAULT_FONT_FAMILY } from '../../fonts/fontKeys';
import { type FontFace, fontStyleName } from '../../fonts/fontStyles';
import { fontManager } from '../../fonts/sharedFonts';
import type { TextContext, TextLook } from '../TextContext';
import { DEFAULT_FONT_SIZE } from '../textLimits';

/** How the drawing library sets the characters of a text that have this style; the node says what it doesn't. */
export function shapedTextStyle(
  { drawing, writtenLanguage }: TextContext,
  node: DesignNode,
  look: TextLook,
  style: CharacterStyle = {},
): TextStyle {
  const font = fontOf(node, style);
  const fontSize = style.fontSize || node.fontSize || DEFAULT_FONT_SIZE;
  const lineHeight = 'lineHeight' in style ? style.lineHeight : node.lineHeight;
  const locale = style.textLanguage ?? node.textLanguage;
  const fallbacks = fontManager.fallbackFamiliesOfText(font.text, font.language ?? writtenLanguage);
  const variations = variationsOf(font.family, font.style, style.fontVariations ?? node.fontVariations);
  const fontVariations = fallbacks.length ? withWeight(variations, font.weight) : variations;
  const features = featuresOf(node, style);
  return new drawing.TextStyle({
    color: runColor(style, look) ?? look.color ?? drawing.BLACK,
    fontFamilies: fontFamilyChain(font.family, fontManager.getArabicFallbackFamilies(), fallbacks),
    fontSize,
    fontStyle: {
      weight: weightOf(drawing.FontWeight, font.weight),
      slant: font.italic ? drawing.FontSlant.Italic : drawing.FontSlant.Upright,
    },
    letterSpacing: style.letterSpacing ?? node.letterSpacing,
    halfLeading: look.halfLeading ?? true,
    ...(locale && { locale }),
    ...(typeof lineHeight === 'number' && { heightMultiplier: Math.max(lineHeight / fontSize, leastHeight) }),
    ...(fontVariations.length && { fontVariations }),
    ...(features.length && {
      fontFeatures: features.map(({ tag, enabled }) => ({ name: tag.toLowerCase(), value: Number(enabled) })),
    }),
  });
}

/** The drawing library takes 0 for automatic. Lines can lie on one another, as where a text has the middle of its field for a box. */
const leastHeight = 0.0003;

/** What changes the letters of some characters, small capitals among it. */
export function featuresOf(node: DesignNode, style: CharacterStyle): DesignNode['fontFeatures'] {
  return [
    ...(smallCapitals[style.textCase ?? node.textCase] ?? []).map((tag) => ({ tag, enabled: true })),
    ...(style.fontFeatures ?? node.fontFeatures),
  ];
}

/** Fonts have them as letters of their own. */
const smallCapitals: Partial<Record<TextCase, readonly string[]>> = {
  SMALL_CAPS: ['smcp'],
  SMALL_CAPS_FORCED: ['smcp', 'c2sc'],
};

export interface TextFont extends FontFace {
  readonly family: string;
  readonly style: string;
  /** Where the font lacks letters, others stand in that follow from the text and from its language, if anybody named one. */
  readonly text: string;
  readonly language: string | null;
}

/** The font of some characters of a text. */
export function fontOf(node: DesignNode, style: CharacterStyle): TextFont {
  const weight = (style.fontWeight ?? node.fontWeight) || 400;
  const italic = style.italic ?? node.italic;
  const family = style.fontFamily || node.fontFamily || DEFAULT_FONT_FAMILY;
  const language = style.textLanguage ?? node.textLanguage;
  return { family, style: fontStyleName(weight, italic), weight, italic, text: node.text, language };
}

/** The settings that the style's name stands for, and those that the text sets itself. */
export function variationsOf(family: string, style: string, own: readonly FontVariation[]): FontVariation[] {
  const named = fontManager.namedInstanceVariations(family, style) ?? [];
  return [...named.filter(({ axis }) => !own.some((each) => each.axis === axis)), ...own];
}

/** The settings of fonts that stand in. Many have all weights in one file, and begin with the thinnest. */
export function withWeight(variations: readonly FontVariation[], weight: number): FontVariation[] {
  return variations.some(({ axis }) => axis === 'wght')
    ? [...variations]
    : [...variations, { axis: 'wght', value: weight }];
}

/** The colour that characters have whatever their text is filled with. */
export function ownFill({ fills }: CharacterStyle = {}): Paint | undefined {
  return fills?.find(({ type, visible }) => type === 'SOLID' && visible);
}

function runColor(style: CharacterStyle, { documentColorSpace }: TextLook): InputColor | undefined {
  const paint = ownFill(style);
  if (!paint) return undefined;
  const { color } = resolveDocumentColor(paint.color, { documentColorSpace, colorSpace: 'srgb' });
  return Float32Array.of(color.r, color.g, color.b, color.a * paint.opacity);
}

function weightOf(weights: FontWeightEnumValues, weight: number): FontWeight {
  const index = clamp(Math.round(weight / 100), 1, weightNames.length) - 1;
  return weights[weightNames[index]];
}

const weightNames = [
  'Thin',
  'ExtraLight',
  'Light',
  'Normal',
  'Medium',
  'SemiBold',
  'Bold',
  'ExtraBold',
  'Black',
] as const;
