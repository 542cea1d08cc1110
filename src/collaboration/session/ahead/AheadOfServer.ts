import type { AnimationProject } from '#animation/document';
import { sameJson } from '#basics';
import { CollaborationConflict } from '#collaboration/document';
import type { CollaborationRoom } from '../CollaborationRoom';
import { hasWork } from '../device/collaborationCache';
import type { SharedEdits } from '../edits/SharedEdits';
import type { CollaborationCacheEntry } from '../SessionState';
import { hasComeBy, lostSince, type ProjectState } from './lostSince';
import { type WayBack, wayBackAfter } from './WayBack';

type Lost = NonNullable<ReturnType<typeof lostSince>>;

/** What the server tells of the questions in the greeting. */
interface Answers {
  readonly acknowledged: ReadonlySet<unknown>;
  /** What made the last revision that the page told of, as the server remembers it. */
  readonly knownOperationId: unknown;
}

interface Comparison {
  /** The latest state that this device knows. */
  readonly known: CollaborationRoom;
  /** The same with the user's edits, where they go on and fit it. */
  readonly latest: AnimationProject | undefined;
  /** The server has another project and doesn't know of that state, since its data came back from a backup. */
  readonly isLost: boolean;
  readonly givenBack: Lost | undefined;
}

/**
 * What this device knows of a shared project and the server may not: what an earlier page had, what other windows left, and what was done after the
 * backup from which the server's data came back. The server tells what it has of that at the beginning of each connection.
 */
export class AheadOfServer {
  /** The latest state that an earlier page or another window had, until the server has told whether it still knows of that. */
  #latest: CollaborationRoom | undefined;
  /** Operations that other windows left: whether the server has them, once it was asked. */
  readonly #operations = new Map<string, boolean>();
  /** What the greeting of the connection asked about; by now `#latest` may be another state. */
  #asked: { readonly latest: CollaborationRoom | undefined; readonly revision: number } | undefined;
  /** States that were compared with the server's, but for those that it told itself. */
  readonly #compared: ProjectState[] = [];
  /** The session's own state has been the server's once, which may lose it. Before that it says no more than the server does. */
  #wasConnected = false;
  #wayBack: WayBack = 'nothingLost';
  /** What the server lost last, with the revision that it had when it got that back, or refused it. */
  #lost: Lost | undefined;

  /** What the greeting of a connection asks about. */
  questions({ room, pending }: SharedEdits): { lastRevision: number; pendingOperationIds: readonly string[] } {
    const { revision } = this.#latest ?? room;
    this.#asked = { latest: this.#latest, revision };
    // The server may no longer remember the way from the session's own state, and tells what it knows of one revision only.
    if (this.#latest && room.operationId) this.#askFor([room.operationId]);
    const ownIds = pending.map(({ operation }) => operation.id);
    return { lastRevision: revision, pendingOperationIds: [...ownIds, ...this.#operations.keys()] };
  }

  /** An earlier page had the project like this. */
  remember(room: CollaborationRoom): void {
    this.#latest = room;
  }

  /**
   * Puts what another window left on top of the session's own edits, and tells whether nothing of it is needed any more. While the server is `isReady` and
   * hasn't told yet what it knows of that, the next connection has to ask. Throws when the edits don't fit.
   */
  takeOver(entry: CollaborationCacheEntry, edits: SharedEdits, isReady: boolean): boolean {
    const { room, pending, draft, conflict } = entry;
    const isAsking = isReady && this.#askFor(pending.map(({ operation }) => operation.id));
    // A conflict has the whole project with it.
    const isSettled = (conflict !== undefined || this.#isKnownState(room, edits, isReady)) && !isAsking;
    if (!hasWork(entry) || (isReady && !isSettled)) return isSettled;
    if (conflict !== undefined) throw new Error(conflict);
    // The window may have gone before it got its receipts.
    const missing = pending.filter(({ operation }) => !this.#operations.get(operation.id));
    // Until the server tells what it has, the latest that any window of this device knew is what there is.
    const isLater = !isReady && room.revision > edits.room.revision;
    const [later, earlier] = isLater ? [room, edits.room] : [edits.room, room];
    // One was made before the server went back to a backup, and one after that.
    if (!isReady && hasComeBy(later, earlier) === false) throw new CollaborationConflict();
    edits.add(missing, draft, isLater ? room : undefined);
    return true;
  }

  #askFor(operationIds: readonly string[]): boolean {
    const unasked = operationIds.filter((id) => !this.#operations.has(id));
    for (const id of unasked) this.#operations.set(id, false);
    return unasked.length > 0;
  }

  #isKnownState(left: CollaborationRoom, { room, hasLocal }: SharedEdits, isReady: boolean): boolean {
    if (isReady && [room, ...this.#compared].some((known) => hasComeBy(known, left))) return true;
    const known = this.#latest ?? (hasLocal || this.#wasConnected ? room : undefined);
    // Where others have gone on from a backup, a later state lacks what an earlier one has. Each has its turn then.
    if (isReady || !known || hasComeBy(left, known)) this.#latest = left;
    return false;
  }

  /** What the server gets back before anything else goes there. */
  get givenBack(): Lost | undefined {
    return this.#wayBack === 'givenBack' ? this.#lost : undefined;
  }

  /**
   * Compares what the server has when a connection begins with what is known here. Unless the user's edits fit, nothing is given back.
   */
  compare(
    server: CollaborationRoom,
    { acknowledged, knownOperationId }: Answers,
    edits: SharedEdits,
    fits: boolean,
  ): Comparison {
    const { room } = edits;
    for (const id of this.#operations.keys()) this.#operations.set(id, acknowledged.has(id));
    const remembered = this.#asked?.latest;
    // What the session itself had is compared first if the server lacks it, and the other state isn't known to have it.
    const hasOwn = hasHad(server, room) ?? this.#operations.get(room.operationId ?? '');
    const isOwnFirst = remembered && hasOwn === false && !hasComeBy(remembered, room);
    const known = isOwnFirst ? room : (remembered ?? room);
    if (!isOwnFirst && this.#latest === remembered) this.#latest = undefined;
    this.#wasConnected = true;
    const isPassed = hasHad(server, known);
    const { project, ...state } = known;
    if (!isPassed || known !== room) this.#compared.push(state);
    const isKnown =
      isPassed ?? (!isOwnFirst && (known.revision !== this.#asked?.revision || knownOperationId === known.operationId));
    this.#findLost(server, !isKnown && fits ? known : undefined);
    const withEdits = known === room ? edits.optimistic : edits.onTopOf(known.project);
    const latest = fits ? withEdits : undefined;
    const isLost = !isKnown && !sameJson(server.project, latest ?? known.project);
    return { known, latest, isLost, givenBack: this.givenBack };
  }

  #findLost(server: CollaborationRoom, known: CollaborationRoom | undefined): void {
    const lost = known && lostSince(server, known);
    const before = this.#lost?.operation;
    // Since it refused that, it may have got a part of it from somebody else.
    const isSame = lost?.operation.id === before?.id && server.revision <= (before?.baseRevision ?? 0);
    this.#wayBack = wayBackAfter(this.#wayBack, !lost ? 'lacksNothing' : isSame ? 'lacksTheSame' : 'lacksSomething');
    if (this.#wayBack === 'givenBack') this.#lost = lost;
  }

  wasTaken(operationId: string): void {
    if (operationId === this.givenBack?.operation.id) this.#wayBack = wayBackAfter(this.#wayBack, 'tookIt');
  }

  wasRefused(): void {
    this.#wayBack = wayBackAfter(this.#wayBack, 'refusedIt');
  }
}

/** Whether the server knows of a state. One that names no operations counts as knowing every revision up to its own. */
function hasHad(server: CollaborationRoom, state: ProjectState): boolean | undefined {
  return hasComeBy(server, state) ?? (server.operationId ? undefined : true);
}
