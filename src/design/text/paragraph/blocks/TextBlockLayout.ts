import type {
  Canvas,
  CanvasKit,
  LineMetrics,
  PositionWithAffinity,
  RectHeightStyle,
  RectWidthStyle,
  RectWithDirection,
  ShapedLine,
} from 'canvaskit-wasm';
import type { Rect } from '#design/scene';
import type { SetLines } from '../heights/BlockPlacement';
import { placeMixedLineHeights } from '../heights/placeMixedLineHeights';
import { releasePieces } from '../heights/reshapeBlockLines';
import { type CaretPlace, type CaretRect, caretRect } from './caretRect';
import { collectLines } from './collectLines';
import { layOutParagraph, notLaid } from './layOutParagraph';
import { offsetAt, paragraphY } from './linePlaces';
import { placeMarker } from './placeMarker';
import { shapedLinesOf } from './shapedLinesOf';
import { type ListMarkerText, leadOf, type TextBlock } from './TextBlock';
import { toTextIndex } from './toTextIndex';
import { visibleRects } from './visibleRects';

/**
 * A whole text as it was set, one paragraph under the other. It answers like a paragraph of the drawing library, in places of the text as it is
 * shown. Whoever has it made releases it.
 */
export class TextBlockLayout {
  readonly #blocks: readonly TextBlock[];
  readonly #drawing: CanvasKit;
  /** For all paragraphs together. */
  readonly #maxLines: number;
  #placedLines: readonly LineMetrics[] = [];
  /** In which all lies already. */
  #width: number | null = null;
  #isTruncated = false;
  /** Where lines have boxes of their own. */
  #placedHeight: number | null = null;
  #isPlaced = false;
  /** The blocks that another layout has taken over. */
  readonly #taken = new Set<TextBlock>();

  constructor(drawing: CanvasKit, blocks: readonly TextBlock[], maxLines = Number.POSITIVE_INFINITY) {
    this.#drawing = drawing;
    this.#blocks = blocks;
    this.#maxLines = maxLines;
  }

  get blocks(): readonly TextBlock[] {
    this.#place();
    return this.#blocks;
  }

  layout(width: number): void {
    if (width === this.#width) return;
    this.#width = null;
    this.#isTruncated = false;
    this.#isPlaced = false;
    for (const block of this.#blocks) block.spareLines = takeLines(block);
    let y = 0;
    let lineCount = 0;
    for (const [index, block] of this.#blocks.entries()) {
      const left = this.#maxLines - lineCount;
      block.isVisible = left > 0;
      if (!block.isVisible) {
        this.#isTruncated = true;
        continue;
      }
      // Letters that lie closer may reach no further for that where a line breaks.
      this.#fit(block, Math.max(1, width - block.inset + Math.max(0, block.letterSpacing)), left);
      this.#isTruncated ||= block.laid.isCutOff;
      if (index) y += block.spaceBefore;
      block.x = (block.isRtl ? 0 : block.inset) + block.letterShift;
      block.y = y;
      y += block.laid.height;
      lineCount += block.laid.lines.length;
    }
    this.#width = width;
  }

  /** Only once somebody asks: many texts are laid out twice, for their longest line and then in its width. */
  #place(): void {
    if (this.#isPlaced) return;
    const visible = this.#blocks.filter(isVisible);
    this.#placedHeight = placeMixedLineHeights(this.#drawing, visible);
    for (const block of this.#blocks) releasePieces(block.spareLines.splice(0));
    const { lines, firstLines } = collectLines(visible);
    this.#placedLines = lines;
    for (const block of visible) placeMarker(block, firstLines.get(block) ?? 0);
    this.#isPlaced = true;
  }

  /** Sets the paragraph again where not all of it fits, so that it ends in an ellipsis. */
  #fit(block: TextBlock, width: number, linesLeft: number): void {
    layOutParagraph(block, width);
    const isTooLong = block.laid.lines.length > linesLeft;
    const wasCutShorter = block.cap < linesLeft && block.laid.isCutOff;
    if (!block.rebuild || !(isTooLong || wasCutShorter)) return;
    const paragraph = block.rebuild(linesLeft);
    block.paragraph.delete();
    Object.assign(block, { paragraph, cap: linesLeft, laid: notLaid });
    layOutParagraph(block, width);
  }

  getHeight(): number {
    const last = this.#visible().at(-1);
    return this.#placedHeight ?? (last ? last.y + last.laid.height : 0);
  }

  getLongestLine(): number {
    const widths = this.#blocks
      .filter(isVisible)
      .map(({ isEmpty, inset, laid, letterSpacing }) => (isEmpty ? 0 : inset + laid.longestLine - letterSpacing));
    return Math.max(0, ...widths);
  }

  didExceedMaxLines(): boolean {
    return this.#isTruncated;
  }

  getLineMetrics(): readonly LineMetrics[] {
    return this.#lines;
  }

  getLineMetricsAt(line: number): LineMetrics | null {
    return this.#lines[line] ?? null;
  }

  /** −1 behind the end of the text. The drawing library has an answer of its own, but counts bytes for it, and not letters. */
  getLineNumberAt(index: number): number {
    const last = this.#visible().at(-1);
    if (!last || (!last.isEmpty && index >= last.start + last.length)) return -1;
    return this.#lines.findLastIndex(({ startIndex }) => startIndex <= index);
  }

  getGlyphPositionAtCoordinate(x: number, y: number): PositionWithAffinity {
    const visible = this.#visible();
    const block =
      visible.find((each, index) => {
        const bottom = each.y + (each.placement?.height ?? each.laid.height);
        return y < bottom + (visible[index + 1]?.spaceBefore ?? 0) / 2;
      }) ?? visible.at(-1);
    if (!block) return { pos: 0, affinity: this.#drawing.Affinity.Downstream };
    return glyphPositionIn(block, x, paragraphY(block, y - block.y));
  }

  getRectsForRange(
    start: number,
    end: number,
    heightStyle: RectHeightStyle,
    widthStyle: RectWidthStyle,
  ): RectWithDirection[] {
    return this.#visible().flatMap((block) => {
      const from = Math.max(start, block.start);
      const to = Math.min(end, block.start + block.length);
      if (block.isEmpty || from >= to) return [];
      const shift = leadOf(block).units - block.start;
      return block.paragraph
        .getRectsForRange(from + shift, to + shift, heightStyle, widthStyle)
        .map(({ rect: [left, top, right, bottom], dir }) => {
          const down = block.y + offsetAt(block, (top + bottom) / 2);
          return { rect: Float32Array.of(left + block.x, top + down, right + block.x, bottom + down), dir };
        });
    });
  }

  /** What covers some characters, as high as their lines. */
  getLineRects(start: number, end: number): Rect[] {
    const { Tight } = this.#drawing.RectWidthStyle;
    const rects = visibleRects(this.#drawing, (heightStyle) => this.getRectsForRange(start, end, heightStyle, Tight));
    return rects.map(({ rect: [left, top, right, bottom] }) => ({
      x: left,
      y: top,
      width: right - left,
      height: bottom - top,
    }));
  }

  getCaretRect(index: number, isAtLineEnd = false): CaretRect | null {
    const block = this.blockAt(index);
    return block ? caretRect(this.#drawing, block, { index, isAtLineEnd }) : null;
  }

  /** Where a click puts the caret: never into the line below the point. */
  getCaretPlaceAt(x: number, y: number): CaretPlace {
    const { pos, affinity } = this.getGlyphPositionAtCoordinate(x, y);
    const isBehind = affinity === this.#drawing.Affinity.Upstream;
    const next = isBehind ? this.#lines.findIndex(({ startIndex }) => startIndex === pos) : 0;
    const goesOn = next > 0 && !this.#lines[next - 1].isHardBreak;
    return goesOn ? this.getLineEnd(next - 1) : { index: pos, isAtLineEnd: false };
  }

  /** The same in a line that is there. Beside much larger letters, lines lie upon one another. */
  getCaretPlaceInLine(line: number, x: number): CaretPlace {
    let index = line;
    for (const block of this.#visible()) {
      const metric = block.laid.lines[index];
      if (metric) {
        const { pos } = glyphPositionIn(block, x, metric.baseline);
        const { startIndex, isHardBreak } = this.#lines[line];
        const next = this.#lines.at(line + 1);
        // The place between two lines is the end of the upper one and the start of the lower one.
        if (next && !isHardBreak && pos >= next.startIndex) return this.getLineEnd(line);
        // Beside a broken word from right to left, the drawing library answers with a letter of the line above.
        return { index: Math.max(startIndex, pos), isAtLineEnd: false };
      }
      index -= block.laid.lines.length;
    }
    return { index: 0, isAtLineEnd: false };
  }

  /** Behind the last letter of a line, and behind the spaces, too, where nothing goes on below. */
  getLineEnd(line: number): CaretPlace {
    const { startIndex, endIndex, endExcludingWhitespaces, isHardBreak } = this.#lines[line];
    const index = isHardBreak ? endIndex : endExcludingWhitespaces;
    return { index, isAtLineEnd: index > startIndex && index === this.#lines[line + 1]?.startIndex };
  }

  getShapedLines(): ShapedLine[] {
    return this.#visible().flatMap(shapedLinesOf);
  }

  getMarkers(): ListMarkerText[] {
    return this.#visible().flatMap(({ marker }) => marker ?? []);
  }

  /** The characters that no font has. */
  unresolvedCodepoints(): number[] {
    return [...new Set(this.#blocks.flatMap(({ paragraph }) => [...paragraph.unresolvedCodepoints()]))];
  }

  draw(canvas: Canvas, x: number, y: number): void {
    for (const block of this.#visible()) {
      const own = { paragraph: block.paragraph, x: 0, y: 0 };
      for (const piece of block.placement?.pieces ?? [own]) {
        canvas.drawParagraph(piece.paragraph, x + block.x + piece.x, y + block.y + piece.y);
      }
      if (block.marker) canvas.drawParagraph(block.marker.paragraph, x + block.marker.x, y + block.marker.y);
    }
  }

  /** The paragraph that a place belongs to; one between two paragraphs belongs to the first. */
  blockAt(index: number): TextBlock | undefined {
    const visible = this.#visible();
    return visible.find(({ start, length }) => index <= start + length) ?? visible.at(-1);
  }

  /** Hands a paragraph with this key over to whoever sets the text again. This layout then only waits for its end. */
  takeBlock(key: string): TextBlock | undefined {
    const block = this.#blocks.find((each) => each.key === key && !this.#taken.has(each));
    if (!block) return undefined;
    this.#taken.add(block);
    return { ...block, spareLines: takeLines(block) };
  }

  /** Does the same with all lines that were set apart. */
  takeLines(): SetLines[] {
    return this.#blocks.flatMap(takeLines);
  }

  delete(): void {
    releasePieces(this.takeLines());
    releaseBlocks(this.#blocks.filter((block) => !this.#taken.has(block)));
  }

  get #lines(): readonly LineMetrics[] {
    this.#place();
    return this.#placedLines;
  }

  #visible(): TextBlock[] {
    this.#place();
    return this.#blocks.filter(isVisible);
  }
}

/** `y` is one of the paragraph. */
function glyphPositionIn(block: TextBlock, x: number, y: number): PositionWithAffinity {
  const { pos, affinity } = block.paragraph.getGlyphPositionAtCoordinate(x - block.x, y);
  return { pos: block.isEmpty ? block.start : toTextIndex(block, pos), affinity };
}

const isVisible = (block: TextBlock) => block.isVisible;

function takeLines(block: TextBlock): SetLines[] {
  const lines = [...(block.placement?.pieces ?? []), ...block.spareLines];
  block.placement = null;
  block.spareLines = [];
  return lines;
}

export function releaseBlocks(blocks: readonly TextBlock[]): void {
  for (const { paragraph, marker } of blocks) {
    paragraph.delete();
    marker?.paragraph.delete();
  }
}
