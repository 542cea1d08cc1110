import type { TextGlyph } from '#design/scene';
import type * as Fig from '../../schema/FigRecords';

/** The letters as the file has set them; none where a plain line comes out the same here. */
export function readDerivedGlyphs(
  layout: Fig.DerivedTextData | undefined,
  blobs: readonly Uint8Array[],
  characters: string,
): readonly TextGlyph[] {
  if (!layout || isPlainLine(layout, characters)) return [];
  const { glyphs = [], truncationStartIndex = -1 } = layout;
  const shown = truncationStartIndex < 0 ? glyphs : glyphs.slice(0, truncationStartIndex);
  const placed = shown.flatMap((glyph) => readGlyph(glyph, blobs));
  // With a letter missing, the text is better set anew.
  return placed.length === shown.length ? placed : [];
}

function isPlainLine(layout: Fig.DerivedTextData, characters: string): boolean {
  const { logicalIndexToCharacterOffsetMap = [], baselines = [], glyphs = [] } = layout;
  if (logicalIndexToCharacterOffsetMap.length !== characters.length + 1 || baselines.length !== 1) return false;
  const [{ position }] = baselines;
  return glyphs.every((glyph) => !glyph.rotation && glyph.position?.y === position?.y);
}

function readGlyph(glyph: Fig.Glyph, blobs: readonly Uint8Array[]): readonly TextGlyph[] {
  const { commandsBlob: index = -1, position, fontSize = 0, firstCharacter, rotation = 0, emojiCodePoints } = glyph;
  const commandsBlob = blobs[index];
  // In place of an emoji, files have a plain square. Along a path, the other letters matter more.
  if (!commandsBlob || (emojiCodePoints?.length && !rotation)) return [];
  const advance = (glyph.advance ?? Number.NaN) * fontSize;
  return [
    {
      commandsBlob,
      x: position?.x ?? 0,
      y: position?.y ?? 0,
      fontSize,
      rotation,
      ...(firstCharacter !== undefined && { firstCharacter }),
      ...(Number.isFinite(advance) && { advance }),
    },
  ];
}
