import type { GlyphRun } from 'canvaskit-wasm';
import type { DesignNode } from '#design/scene';
import { fontFamilyChain } from '../../fonts/fallbacks/fontFamilyChain';
import { fontStyleName } from '../../fonts/fontStyles';
import type { GlyphOutlineProvider } from '../../fonts/glyphs/createGlyphQueries';
import { fontGlyphs, fontManager } from '../../fonts/sharedFonts';
import { weightFallbackOrder } from '../../fonts/weightFallbackOrder';
import { styleAt } from '../../styles/styleAt';
import type { ListMarkerText } from '../blocks/TextBlock';
import type { TextBlockLayout } from '../blocks/TextBlockLayout';
import { fontOf, variationsOf } from '../shaping/shapedTextStyle';
import { utf16Offsets } from '../utf8Length';
import type { PositionedGlyph } from './PositionedGlyph';

/** All letters of a text that was set, each with its font. `text` is the text as it is shown; `down` is added to their heights. */
export function layoutGlyphs(
  node: DesignNode,
  layout: TextBlockLayout,
  text: string,
  down: number,
): PositionedGlyph[] | null {
  const lines = layout.getShapedLines();
  const metrics = layout.getLineMetrics();
  if (!lines.length || lines.length !== metrics.length) return null;
  const toIndex = utf16Offsets(text);
  const markers = new Map(layout.getMarkers().map((marker) => [marker.lineNumber, marker]));
  return lines.flatMap(({ runs }, line) => {
    const { baseline, left } = metrics[line];
    const marker = markers.get(line);
    const isCutOff = line === lines.length - 1 && layout.didExceedMaxLines();
    const glyphs = runs.flatMap((run, k) => {
      const indexes = Array.from(run.offsets, toIndex);
      const ellipsis = isCutOff && k === runs.length - 1 ? ellipsisFont(node, run, indexes[0]) : null;
      const source = ellipsis ?? fontOfRun(node, run, indexes, text);
      return glyphsOf(run, { y: baseline + down, lineLeft: left, source }).map((glyph, index) =>
        ellipsis ? glyph : { ...glyph, firstCharacter: indexes[index] },
      );
    });
    return marker ? [...markerGlyphs(marker, down), ...glyphs] : glyphs;
  });
}

function glyphsOf(
  { glyphs, positions, size }: GlyphRun,
  shared: Pick<PositionedGlyph, 'y' | 'lineLeft' | 'source'>,
  right = 0,
): PositionedGlyph[] {
  return Array.from(glyphs, (id, index) => ({
    ...shared,
    id,
    x: right + positions[2 * index],
    fontSize: size,
    advance: positions[2 * index + 2] - positions[2 * index],
  }));
}

function markerGlyphs(
  { paragraph, face, baseline: ownBaseline, x, y }: ListMarkerText,
  down: number,
): PositionedGlyph[] {
  const font = fontGlyphs.glyphOutlineProvider(face.family, face.style);
  const baseline = y + ownBaseline + down;
  return paragraph
    .getShapedLines()
    .flatMap(({ runs }) => runs)
    .flatMap((run) => glyphsOf(run, { y: baseline, lineLeft: x, source: isSynthetic(run) ? null : font }, x));
}

/** The drawing library doesn't say from which font it took the letters, so the first one that would show the same must be it. */
function fontOfRun(
  node: DesignNode,
  run: GlyphRun,
  indexes: readonly number[],
  text: string,
): GlyphOutlineProvider | null {
  if (isSynthetic(run) || !run.glyphs.length) return null;
  const start = Math.min(...indexes);
  const characters = text.slice(start, Math.max(...indexes)).replace(/\s/g, '');
  for (const font of candidateFonts(node, start)) {
    if (!font.covers(characters)) continue;
    if (!characters) return font;
    const isIt = Array.from(run.glyphs).some((glyph, k) => {
      const [from, to] = [indexes[k], indexes[k + 1]].sort((one, other) => one - other);
      const character = text.slice(from, to);
      return character.length === 1 && character.trim() && font.glyphOf(character) === glyph;
    });
    if (isIt) return font;
  }
  return null;
}

function ellipsisFont(node: DesignNode, run: GlyphRun, index: number): GlyphOutlineProvider | null {
  if (isSynthetic(run) || run.glyphs.length !== 1) return null;
  for (const font of candidateFonts(node, index)) if (font.glyphOf('…') === run.glyphs[0]) return font;
  return null;
}

function isSynthetic({ fakeBold, fakeItalic }: GlyphRun): boolean {
  return fakeBold || fakeItalic;
}

/** The fonts from which the letters at a place can come, the likeliest first. */
function* candidateFonts(node: DesignNode, index: number): Generator<GlyphOutlineProvider> {
  const style = styleAt(node.styleRuns, index);
  const { family, weight, italic } = fontOf(node, style);
  const families = fontFamilyChain(
    family,
    fontManager.getArabicFallbackFamilies(),
    fontManager.getCJKFallbackFamilies(),
  );
  for (const each of families) {
    const styles = [italic, !italic].flatMap((slanted) =>
      weightFallbackOrder(weight).map((heavy) => fontStyleName(heavy, slanted)),
    );
    const loaded = styles.find((name) => fontManager.isStyleLoaded(each, name));
    if (!loaded) continue;
    const variations = variationsOf(each, loaded, style.fontVariations ?? node.fontVariations);
    const font = fontGlyphs.glyphOutlineProvider(each, loaded, variations);
    if (font) yield font;
  }
}
