import type { GlyphRun } from 'canvaskit-wasm';
import type { CharacterStyle, DesignNode } from '#design/scene';
import { displayedOffsets } from '../../displayed/displayedOffsets';
import type { GlyphOutlineProvider } from '../../fonts/glyphs/createGlyphQueries';
import { styleAt } from '../../styles/styleAt';
import type { ListMarkerText } from '../blocks/TextBlock';
import type { TextBlockLayout } from '../blocks/TextBlockLayout';
import { featuresOf, fontOf } from '../shaping/shapedTextStyle';
import { candidateFonts } from './candidateFonts';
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
  const markers = new Map(layout.getMarkers().map((marker) => [marker.lineNumber, marker]));
  return lines.flatMap(({ runs, baseline: shapedBaseline }, line) => {
    const { baseline, left } = metrics[line];
    const place = { y: baseline + down, drawnY: shapedBaseline + down, lineLeft: left };
    const marker = markers.get(line);
    const isCutOff = line === lines.length - 1 && layout.didExceedMaxLines();
    const glyphs = runs.flatMap((run, k) => {
      const indexes = Array.from(run.offsets, toIndex);
      const start = characterAt(Math.min(...indexes));
      const ellipsis = isCutOff && k === runs.length - 1 ? ellipsisFont(node, run, start) : null;
      const source = ellipsis ?? fontOfRun(node, run, start, indexes, text);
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
  indexes: readonly number[],
  text: string,
): GlyphOutlineProvider | null {
  if (!run.glyphs.length) return null;
  const shown = text.slice(Math.min(...indexes), Math.max(...indexes));
  const characters = shown.replace(/\s/g, '');
  const style = styleAt(node.styleRuns, start);
  for (const font of fontsOf(node, style)) {
    if (!font.covers(characters)) continue;
    if (!characters) return font;
    const isIt = Array.from(run.glyphs).some((glyph, k) => {
      const [from, to] = [indexes[k], indexes[k + 1]].sort((one, other) => one - other);
      const character = text.slice(from, to);
      return character.length === 1 && character.trim() && font.glyphOf(character) === glyph;
    });
    if (isIt || font.showsAnyOf(new Set(run.glyphs), shown, featuresOf(node, style))) return font;
  }
  return null;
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
