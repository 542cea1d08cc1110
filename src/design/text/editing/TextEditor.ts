import { type DesignNode, type Rect, resolveTextDirection } from '#design/scene';
import { type DisplayedOffsets, displayedOffsets } from '../displayed/displayedOffsets';
import { graphemeBoundary } from '../measure/graphemes';
import type { CaretPlace } from '../paragraph/blocks/caretRect';
import type { TextBlockLayout } from '../paragraph/blocks/TextBlockLayout';
import { textTop } from '../paragraph/textTop';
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
  /** The text in which the caret was placed. */
  #placedIn = '';
  /** The line goes on in the next one, and the caret stands in the upper one. */
  #isAtLineEnd = false;
  /** Where arrows up and down look for their place in each line. Shorter lines on the way don't change it, any other move does. */
  #column: number | null = null;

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
  select(cursor: number, anchor: number | null = null, isAtLineEnd = false): void {
    this.#cursor = cursor;
    this.#anchor = anchor;
    this.#isAtLineEnd = isAtLineEnd;
    this.#column = null;
    this.#placedIn = this.text;
  }

  /** Undo may have changed the text before the caret, which stays with what follows it. */
  followText(): void {
    const { text } = this;
    if (this.isActive && text !== this.#placedIn) this.select(placeAfterEdit(this.#placedIn, this.#cursor, text));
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

  setCursorAt(x: number, y: number, extend = false): void {
    const place = this.#placeAt(x, y);
    if (place) this.#moveTo(place, extend);
  }

  selectWordAt(x: number, y: number): void {
    const place = this.#placeAt(x, y);
    if (place) this.selectWord(place.index);
  }

  selectLineAt(x: number, y: number): void {
    const place = this.#placeAt(x, y);
    const line = place && this.#lineAt(place);
    if (line) this.select(line.end.index, line.start.index, line.end.isAtLineEnd);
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

  /** To the left edge of the line. */
  moveToLineStart(extend = false): void {
    this.moveToLineEdge(this.#isRtl ? 'end' : 'start', extend);
  }

  /** To the right edge. */
  moveToLineEnd(extend = false): void {
    this.moveToLineEdge(this.#isRtl ? 'start' : 'end', extend);
  }

  /** In the order of reading. */
  moveToLineEdge(edge: 'start' | 'end', extend = false): void {
    const line = this.#lineAt({ index: this.caretIndex ?? 0, isAtLineEnd: this.#isAtLineEnd });
    if (line) this.#moveTo(line[edge], extend);
  }

  moveToTextStart(extend = false): void {
    this.#moveTo(at(0), extend);
  }

  moveToTextEnd(extend = false): void {
    this.#moveTo(at(this.text.length), extend);
  }

  moveWordLeft(extend = false): void {
    this.#moveTo(at(wordStartBefore(this.text, this.caretIndex ?? 0)), extend);
  }

  moveWordRight(extend = false): void {
    this.#moveTo(at(nextWordStart(this.text, this.caretIndex ?? 0)), extend);
  }

  /** Where the next character ends or the one before begins. */
  nextPlace(direction: -1 | 1): number {
    return graphemeBoundary(this.text, this.caretIndex ?? 0, direction);
  }

  getCaretRect(): { x: number; y0: number; y1: number } | null {
    const shown = this.#shown();
    const caret = shown?.layout.getCaretRect(shown.offsets.toDisplayed(this.caretIndex ?? 0), this.#isAtLineEnd);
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

  #moveTo({ index, isAtLineEnd }: CaretPlace, extend: boolean): void {
    this.select(index, extend ? (this.#anchor ?? this.caretIndex) : null, isAtLineEnd);
  }

  /** Without `extend`, a selection only ends: at its start (0) or its end (1). */
  #step(direction: -1 | 1, side: 0 | 1, extend: boolean): void {
    const selection = this.getSelectionRange();
    this.#moveTo(at(selection && !extend ? selection[side] : this.nextPlace(direction)), extend);
  }

  /** Above the first line lies the start of the text, and below the last one its end. */
  #moveByLine(direction: -1 | 1, extend: boolean): void {
    const shown = this.#shown();
    const column = this.#column ?? this.getCaretRect()?.x;
    if (!shown || column === undefined) return;
    const { layout, offsets } = shown;
    const lines = layout.getLineMetrics();
    const line = this.#lineNumberAt({ index: this.caretIndex ?? 0, isAtLineEnd: this.#isAtLineEnd });
    let next = line + direction;
    // Where a long word leaves nothing but the indent in a line, no caret can stand there.
    while (lines[next] && lines[next].startIndex === lines[next + 1]?.startIndex) next += direction;
    if (lines[next]) {
      const place = layout.getCaretPlaceInLine(next, column);
      this.#moveTo({ ...place, index: offsets.toTyped(place.index) }, extend);
    } else this.#moveTo(at(next < 0 ? 0 : this.text.length), extend);
    this.#column = column;
  }

  #lineNumberAt({ index, isAtLineEnd }: CaretPlace): number {
    const shown = this.#shown();
    if (!shown) return -1;
    const { layout, offsets } = shown;
    const found = layout.getLineNumberAt(offsets.toDisplayed(index) - (isAtLineEnd ? 1 : 0));
    // Behind the last letter.
    return found < 0 ? layout.getLineMetrics().length - 1 : found;
  }

  #lineAt(place: CaretPlace): { start: CaretPlace; end: CaretPlace } | null {
    const shown = this.#shown();
    if (!shown) return null;
    const { layout, offsets } = shown;
    const lines = layout.getLineMetrics();
    const line = this.#lineNumberAt(place);
    if (!lines[line]) return null;
    const end = layout.getLineEnd(line);
    return {
      start: at(offsets.toTyped(lines[line].startIndex)),
      end: { ...end, index: offsets.toTyped(end.index) },
    };
  }

  #placeAt(x: number, y: number): CaretPlace | null {
    const shown = this.#shown();
    if (!shown) return null;
    const place = shown.layout.getCaretPlaceAt(x, y - shown.top);
    return { ...place, index: shown.offsets.toTyped(place.index) };
  }

  /** The text as it lies in its node, `top` below its upper edge. */
  #shown(): { layout: TextBlockLayout; offsets: DisplayedOffsets; top: number } | null {
    const { node } = this;
    const layout = node && this.#host.texts?.textLayout(node);
    if (!node || !layout) return null;
    return { layout, offsets: displayedOffsets(node), top: textTop(node, layout.getHeight()) };
  }
}

const at = (index: number): CaretPlace => ({ index, isAtLineEnd: false });

/** A place in a text that has changed since. It stays with what follows it. */
export function placeAfterEdit(before: string, place: number, text: string): number {
  const most = Math.min(text.length, before.length - place);
  let same = 0;
  while (same < most && text.at(-1 - same) === before.at(-1 - same)) same++;
  return text.length - same;
}
