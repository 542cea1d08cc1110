import type { GraphChange } from './GraphChange';
import type { UndoBatch, UndoEntry } from './UndoEntry';

export interface UndoManagerOptions {
  /** The most steps that are kept, 200 when not given; 0 and less, or no finite number, means all. */
  limit?: number | null | undefined;
  /** Called after the steps have changed. */
  onChange?: (() => void) | undefined;
}

/** The history of a design: steps that can be taken back and done again. It knows nothing of what they change. */
export class UndoManager {
  /** The next to be undone last. */
  readonly undoStack: UndoEntry[] = [];
  /** The next to be redone last. */
  readonly redoStack: UndoEntry[] = [];
  /** The innermost last. */
  readonly batches: UndoBatch[] = [];
  /** End work that has no step yet, such as a gesture with a batch of its own. */
  readonly settlers = new Set<(isMoving: boolean) => void>();
  readonly limit: number;
  readonly onChange: (() => void) | undefined;

  constructor({ limit, onChange }: UndoManagerOptions = {}) {
    this.limit = limit ?? 200;
    this.onChange = onChange;
  }

  apply(entry: UndoEntry): void {
    this.execute(entry);
  }

  execute(entry: UndoEntry): void {
    entry.forward();
    this.record(entry);
  }

  /** For what has been done already. */
  push(entry: UndoEntry): void {
    this.record(entry);
  }

  record(entry: UndoEntry): void {
    const batch = this.currentBatch;
    if (batch) batch.entries.push(entry);
    else this.pushUndoEntry(entry);
  }

  /** Makes a step of its own even while a batch is open. */
  pushStep(entry: UndoEntry): void {
    this.settle();
    this.pushUndoEntry(entry);
  }

  /** The settler hears whether a step is about to be undone or redone, rather than a new one to begin. */
  onBeforeHistory(settler: (isMoving: boolean) => void): () => void {
    this.settlers.add(settler);
    return () => {
      this.settlers.delete(settler);
    };
  }

  settle(isMoving = false): void {
    for (const settler of [...this.settlers]) settler(isMoving);
  }

  /** Answers with the label of the step that was taken back. An entry that fails is on neither stack afterwards. */
  undo(): string | null {
    this.settle(true);
    const entry = this.undoStack.pop();
    if (!entry) return null;
    entry.inverse();
    this.redoStack.push(entry);
    this.onChange?.();
    this.dropGone();
    return entry.label;
  }

  redo(): string | null {
    this.settle(true);
    const entry = this.redoStack.pop();
    if (!entry) return null;
    entry.forward();
    this.undoStack.push(entry);
    this.onChange?.();
    this.dropGone();
    return entry.label;
  }

  /** What was undone last can't be done again. */
  forgetUndone(): void {
    if (this.redoStack.pop()) this.onChange?.();
  }

  /** Forgets the next steps that would do nothing, so that the user doesn't have to press for them. */
  dropGone(): void {
    const count = () => this.undoStack.length + this.redoStack.length;
    const before = count();
    for (const stack of [this.undoStack, this.redoStack]) while (stack.at(-1)?.isGone?.()) stack.pop();
    if (count() < before) this.onChange?.();
  }

  /** Keeps the next steps, both ways, up to the first one with a change that doesn't fit. */
  keepFitting(fits: (change: GraphChange) => boolean): void {
    for (const stack of [this.undoStack, this.redoStack])
      stack.splice(0, 1 + stack.findLastIndex((entry) => !entry.everyChange?.(fits)));
    this.onChange?.();
  }

  /** What others have begun is no part of it. */
  beginBatch(label: string, coalesceKey?: string): void {
    if (!this.isBatching) this.settle();
    this.batches.push({ label, entries: [], coalesceKey });
  }

  commitBatch(): void {
    const batch = this.batches.pop();
    if (batch?.entries.length) this.record(this.createBatchEntry(batch));
  }

  /** Makes everything that `work` records one step. When it throws, what it did is taken back. */
  runBatch<Result>(label: string, work: () => Result, coalesceKey?: string): Result {
    this.beginBatch(label, coalesceKey);
    let result: Result;
    try {
      result = work();
    } catch (error) {
      this.rollbackBatch();
      throw error;
    }
    this.commitBatch();
    return result;
  }

  rollbackBatch(): void {
    for (const entry of this.batches.pop()?.entries.reverse() ?? []) entry.inverse();
  }

  discardBatches(): void {
    this.batches.length = 0;
  }

  clear(): void {
    this.undoStack.length = 0;
    this.redoStack.length = 0;
    this.discardBatches();
    this.onChange?.();
  }

  get isBatching(): boolean {
    return this.batches.length > 0;
  }

  /** Also true while there is work that settling will make a step. */
  get canUndo(): boolean {
    if (this.undoStack.length) return true;
    return this.settlers.size > 0 && this.batches.some(({ entries }) => entries.length > 0);
  }

  get canRedo(): boolean {
    return this.redoStack.length > 0;
  }

  peekUndo(count = 0): UndoEntry | undefined {
    return this.undoStack.at(-1 - count);
  }

  peekRedo(count = 0): UndoEntry | undefined {
    return this.redoStack.at(-1 - count);
  }

  stateOf(entry: UndoEntry): 'applied' | 'undone' | null {
    if (this.undoStack.includes(entry)) return 'applied';
    return this.redoStack.includes(entry) ? 'undone' : null;
  }

  get undoLabel(): string | null {
    return this.peekUndo()?.label ?? null;
  }

  get redoLabel(): string | null {
    return this.peekRedo()?.label ?? null;
  }

  get currentBatch(): UndoBatch | null {
    return this.batches.at(-1) ?? null;
  }

  createBatchEntry({ label, entries, coalesceKey }: UndoBatch): UndoEntry {
    return {
      label,
      forward: () => {
        for (const entry of entries) entry.forward();
      },
      inverse: () => {
        for (const entry of entries.toReversed()) entry.inverse();
      },
      coalesceKey,
      isGone: () => entries.every((entry) => entry.isGone?.()),
      everyChange: (fits) => entries.every((entry) => entry.everyChange?.(fits)),
    };
  }

  /** The one way by which new work becomes a step. */
  pushUndoEntry(entry: UndoEntry): void {
    const last = this.peekUndo();
    if (last && entry.coalesceKey && entry.coalesceKey === last.coalesceKey) {
      this.undoStack[this.undoStack.length - 1] = { ...entry, inverse: last.inverse };
    } else {
      this.undoStack.push(entry);
    }
    this.redoStack.length = 0;
    this.trimUndoStack();
    this.onChange?.();
  }

  trimUndoStack(): void {
    if (!Number.isFinite(this.limit) || this.limit <= 0) return;
    this.undoStack.splice(0, this.undoStack.length - this.limit);
  }
}
