import type { AnimationProject } from '#animation/document';
import { generateId, isDeepEqual } from '#basics';
import {
  applyChanges,
  type CollaborationChange,
  type CollaborationOperation,
  checkJsonBudget,
  describeChanges,
  diffProjects,
  invertChanges,
  normaliseCollaborationProject,
  readPath,
  reapplyChanges,
  rememberedOperations,
  sharedLimits,
  toCollaborationDocument,
  validateChanges,
  validateOperation,
  withBothSeen,
} from '#collaboration/document';
import { operationIdsOf } from '../ahead/lostSince';
import type { CollaborationRoom, RoomMembership } from '../CollaborationRoom';
import type { CollaborationCacheEntry } from '../SessionState';
import { changesBetween } from './changesBetween';
import { listLength } from './listLength';
import { withKeysInSteps } from './withKeysInSteps';

/** An operation that waits for the server's receipt. */
export interface QueuedOperation {
  readonly operation: CollaborationOperation;
  /** It comes from another window, which may have sent it. */
  readonly isTakenOver?: true;
}

export interface CollaborationHistoryEntry {
  /** As they were made first. */
  readonly changes: readonly CollaborationChange[];
  readonly label: string;
  readonly operationId: string;
  /** The operation that took them back; in steps to redo. */
  readonly undoId?: string;
}

const longestQueue = 64;
/** Letters of its JSON text: the largest step there can be, with its pictures, and as much again. */
const largestQueue = 2 * sharedLimits.message;
/** Letters of what an operation says beside its changes. */
const largestFrame = 1000;
const longestHistory = 60;
const largestHistory = sharedLimits.message;
const longestLabel = 160;

const queueFull = 'Очередь заполнена. Подключитесь к серверу или сохраните локальную копию.';

/** Labels that say nothing; what was changed says more. */
const emptyLabels: ReadonlySet<string> = new Set(['Edit', 'Recovered edit']);

/**
 * The shared project as the server has it, and what the user did on top of it: sealed operations that wait for the server,
 * and the draft of the action under way. Everything here happens at once; nothing waits.
 */
export class SharedEdits {
  /** With the confirmed project. */
  #room: CollaborationRoom;
  /** The confirmed project with all that is queued, without the draft. */
  #sealed: AnimationProject;
  #optimistic: AnimationProject;
  #pending: readonly QueuedOperation[] = [];
  #draft: readonly CollaborationChange[] = [];
  /** The last operation, as long as it has never been on its way to the server: the next letter of the same name can still join it. */
  #growing: QueuedOperation | undefined;
  #action: { label: string } | undefined;
  #undo: readonly CollaborationHistoryEntry[] = [];
  #redo: readonly CollaborationHistoryEntry[] = [];

  constructor(room: CollaborationRoom) {
    const project = normaliseCollaborationProject(room.project);
    this.#room = { ...room, project };
    this.#sealed = this.#optimistic = project;
  }

  /** The project as the server had it last, with its revision and members. */
  get room(): CollaborationRoom {
    return this.#room;
  }
  /** What the user sees. */
  get optimistic(): AnimationProject {
    return this.#optimistic;
  }
  get pending(): readonly QueuedOperation[] {
    return this.#pending;
  }
  get draft(): readonly CollaborationChange[] {
    return this.#draft;
  }
  get hasLocal(): boolean {
    return this.#pending.length > 0 || this.#draft.length > 0;
  }
  get isActionOpen(): boolean {
    return this.#action !== undefined;
  }
  get canUndo(): boolean {
    return this.#undo.length > 0;
  }
  get canRedo(): boolean {
    return this.#redo.length > 0;
  }

  /** Until it ends, all edits are one step. */
  beginAction(label: string): void {
    if (this.#action) {
      if (emptyLabels.has(this.#action.label)) this.#action = { label };
      return;
    }
    if (this.#pending.length >= longestQueue && !this.#growing) throw new Error(queueFull);
    this.#action = { label };
  }

  /** The oldest operation. It goes to the server now, so nothing joins it any more. */
  takeHead(): QueuedOperation | undefined {
    const [head] = this.#pending;
    if (head === this.#growing) this.#growing = undefined;
    return head;
  }

  /**
   * Adds to the open action, or to a new one, what the user changed from one project to the other, and tells whether there was anything. Throws a
   * `CollaborationConflict` when others have changed the project so that it no longer fits, and otherwise what is too much for one step or for the queue.
   * Nothing changes then.
   */
  take(previous: AnimationProject, next: AnimationProject, label: string): boolean {
    const changes = changesBetween(previous, next);
    if (!changes.length) return false;
    if (this.#pending.length >= longestQueue && !grownBy(this.#growing?.operation, { changes }))
      throw new Error(queueFull);
    const optimistic = reapplyChanges(this.#optimistic, changes);
    const draft = diffProjects(this.#sealed, optimistic);
    this.#checkRoom(draft);
    this.beginAction(label);
    this.#draft = draft;
    this.#optimistic = optimistic;
    return true;
  }

  /** What is taken now has to go when the action ends: by then nobody could refuse it any more. */
  #checkRoom(draft: readonly CollaborationChange[]): void {
    const { values, levels } = sharedLimits.operation;
    const bytes = largestQueue - listLength(this.#pending) - largestFrame;
    try {
      checkJsonBudget(draft, { bytes, values, levels });
    } catch {
      throw new Error(queueFull);
    }
  }

  /** Ends the action and gives its label; its draft waits to be sealed. */
  closeAction(): string | undefined {
    const label = this.#action?.label;
    this.#action = undefined;
    return label;
  }

  /** Makes the draft one operation that can be undone. Tells whether there was one. */
  sealAction(label: string): boolean {
    const operation = this.sealDraft(label);
    if (!operation) return false;
    const { changes, label: name, id } = operation;
    this.#undo = trimmed([...this.#undo, { changes, label: name, operationId: id }]);
    this.#redo = [];
    return true;
  }

  /** Moves the draft to the end of the queue. Whatever is refused stays a draft. */
  sealDraft(label: string, undoOf?: string): CollaborationOperation | undefined {
    if (!this.#draft.length) return undefined;
    const operation = validateOperation({
      id: generateId(),
      baseRevision: this.#room.revision,
      changes: this.#draft,
      label: emptyLabels.has(label) ? describeChanges(this.#draft) : label.slice(0, longestLabel),
      ...(undoOf !== undefined && { undoOf }),
    });
    const grown = grownBy(this.#growing?.operation, operation);
    const last = { operation: grown ?? operation };
    const pending = grown ? this.#pending.with(-1, last) : [...this.#pending, last];
    if (pending.length > longestQueue || listLength(pending) > largestQueue)
      throw new Error('Очередь заполнена. Сохраните локальную копию.');
    this.#pending = pending;
    this.#growing = last;
    this.#draft = [];
    this.#sealed = this.#optimistic;
    return { ...operation, id: last.operation.id };
  }

  /** Takes back the user's own last step, as a new one. Tells whether there was one; throws when others have changed the same since. */
  undo(): boolean {
    const entry = this.#undo.at(-1);
    if (!entry) return false;
    const operation = this.#reverse(invertChanges(entry.changes), `Undo: ${entry.label}`, entry.operationId);
    this.#undo = this.#undo.slice(0, -1);
    this.#redo = [...this.#redo, { ...entry, undoId: operation.id }];
    return true;
  }

  redo(): boolean {
    const entry = this.#redo.at(-1);
    if (!entry) return false;
    const { changes, label, undoId } = entry;
    const operation = this.#reverse(changes, `Redo: ${label}`, undoId);
    this.#redo = this.#redo.slice(0, -1);
    this.#undo = [...this.#undo, { changes, label, operationId: operation.id }];
    return true;
  }

  #reverse(changes: readonly CollaborationChange[], label: string, undoOf: string | undefined): CollaborationOperation {
    if (this.#pending.length >= longestQueue || this.#draft.length)
      throw new Error('Сначала синхронизируйте очередь изменений.');
    const before = this.#optimistic;
    this.#optimistic = reapplyChanges(before, changes);
    this.#draft = changes;
    try {
      return this.sealDraft(label, undoOf) as CollaborationOperation; // there is a draft
    } catch (failure) {
      // Nobody sees this step, so nobody may get it later either.
      this.#optimistic = before;
      this.#draft = [];
      throw failure;
    }
  }

  /** Forgets what the server has confirmed, and tells what that was. Of each window's own operations these must be the oldest. */
  acknowledge(ids: ReadonlySet<unknown>): readonly QueuedOperation[] {
    const isWaiting = ({ operation }: QueuedOperation) => !ids.has(operation.id);
    const own = this.#pending.filter(({ isTakenOver }) => !isTakenOver);
    const firstWaiting = own.findIndex(isWaiting);
    if (firstWaiting >= 0 && !own.slice(firstWaiting).every(isWaiting))
      throw new Error('Invalid non-contiguous operation receipt');
    const taken = this.#pending.filter((each) => !isWaiting(each));
    this.#pending = this.#pending.filter(isWaiting);
    return taken;
  }

  /**
   * The server's project as it is after a break; the user's own edits have yet to be put on top of it. Where one side has moved or trimmed what the other one
   * has set in motion meanwhile, these edits take the motion along, and are as many steps as before. Tells whether they did. `taken` are those before them that
   * the server has had already.
   */
  confirm(room: CollaborationRoom, taken: readonly QueuedOperation[]): boolean {
    const before = this.#room.project;
    this.#room = room;
    if (!this.#pending.length) return false;
    try {
      const joined = withOperations(room.project, this.#pending);
      const whole = withBothSeen(joined, withOperations(before, taken), this.#sealed, room.project);
      // What is in the user's hand may be about keys that the page has shown, as they were.
      const isHeld = this.#action !== undefined || this.#draft.length > 0;
      const shown = toCollaborationDocument(this.#optimistic);
      const keys = diffProjects(joined, whole).filter(({ path }) => !isHeld || !readPath(shown, path).exists);
      if (!keys.length) return false;
      const operations = withKeysInSteps(
        this.#pending.map(({ operation }) => operation),
        keys,
      );
      const pending = this.#pending.map((each, k) => ({ ...each, operation: validateOperation(operations[k]) }));
      withOperations(room.project, pending);
      this.#pending = pending;
      this.#growing = undefined;
      this.#undo = withKeysInSteps(this.#undo, keys);
      return true;
    } catch {
      // Whether the edits themselves fit, `rebase` tells.
      return false;
    }
  }

  /** The next operation that the server has accepted, by whomever. One that it made for this user is a step of theirs, in each of their windows. */
  confirmOperation({ id, changes, label, undoOf }: CollaborationOperation, isAskedFor = false): void {
    this.#room = {
      ...this.#room,
      revision: this.#room.revision + 1,
      operationId: id,
      earlierOperationIds: operationIdsOf(this.#room).slice(-rememberedOperations),
      project: applyChanges(this.#room.project, changes),
    };
    const isWaiting = (own: string) => this.#pending.some(({ operation }) => operation.id === own);
    const sent = this.#pending.find(({ operation }) => operation.id === id)?.operation;
    // It was on its way before a break, after which it took keys along.
    if (sent && !isDeepEqual(sent.changes, changes))
      this.#undo = this.#undo.map((step) => (step.operationId === id ? { ...step, changes } : step));
    // Another window has taken it back.
    if (undoOf && !isWaiting(id)) this.#undo = this.#undo.filter(({ operationId }) => operationId !== undoOf);
    if (!isAskedFor) return;
    // What the user has done since it was asked for comes after it.
    const earlier = this.#undo.filter(({ operationId }) => !isWaiting(operationId));
    const later = this.#undo.filter(({ operationId }) => isWaiting(operationId));
    this.#undo = trimmed([...earlier, { changes, label, operationId: id }, ...later]);
    this.#redo = [];
  }

  updateMembership({ role, archived, members }: RoomMembership): void {
    this.#room = { ...this.#room, role, archived, members };
  }

  /** Puts everything that the server doesn't have yet on top of its project. Throws when something no longer fits; nothing changes then. */
  rebase(): void {
    const { sealed, optimistic } = this.#onTopOf(this.#room.project);
    this.#sealed = sealed;
    this.#optimistic = optimistic;
  }

  /** Another state of the project with the user's edits; nothing where they don't fit. */
  onTopOf(project: AnimationProject): AnimationProject | undefined {
    try {
      return this.#onTopOf(project).optimistic;
    } catch {
      return undefined;
    }
  }

  #onTopOf(project: AnimationProject) {
    const sealed = withOperations(project, this.#pending);
    return { sealed, optimistic: reapplyChanges(sealed, this.#draft) };
  }

  /** Drops all that the server doesn't have. */
  acceptServer(): void {
    this.#pending = this.#draft = [];
    this.#growing = undefined;
    this.#undo = this.#redo = [];
    this.#action = undefined;
    this.#sealed = this.#optimistic = this.#room.project;
  }

  /**
   * Brings back what the device kept, and puts on top what the user has done since. Tells whether that fits; if not, only what was kept is left.
   * Throws when what was kept can't be used.
   */
  restore(entry: CollaborationCacheEntry): boolean {
    const [pending, draft, undo] = [this.#pending, this.#draft, this.#undo];
    this.#pending = this.#draft = [];
    this.#sealed = this.#optimistic = this.#room.project;
    checkQueue(entry.pending);
    validateChanges(entry.draft);
    const room = this.#goneOnFrom(entry.room);
    // With a conflict it is what the user can only take along as a copy, which may have more than can be shared.
    const optimistic = entry.conflict === undefined ? normaliseCollaborationProject(entry.project) : entry.project;
    this.#room = room;
    this.#sealed = room.project;
    this.#optimistic = optimistic;
    this.#pending = entry.pending;
    this.#growing = undefined;
    this.#draft = entry.draft;
    this.#undo = trimmed(entry.undo ?? []);
    this.#redo = trimmed(entry.redo ?? []);
    if (entry.conflict !== undefined) return false;
    this.rebase();
    try {
      this.add(pending, draft);
    } catch {
      return false;
    }
    this.#undo = trimmed([...this.#undo, ...undo]);
    return true;
  }

  /**
   * Adds edits that were made in another window, or before the device's were read, and takes over a later state of the project that they were made on.
   * Throws when they don't fit; nothing changes then.
   */
  add(pending: readonly QueuedOperation[], draft: readonly CollaborationChange[], later?: CollaborationRoom): void {
    const room = later ? this.#goneOnFrom(later) : this.#room;
    const known = new Set(this.#pending.map(({ operation }) => operation.id));
    const added = pending
      .filter(({ operation }) => !known.has(operation.id))
      .map(({ operation }): QueuedOperation => ({ operation, isTakenOver: true }));
    if (!added.length && !draft.length && !later) return;
    this.sealDraft('Recovered edit');
    const [before, roomBefore] = [this.#pending, this.#room];
    checkQueue([...before, ...added]);
    this.#pending = [...before, ...added];
    this.#growing = undefined;
    this.#draft = draft;
    this.#room = room;
    try {
      this.rebase();
    } catch (failure) {
      this.#room = roomBefore;
      this.#pending = before;
      this.#draft = [];
      throw failure;
    }
  }

  /** A state of the project that this device kept. Who may do what there, the server has told since. */
  #goneOnFrom(room: CollaborationRoom): CollaborationRoom {
    const { role, archived, members } = this.#room;
    return { ...room, project: normaliseCollaborationProject(room.project), role, archived, members };
  }

  entry(): Omit<CollaborationCacheEntry, 'conflict' | 'isOverlap'> {
    return {
      room: this.#room,
      pending: this.#pending,
      draft: this.#draft,
      project: this.#optimistic,
      undo: this.#undo,
      redo: this.#redo,
    };
  }
}

function withOperations(project: AnimationProject, pending: readonly QueuedOperation[]): AnimationProject {
  return pending.reduce((before, { operation }) => reapplyChanges(before, operation.changes), project);
}

/** The first operation with what the second one does to the very same name; nothing when they are about anything else. */
function grownBy(
  first: CollaborationOperation | undefined,
  { changes, undoOf }: Pick<CollaborationOperation, 'changes' | 'undoOf'>,
): CollaborationOperation | undefined {
  const [before] = first?.changes ?? [];
  const [next] = changes;
  const isSameName =
    first?.changes.length === 1 &&
    changes.length === 1 &&
    ['name', 'title'].includes(next.path.at(-1) ?? '') &&
    next.path.join() === before.path.join() &&
    next.after !== before.before &&
    undoOf === first.undoOf;
  return isSameName ? { ...first, changes: [{ ...before, after: next.after }] } : undefined;
}

/** The last steps, as many as there is room for; the very last one can always be taken back. */
function trimmed(entries: readonly CollaborationHistoryEntry[]): readonly CollaborationHistoryEntry[] {
  let kept = entries.slice(-longestHistory);
  while (kept.length > 1 && listLength(kept) > largestHistory) kept = kept.slice(1);
  return kept;
}

function checkQueue(pending: readonly QueuedOperation[]): void {
  if (pending.length > longestQueue) throw new Error('Локальная очередь превышает допустимый размер.');
  for (const { operation } of pending) validateOperation(operation);
  if (listLength(pending) > largestQueue) throw new Error('Локальная очередь превышает допустимый объём памяти.');
}
