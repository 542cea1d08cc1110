import {
  type DesignNode,
  hasListParagraphs,
  type PathCommand,
  pathCommandsToGeometryBlob,
  type TextGlyph,
  transformGeometryBlob,
} from '#design/scene';
import { emojiAt, hasEmoji } from '#design/text';
import type * as Fig from '../../schema/FigRecords';
import { blobIndexOf, type FigWriteContext } from '../FigWriteContext';
import type { ShapedGlyph, ShapedText } from './FigWriteRuntime';
import { fontsOfLetters, fontsOfText } from './fontDigests';
import { figFontName } from './fontFields';
import { collectRunStyles } from './runStyles';
import { storedGlyphBaselines } from './storedGlyphBaselines';

type Digests = ReadonlyMap<string, Uint8Array>;

/** A text as it is set, for programs that don't have its fonts. A text that can't be set is written without its letters' places. */
export function buildDerivedTextData(
  context: FigWriteContext,
  node: DesignNode,
  digests: Digests,
): Fig.DerivedTextData {
  return {
    layoutSize: { x: node.width, y: node.height },
    ...writeLetters(context, node),
    fontMetaData: usedFonts(node, digests),
    derivedLines: [{ directionality: 'LTR' }],
    truncationStartIndex: -1,
    truncatedHeight: -1,
  };
}

/** Letters that came from elsewhere keep their own look: with the digests of the fonts here, they would be set anew. */
function usedFonts(node: DesignNode, digests: Digests): Fig.FontMetaData[] {
  if (!node.derivedTextGlyphs?.length) return fontMetaDataOf(node, digests);
  return [...(fontsOfLetters(node) ?? fontMetaDataOf(node, new Map()))];
}

function writeLetters(context: FigWriteContext, node: DesignNode): Fig.DerivedTextData {
  if (node.derivedTextGlyphs?.length) {
    const glyphs = withCharacters(node, node.derivedTextGlyphs);
    const isWithEmoji = hasEmoji(node.text);
    return {
      ...storedGlyphBaselines(node, glyphs),
      glyphs: glyphs.map((glyph, k) => ({
        ...storedGlyphRecord(context, glyphs, k),
        ...(isWithEmoji && emojiOf(node, glyph)),
      })),
      ...(!node.textPathData && decorationGroups(context, node, glyphs)),
    };
  }
  const shaped = node.textPathData ? null : shapeText(context, node);
  return {
    baselines: (shaped?.baselines ?? []).map((baseline) => atHeightOf(node, baseline)),
    logicalIndexToCharacterOffsetMap: [...(shaped?.logicalIndexToCharacterOffsetMap ?? [])],
    glyphs: (shaped?.glyphs ?? []).map((glyph) => shapedGlyphRecord(context, glyph)),
    ...(shaped && decorationGroups(context, node, shaped.glyphs)),
  };
}

/** Fonts are set in whole pixels. Where a text says how high its lines are, a lower one in the file would count more. */
function atHeightOf({ lineHeight }: DesignNode, baseline: Fig.Baseline): Fig.Baseline {
  const isRounded = lineHeight !== null && Math.abs((baseline.lineHeight ?? 0) - lineHeight) < 1;
  return isRounded ? { ...baseline, lineHeight } : baseline;
}

function shapeText({ runtime }: FigWriteContext, node: DesignNode): ShapedText | null {
  try {
    return runtime.shapeText(node);
  } catch (failure) {
    console.warn(`Writing "${node.name}" without glyphs; text shaping failed:`, failure);
    return null;
  }
}

function fontMetaDataOf(node: DesignNode, digests: Digests): Fig.FontMetaData[] {
  return [...fontsOfText(node)].map(([key, font]) => {
    const fontDigest = digests.get(key);
    return {
      key: figFontName(font),
      fontLineHeight: 1.2,
      ...(fontDigest && { fontDigest }),
      fontStyle: font.italic ? 'ITALIC' : 'NORMAL',
      fontWeight: font.fontWeight,
    };
  });
}

/** Glyphs that don't tell their characters are one for each of them. */
function withCharacters(node: DesignNode, glyphs: readonly TextGlyph[]): readonly TextGlyph[] {
  const saysCharacters = hasListParagraphs(node) || glyphs.some(({ firstCharacter }) => firstCharacter !== undefined);
  return saysCharacters ? glyphs : glyphs.map((glyph, firstCharacter) => ({ ...glyph, firstCharacter }));
}

function storedGlyphRecord(context: FigWriteContext, glyphs: readonly TextGlyph[], index: number): Fig.Glyph {
  const glyph = glyphs[index];
  const { x, y, fontSize = 0, firstCharacter, rotation = 0 } = glyph;
  return {
    commandsBlob: blobIndexOf(context, scaledOutline(glyph)),
    position: { x, y },
    fontSize,
    ...(firstCharacter !== undefined && { firstCharacter }),
    advance: advanceOf(glyph, glyphs[index + 1]),
    rotation,
  };
}

/** Without an outline, other programs show the emoji only if the letter names it. */
function emojiOf(
  { text }: DesignNode,
  { commandsBlob, firstCharacter }: TextGlyph,
): Pick<Fig.Glyph, 'emojiCodePoints'> {
  const isEmpty = commandsBlob.length < 2;
  const emoji = isEmpty ? emojiAt(text, firstCharacter) : undefined;
  return emoji ? { emojiCodePoints: Array.from(emoji, (sign) => sign.codePointAt(0) ?? 0) } : {};
}

/** In units of the font size. Where a letter doesn't tell it, the next one does. */
function advanceOf(glyph: TextGlyph, next: TextGlyph | undefined): number {
  const { x, y, fontSize = 0, advance, scaleX = 1, rotation = 0 } = glyph;
  if (!(fontSize > 0)) return 0;
  if (advance !== undefined) return (advance * scaleX) / fontSize;
  const isSameLine = next?.y === y && (next.rotation ?? 0) === rotation;
  return isSameLine ? Math.max(next.x - x, 0) / fontSize : 0;
}

/** Files scale a letter after turning it. */
function scaledOutline({ commandsBlob, scaleX = 1, scaleY = 1, rotation = 0 }: TextGlyph): Uint8Array {
  if (scaleX === 1 && scaleY === 1) return commandsBlob;
  const cos = Math.cos(rotation);
  const sin = Math.sin(rotation);
  const across = (scaleY - scaleX) * sin * cos;
  return transformGeometryBlob(
    commandsBlob,
    scaleX * cos * cos + scaleY * sin * sin,
    across,
    across,
    scaleX * sin * sin + scaleY * cos * cos,
  );
}

function shapedGlyphRecord(context: FigWriteContext, glyph: ShapedGlyph): Fig.Glyph {
  const { commands, x, y, fontSize, firstCharacter, advance } = glyph;
  const record: Fig.Glyph = {
    position: { x, y },
    fontSize,
    advance: fontSize > 0 ? advance / fontSize : 0,
    rotation: 0,
  };
  // A design has hundreds of thousands of letters, and each spread would make a record more.
  if (commands) record.commandsBlob = outlineBlob(context, commands, fontSize);
  if (firstCharacter !== undefined) record.firstCharacter = firstCharacter;
  return record;
}

/** Fonts give the same outline each time that a text has a letter in one size. */
function outlineBlob(context: FigWriteContext, commands: readonly PathCommand[], fontSize: number): number {
  const { outlineBlobs } = context.remembered;
  const known = outlineBlobs.get(commands);
  if (known !== undefined) return known;
  const outline = pathCommandsToGeometryBlob(commands.length ? commands : [{ type: 'Z' }], fontSize);
  const index = blobIndexOf(context, outline);
  outlineBlobs.set(commands, index);
  return index;
}

function decorationGroups(
  { runtime }: FigWriteContext,
  node: DesignNode,
  glyphs: readonly { firstCharacter?: number }[],
): Pick<Fig.DerivedTextData, 'decorations'> {
  const { ids } = collectRunStyles(node);
  const groups = new Map<number, Fig.Rect[]>();
  for (const { firstCharacter, x, y, width, height } of runtime.textDecorations(node, glyphs)) {
    const styleID = ids[firstCharacter] ?? 0;
    groups.set(styleID, [...(groups.get(styleID) ?? []), { x, y, w: width, h: height }]);
  }
  const decorations = [...groups].sort(([a], [b]) => a - b).map(([styleID, rects]) => ({ rects, styleID }));
  return decorations.length ? { decorations } : {};
}
