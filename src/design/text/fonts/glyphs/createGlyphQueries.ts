import type { Font, Glyph } from 'fontkit';
import type { DesignNode, FontVariation, PathCommand } from '#design/scene';
import { glyphOutline } from './glyphOutline';
import { mapPoints } from './mapPoints';
import { parseFont } from './parseFont';

/** A letter of a text, in pixels. */
export interface GlyphRunEntry {
  readonly commands: readonly PathCommand[];
  /** Where it starts along the text. */
  readonly x: number;
  readonly advance: number;
}

/** The letters of one font by their numbers in it. */
export interface GlyphOutlineProvider {
  covers(text: string): boolean;
  /** 0 when the font doesn't have the character. */
  glyphOf(character: string): number;
  /** The letters with which the font shows a text, once its neighbours and the features have changed each, as they do in Arabic. */
  glyphsOf(text: string, features: DesignNode['fontFeatures']): readonly number[];
  outline(glyph: number, size: number): readonly PathCommand[] | null;
}

/** Where lines under and through a text lie, in units of the font size, downwards from the baseline. */
export interface DecorationMetrics {
  readonly underlineTop: number;
  readonly underlineThickness: number;
  readonly strikethroughTop: number;
  readonly strikethroughThickness: number;
}

/** What the drawing library doesn't tell about the letters of loaded fonts. `loadedData` gives a font's file. */
export function createGlyphQueries(loadedData: (family: string, style: string) => Uint8Array | null) {
  const parsedFont = (family: string, style: string) => {
    const bytes = loadedData(family, style);
    return bytes && parseFont(bytes);
  };

  /** For whoever asks about letters: the library has none, whatever its types say, for a font in which they are pictures, as emoji may be. */
  const outlinedFont = (family: string, style: string) => {
    const font = parsedFont(family, style);
    return font?.getGlyph(0) ? font : null;
  };

  const glyphCoverage = (family: string, style: string, character: string): 'has' | 'missing' | 'unknown' => {
    const font = parsedFont(family, style);
    if (!font) return 'unknown';
    return font.hasGlyphForCodePoint(character.codePointAt(0) ?? 0) ? 'has' : 'missing';
  };

  return {
    glyphCoverage,

    hasGlyph: (family: string, style: string, character: string) => glyphCoverage(family, style, character) === 'has',

    glyphRunOutlines(family: string, style: string, text: string, size: number): GlyphRunEntry[] | null {
      const font = outlinedFont(family, style);
      return font && runOutlines(font, text, size);
    },

    glyphOutlineProvider(
      family: string,
      style: string,
      variations: readonly FontVariation[] = [],
    ): GlyphOutlineProvider | null {
      const font = outlinedFont(family, style);
      return font && outlineProvider(varied(font, variations));
    },

    glyphAdvanceWidth(family: string, style: string, glyph: number, size: number): number | null {
      const font = outlinedFont(family, style);
      if (!font || glyph >= font.numGlyphs) return null;
      return (font.getGlyph(glyph).advanceWidth * size) / font.unitsPerEm;
    },

    decorationMetrics(family: string, style: string): DecorationMetrics | null {
      const font = parsedFont(family, style);
      if (!font) return null;
      const { unitsPerEm: em, underlinePosition, underlineThickness } = font;
      const { yStrikeoutPosition, yStrikeoutSize } = font['OS/2'] ?? {};
      if (!underlineThickness || !yStrikeoutSize || yStrikeoutPosition === undefined) return null;
      return {
        underlineTop: (underlineThickness / 2 - underlinePosition) / em,
        underlineThickness: underlineThickness / em,
        strikethroughTop: -yStrikeoutPosition / em,
        strikethroughThickness: yStrikeoutSize / em,
      };
    },
  };
}

function runOutlines(font: Font, typed: string, size: number): GlyphRunEntry[] {
  // Fonts have no letter for tabs.
  const text = typed.replaceAll('\t', ' ');
  const scale = size / font.unitsPerEm;
  let x = 0;
  const entryOf = (glyph: Glyph, advance: number, right = 0, up = 0) => {
    const outline = glyphOutline(glyph, scale);
    // Accents are set over the letter before them.
    const commands =
      right || up
        ? outline.map((command) => mapPoints(command, (at) => ({ x: at.x + right * scale, y: at.y - up * scale })))
        : outline;
    const entry = { commands, x, advance: advance * scale };
    x += entry.advance;
    return entry;
  };
  try {
    const { glyphs, positions } = font.layout(text);
    return glyphs.map((glyph, index) => {
      const { xAdvance, xOffset, yOffset } = positions[index];
      return entryOf(glyph, xAdvance, xOffset, yOffset);
    });
  } catch {
    // Some fonts have rules that the library can't apply.
    return font.glyphsForString(text).map((glyph) => entryOf(glyph, glyph.advanceWidth));
  }
}

function varied(font: Font, variations: readonly FontVariation[]): Font {
  if (!variations.length || !Object.keys(font.variationAxes).length) return font;
  const settings = Object.fromEntries(variations.map(({ axis, value }) => [axis, value]));
  const known = variedFonts.get(font) ?? new Map<string, Font>();
  const key = JSON.stringify(settings);
  const found = known.get(key) ?? font.getVariation(settings);
  variedFonts.set(font, known.set(key, found));
  return found;
}

/** Each letter is asked for in turn, and a new font would work its outline out anew. */
const variedFonts = new WeakMap<Font, Map<string, Font>>();

function outlineProvider(font: Font): GlyphOutlineProvider {
  const glyphOf = (character: string) => {
    const codePoint = character.codePointAt(0) ?? 0;
    return font.hasGlyphForCodePoint(codePoint) ? font.glyphForCodePoint(codePoint).id : 0;
  };
  return {
    glyphOf,
    covers: (text) => [...text].every(glyphOf),
    glyphsOf(text, features) {
      try {
        const wanted = Object.fromEntries(features.map(({ tag, enabled }) => [tag.toLowerCase(), enabled]));
        return font.layout(text, wanted).glyphs.flatMap(({ id }) => id || []);
      } catch {
        // Some fonts have rules that the library can't apply.
        return [];
      }
    },
    outline: (glyph, size) =>
      glyph < font.numGlyphs ? glyphOutline(font.getGlyph(glyph), size / font.unitsPerEm) : null,
  };
}
