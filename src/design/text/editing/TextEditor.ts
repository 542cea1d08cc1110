import type { DesignNode, Rect } from '#design/scene';
import { resolveTextDirection } from '../direction/resolveTextDirection';
import { type DisplayedOffsets, displayedOffsets } from '../displayed/displayedOffsets';
import { graphemeBoundary } from '../measure/graphemes';
import type { TextBlockLayout } from '../paragraph/blocks/TextBlockLayout';
import { nextWordStart, wordAt, wordStartBefore } from './isWordSeparator';
import type { TextEditingHost } from './TextEditingHost';

/** The caret and the selection in the one text that is being typed. Places count the text's 16-bit units, points lie in the node. */
export class TextEditor {
  /** It blinks. */
  caretVisible = true;
  readonly #host: Pick<TextEditingHost, 'graph' | 'texts'>;
  #nodeId: string | null = null;
  #cursor = 0;
  #anchor: number | null = null;

  constructor(host: Pick<TextEditingHost, 'graph' | 'texts'>) {
    this.#host = host;
  }

  start(node: DesignNode): void {
    this.#nodeId = node.id;
    this.select(node.text.length);
  }

  stop(): void {
    this.#nodeId = null;
    this.#anchor = null;
  }

  get isActive(): boolean {
    return this.#nodeId !== null;
  }

  get nodeId(): string | null {
    return this.#nodeId;
  }

  get node(): DesignNode | undefined {
    return this.#nodeId === null ? undefined : this.#host.graph.getNode(this.#nodeId);
  }

  get text(): string {
    return this.node?.text ?? '';
  }

  get caretIndex(): number | null {
    return this.isActive ? Math.min(this.#cursor, this.text.length) : null;
  }

  /** Puts the caret at a place, and selects from `anchor` to there. */
  select(cursor: number, anchor: number | null = null): void {
    this.#cursor = cursor;
    this.#anchor = anchor;
  }

  hasSelection(): boolean {
    return this.getSelectionRange() !== null;
  }

  getSelectionRange(): [start: number, end: number] | null {
    if (this.#anchor === null || this.caretIndex === null) return null;
    const anchor = Math.min(this.#anchor, this.text.length);
    if (anchor === this.caretIndex) return null;
    return anchor < this.caretIndex ? [anchor, this.caretIndex] : [this.caretIndex, anchor];
  }

  /** The selection, or the caret twice. */
  getRange(): [start: number, end: number] {
    const caret = this.caretIndex ?? 0;
    return this.getSelectionRange() ?? [caret, caret];
  }

  getSelectedText(): string {
    return this.text.slice(...this.getRange());
  }

  selectAll(): void {
    this.select(this.text.length, 0);
  }

  selectWord(offset: number): void {
    const [start, end] = wordAt(this.text, offset);
    this.select(end, start);
  }

  selectLine(offset: number): void {
    const line = this.#lineAt(offset);
    if (line) this.select(line.end, line.start);
  }

  setCursorAt(x: number, y: number, extend = false): void {
    const offset = this.#offsetAt(x, y);
    if (offset !== null) this.#moveTo(offset, extend);
  }

  selectWordAt(x: number, y: number): void {
    const offset = this.#offsetAt(x, y);
    if (offset !== null) this.selectWord(offset);
  }

  selectLineAt(x: number, y: number): void {
    const offset = this.#offsetAt(x, y);
    if (offset !== null) this.selectLine(offset);
  }

  moveLeft(extend = false): void {
    this.#step(this.#isRtl ? 1 : -1, 0, extend);
  }

  moveRight(extend = false): void {
    this.#step(this.#isRtl ? -1 : 1, 1, extend);
  }

  moveUp(extend = false): void {
    this.#moveByLine(-1, extend);
  }

  moveDown(extend = false): void {
    this.#moveByLine(1, extend);
  }

  moveToLineStart(extend = false): void {
    this.#moveToLineEdge(this.#isRtl ? 'end' : 'start', extend);
  }

  moveToLineEnd(extend = false): void {
    this.#moveToLineEdge(this.#isRtl ? 'start' : 'end', extend);
  }

  moveWordLeft(extend = false): void {
    this.#moveTo(wordStartBefore(this.text, this.caretIndex ?? 0), extend);
  }

  moveWordRight(extend = false): void {
    this.#moveTo(nextWordStart(this.text, this.caretIndex ?? 0), extend);
  }

  /** Where the next character ends or the one before begins. */
  nextPlace(direction: -1 | 1): number {
    return graphemeBoundary(this.text, this.caretIndex ?? 0, direction);
  }

  getCaretRect(): { x: number; y0: number; y1: number } | null {
    const shown = this.#shown();
    const caret = shown?.layout.getCaretRect(shown.offsets.toDisplayed(this.caretIndex ?? 0));
    return shown && caret ? { x: caret.x, y0: caret.top + shown.top, y1: caret.bottom + shown.top } : null;
  }

  getSelectionRects(): Rect[] {
    const shown = this.#shown();
    const range = this.getSelectionRange();
    if (!shown || !range) return [];
    const [start, end] = range.map(shown.offsets.toDisplayed);
    return shown.layout.getLineRects(start, end).map((rect) => ({ ...rect, y: rect.y + shown.top }));
  }

  get #isRtl(): boolean {
    return this.node !== undefined && resolveTextDirection(this.node) === 'RTL';
  }

  #moveTo(offset: number, extend: boolean): void {
    this.select(offset, extend ? (this.#anchor ?? this.caretIndex) : null);
  }

  /** Without `extend`, a selection only ends: at its start (0) or its end (1). */
  #step(direction: -1 | 1, side: 0 | 1, extend: boolean): void {
    const selection = this.getSelectionRange();
    this.#moveTo(selection && !extend ? selection[side] : this.nextPlace(direction), extend);
  }

  #moveByLine(direction: -1 | 1, extend: boolean): void {
    const caret = this.getCaretRect();
    const line = this.#shown()?.layout.getLineMetricsAt(0);
    if (!caret) return;
    const reach = (line?.height ?? 14) / 2;
    const offset = this.#offsetAt(caret.x, direction < 0 ? caret.y0 - reach : caret.y1 + reach);
    if (offset !== null) this.#moveTo(offset, extend);
  }

  #moveToLineEdge(edge: 'start' | 'end', extend: boolean): void {
    const line = this.#lineAt(this.caretIndex ?? 0);
    if (line) this.#moveTo(line[edge], extend);
  }

  #lineAt(offset: number): { start: number; end: number } | null {
    const shown = this.#shown();
    if (!shown) return null;
    const { layout, offsets } = shown;
    const number = layout.getLineNumberAt(offsets.toDisplayed(offset));
    // Behind the last letter.
    const line = layout.getLineMetrics().at(number);
    return line
      ? { start: offsets.toTyped(line.startIndex), end: offsets.toTyped(line.endExcludingWhitespaces) }
      : null;
  }

  #offsetAt(x: number, y: number): number | null {
    const shown = this.#shown();
    if (!shown) return null;
    return shown.offsets.toTyped(shown.layout.getGlyphPositionAtCoordinate(x, y - shown.top).pos);
  }

  /** The text as it lies in its node, `top` below its upper edge. */
  #shown(): { layout: TextBlockLayout; offsets: DisplayedOffsets; top: number } | null {
    const { node } = this;
    const layout = node && this.#host.texts?.textLayout(node);
    if (!node || !layout) return null;
    // A text that is higher than its node stands out on both sides.
    const free = node.height - layout.getHeight();
    const top = { TOP: 0, CENTER: free / 2, BOTTOM: free }[node.textAlignVertical];
    return { layout, offsets: displayedOffsets(node), top };
  }
}
