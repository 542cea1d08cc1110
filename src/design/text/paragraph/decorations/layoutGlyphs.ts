import type { GlyphRun } from 'canvaskit-wasm';
import { type CharacterStyle, type DesignNode, resolveTextDirection } from '#design/scene';
import { displayedOffsets } from '../../displayed/displayedOffsets';
import type { GlyphOutlineProvider } from '../../fonts/glyphs/createGlyphQueries';
import { styleAt } from '../../styles/styleAt';
import type { ListMarkerText } from '../blocks/TextBlock';
import type { TextBlockLayout } from '../blocks/TextBlockLayout';
import { featuresOf, fontOf } from '../shaping/shapedTextStyle';
import { candidateFonts } from './candidateFonts';
import { formsOf, type TextRange } from './formsOf';
import type { PositionedGlyph } from './PositionedGlyph';
import { utf16Offsets } from './utf16Offsets';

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
  const { characterAt } = displayedOffsets(node);
  const isRightToLeft = resolveTextDirection(node) === 'RTL';
  const markers = new Map(layout.getMarkers().map((marker) => [marker.lineNumber, marker]));
  return lines.flatMap(({ runs, baseline: shapedBaseline }, line) => {
    const { baseline, left } = metrics[line];
    const place = { y: baseline + down, drawnY: shapedBaseline + down, lineLeft: left };
    const marker = markers.get(line);
    const isCutOff = line === lines.length - 1 && layout.didExceedMaxLines();
    const lastRun = isRightToLeft ? 0 : runs.length - 1;
    const indexesOf = runs.map(({ offsets }) => Array.from(offsets, toIndex));
    const ranges = shownRanges(indexesOf, metrics[line].endIncludingNewline);
    const glyphs = runs.flatMap((run, k) => {
      const indexes = indexesOf[k];
      const start = characterAt(ranges[k].start);
      const ellipsis = isCutOff && k === lastRun ? ellipsisFont(node, run, start) : null;
      const source = ellipsis ?? fontOfRun(node, run, start, text, ranges[k]);
      return glyphsOf(run, shapedBaseline, { ...place, source }).map((glyph, index) =>
        ellipsis ? glyph : { ...glyph, firstCharacter: characterAt(indexes[index]) },
      );
    });
    return marker ? [...markerGlyphs(marker, down), ...glyphs] : glyphs;
  });
}

function glyphsOf(
  { glyphs, positions, size }: GlyphRun,
  baseline: number,
  shared: Pick<PositionedGlyph, 'y' | 'drawnY' | 'lineLeft' | 'source'>,
  right = 0,
): PositionedGlyph[] {
  return Array.from(glyphs, (id, index) => ({
    ...shared,
    id,
    x: right + positions[2 * index],
    drop: positions[2 * index + 1] - baseline,
    fontSize: size,
    advance: positions[2 * index + 2] - positions[2 * index],
  }));
}

function markerGlyphs(
  { paragraph, face, baseline: ownBaseline, x, y }: ListMarkerText,
  down: number,
): PositionedGlyph[] {
  const [source = null] = candidateFonts(face);
  return paragraph.getShapedLines().flatMap(({ runs, baseline }) => {
    const place = { y: y + ownBaseline + down, drawnY: y + baseline + down, lineLeft: x };
    return runs.flatMap((run) => glyphsOf(run, baseline, { ...place, source }, x));
  });
}

/** The drawing library doesn't say from which font it took the letters, so the first one that would show the same must be it. */
function fontOfRun(
  node: DesignNode,
  run: GlyphRun,
  start: number,
  text: string,
  range: TextRange,
): GlyphOutlineProvider | null {
  if (!run.glyphs.length) return null;
  const shown = text.slice(range.start, range.end);
  const characters = shown.replace(unseen, '');
  const style = styleAt(node.styleRuns, start);
  const glyphs = new Set(run.glyphs);
  for (const font of fontsOf(node, style)) {
    if (!characters) {
      if (Array.from(glyphs).every((glyph) => !font.outline(glyph, 1)?.length)) return font;
    } else if (
      font.covers(characters) &&
      (Array.from(characters).some((character) => glyphs.has(font.glyphOf(character))) ||
        formsOf(font, text, range, featuresOf(node, style)).some((glyph) => glyphs.has(glyph)))
    )
      return font;
  }
  return null;
}

/** Characters that show nothing themselves: spaces, and those that only tell where words break, join or run to. Fonts needn't have them. */
const unseen = /[\s\p{Default_Ignorable_Code_Point}]/gu;

/**
 * The characters that each run of a line shows, given where its letters begin, with one place more. In a run from right to left that isn't where its
 * last character ends: it ends where another run begins, or with the line.
 */
function shownRanges(runs: readonly (readonly number[])[], lineEnd: number): TextRange[] {
  const starts = runs.map((indexes) => Math.min(...indexes.slice(0, -1)));
  return runs.map((indexes, k) => {
    const last = Math.max(...indexes.slice(0, -1));
    const next = indexes.at(-1) ?? last;
    return { start: starts[k], end: next > last ? next : Math.min(lineEnd, ...starts.filter((start) => start > last)) };
  });
}

function ellipsisFont(node: DesignNode, run: GlyphRun, start: number): GlyphOutlineProvider | null {
  if (run.glyphs.length !== 1) return null;
  for (const font of fontsOf(node, styleAt(node.styleRuns, start)))
    if (font.glyphOf('…') === run.glyphs[0]) return font;
  return null;
}

function fontsOf(node: DesignNode, style: CharacterStyle): Generator<GlyphOutlineProvider> {
  return candidateFonts(fontOf(node, style), style.fontVariations ?? node.fontVariations);
}
