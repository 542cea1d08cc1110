import { pathCommandsToGeometryBlob, type TextGlyph } from '#design/scene';
import { emojiAt } from '#design/text';
import type * as Fig from '../../schema/FigRecords';

/** The letters as the file has set them; none where a plain line comes out the same here. */
export function readDerivedGlyphs(
  layout: Fig.DerivedTextData | undefined,
  blobs: readonly Uint8Array[],
  textData: Fig.TextData = {},
  isOnPath = false,
): readonly TextGlyph[] {
  const { characters = '' } = textData;
  if (!layout || isPlainLine(layout, characters)) return [];
  // What is an emoji only elsewhere shows as a letter here.
  const isEmoji = emojiTest(textData);
  const isLetterHere = (glyph: Fig.Glyph) => isEmoji(glyph) && !emojiAt(characters, glyph.firstCharacter);
  if (!isOnPath && shownGlyphs(layout).some(isLetterHere)) return [];
  const placed = outlinedGlyphs(layout, blobs, textData);
  // With a letter missing, the text is better set anew.
  return placed.length === shownGlyphs(layout).length ? placed : [];
}

/** All letters of which the file has the outline. */
export function outlinedGlyphs(
  layout: Fig.DerivedTextData,
  blobs: readonly Uint8Array[],
  textData: Fig.TextData,
): readonly TextGlyph[] {
  const isEmoji = emojiTest(textData);
  const { fontMetaData } = layout;
  return shownGlyphs(layout).flatMap((glyph) => readGlyph(glyph, blobs, fontMetaData, isEmoji(glyph)));
}

function shownGlyphs({ glyphs = [], truncationStartIndex = -1 }: Fig.DerivedTextData): readonly Fig.Glyph[] {
  return truncationStartIndex < 0 ? glyphs : glyphs.slice(0, truncationStartIndex);
}

function isPlainLine(layout: Fig.DerivedTextData, characters: string): boolean {
  const { logicalIndexToCharacterOffsetMap = [], baselines = [], glyphs = [] } = layout;
  if (logicalIndexToCharacterOffsetMap.length !== characters.length + 1 || baselines.length !== 1) return false;
  const [{ position }] = baselines;
  return glyphs.every((glyph) => !glyph.rotation && glyph.position?.y === position?.y);
}

/** Older files don't say it of the letter, but of the paint in its style. */
function emojiTest({ characterStyleIDs = [], styleOverrideTable = [] }: Fig.TextData): (glyph: Fig.Glyph) => boolean {
  const painted = styleOverrideTable.filter(({ fillPaints = [] }) => fillPaints.some(({ type }) => type === 'EMOJI'));
  const styles = new Set(painted.map(({ styleID }) => styleID));
  return ({ emojiCodePoints = [], styleID, firstCharacter = -1 }) =>
    emojiCodePoints.length > 0 || styles.has(styleID || characterStyleIDs[firstCharacter]);
}

const nothing = pathCommandsToGeometryBlob([{ type: 'Z' }]);

function readGlyph(
  glyph: Fig.Glyph,
  blobs: readonly Uint8Array[],
  fonts: readonly Fig.FontMetaData[] | undefined,
  isEmoji: boolean,
): readonly TextGlyph[] {
  const { commandsBlob: index = -1, position, fontSize = 0, firstCharacter, rotation = 0 } = glyph;
  // Emoji are drawn here, in the place that the file gives them. There it has a plain square.
  const commandsBlob = isEmoji ? nothing : blobs[index];
  if (!commandsBlob) return [];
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
      ...(fonts && { fonts }),
    },
  ];
}
