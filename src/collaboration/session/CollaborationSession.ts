import { type AnimationProject, inStrictForm } from '#animation/document';
import {
  CollaborationConflict,
  diffProjects,
  normaliseCollaborationProject,
  validateOperation,
} from '#collaboration/document';
import { askThrough, failureMessage, statusOf } from '#platform';
import type { CollaborationParticipant, CollaborationRoom, PresenceState } from './CollaborationRoom';
import { RoomConnection } from './connection/RoomConnection';
import type { ClaimedRecord } from './device/claimRecord';
import { collaborationCacheKey } from './device/collaborationCache';
import { DeviceRecord } from './device/DeviceRecord';
import { SharedEdits } from './edits/SharedEdits';
import { isRetryableError } from './isRetryableError';
import type { SharedMediaOptions, SharedMediaProgress } from './media/SharedMedia';
import { SharedView } from './presence/SharedView';
import type { CollaborationCacheEntry, CollaborationSnapshot, CollaborationStatus, FollowPolicy } from './SessionState';
import { fieldsOf, operationMessage, readyMessage } from './serverMessages';
import { browserDependencies, type CollaborationSessionDependencies, pageOrigin } from './sessionServices';

const accountChanged = 'Аккаунт изменился. Откройте проект заново.';
const rightsChanged = 'Права изменились. Сохраните локальную копию изменений.';
const accessEnded = 'Сессия закончилась или доступ отозван. Сохраните локальную копию.';

/**
 * One open shared project of one user. Edits show at once, are kept on the device, and go to the server one after another;
 * those of others are put below them. What no longer fits is never merged: it becomes a conflict, in which nothing is lost.
 */
export class CollaborationSession {
  readonly userId: string;
  readonly origin: string;
  /** Called when the project changed by more than the editor's own edit. */
  onProject: (project: AnimationProject) => void = () => {};
  /** Called with what the followed participant sees. */
  onFollow: (state: PresenceState) => void = () => {};
  /** Called when comments, members or the history may have changed. */
  onMetadata: () => void = () => {};

  readonly #services: CollaborationSessionDependencies;
  readonly #edits: SharedEdits;
  readonly #record: DeviceRecord;
  readonly #connection: RoomConnection;
  readonly #view: SharedView;
  readonly #media = new AbortController();
  readonly #listeners = new Set<() => void>();
  #room: CollaborationRoom;
  #status: CollaborationStatus = 'connecting';
  #error = '';
  #isOverlap = false;
  #isRefused = false;
  /** The end of the user's access is all that keeps the edits from the server. Whoever is let in again goes on with them. */
  #isOnlyShutOut = false;
  #recovery: AnimationProject | undefined;
  #mediaProgress: SharedMediaProgress | undefined;
  #snapshot: CollaborationSnapshot;
  /** The operation that the server has yet to answer. */
  #sending: string | undefined;
  #claimed: ClaimedRecord | undefined;
  /** Records of windows that are gone, whose edits have yet to be taken over. */
  #left: readonly string[] = [];
  #isRestored = false;
  #isClosing = false;
  #isStopped = false;
  #starting: Promise<void> | undefined;
  #restoring: Promise<void> | undefined;
  #closing: Promise<void> | undefined;
  #endListening = () => {};

  constructor(
    room: CollaborationRoom,
    userId: string,
    origin: string = pageOrigin(),
    dependencies: Partial<CollaborationSessionDependencies> = {},
  ) {
    this.userId = userId;
    this.origin = origin;
    this.#services = { ...browserDependencies(userId), ...dependencies };
    this.#edits = new SharedEdits(room.project);
    this.#room = { ...room, project: this.#edits.confirmed };
    const { clock } = this.#services;
    this.#record = new DeviceRecord({
      clock,
      write: () => this.#services.writeCache(this.#recordKey, this.#cached()),
      onSaved: () => this.#emit(),
      onFailure: (failure) => this.#enterConflict(failure),
    });
    this.#view = new SharedView({
      clock,
      userId,
      send: (state) => {
        if (this.#connection.isReady && this.#isSameContext())
          this.#connection.send({ type: 'presence', state }, 65_535);
      },
      show: (state) => this.onFollow(state),
    });
    this.#connection = this.#createConnection();
    this.#snapshot = this.#makeSnapshot();
  }

  getSnapshot = (): CollaborationSnapshot => this.#snapshot;

  /** Calls the listener after every change. The result ends that. */
  subscribe = (listener: () => void): (() => void) => {
    this.#listeners.add(listener);
    return () => this.#listeners.delete(listener);
  };

  start(): Promise<void> {
    this.#starting ??= this.#startOnce();
    return this.#starting;
  }

  /** What the server doesn't have yet stays on the device, and goes on when the project is opened again. */
  close(): Promise<void> {
    this.#closing ??= this.#closeOnce();
    return this.#closing;
  }

  async retryConnection(): Promise<void> {
    if (!this.#isSameContext()) throw new Error(accountChanged);
    this.#sending = undefined;
    await this.#restore();
    if (this.#isRestored) await this.#connection.retryNow();
  }

  /** Edits from here to `endAction` are one step. */
  beginAction(label = 'Edit'): void {
    this.#checkWritable();
    this.#edits.beginAction(label);
  }

  /** Takes over what changed from one project to the other, and returns the shared one with it. */
  edit(previous: AnimationProject, next: AnimationProject, label = 'Edit'): AnimationProject {
    this.#checkWritable();
    const changes = changesBetween(previous, next);
    if (!changes.length) return this.#edits.optimistic;
    const isWithinAction = this.#edits.isActionOpen;
    this.#edits.beginAction(label);
    try {
      this.#edits.take(changes);
    } catch (failure) {
      // What didn't fit never became part of the shared project, so only `next` has it.
      this.#enterConflict(failure, failure instanceof CollaborationConflict ? next : undefined);
      throw failure;
    }
    this.#showWork();
    this.#record.markDirty();
    this.#record.writeSoon();
    if (!isWithinAction) this.endAction();
    this.#emit();
    return this.#edits.optimistic;
  }

  endAction(): void {
    const label = this.#edits.closeAction();
    if (label === undefined) return;
    if (this.#status === 'conflict') {
      this.#keepQuietly();
      return;
    }
    try {
      if (this.#edits.sealAction(label, this.#room.revision)) this.#record.markDirty();
    } catch (failure) {
      this.#enterConflict(failure);
      return;
    }
    this.#emit();
    this.flush().catch(() => {}); // it has become a conflict, which shows
  }

  /** Everything that was done is on the device when it resolves, and on its way to the server. */
  async flush(): Promise<void> {
    if (this.#isStopped) return;
    try {
      if (this.#status !== 'conflict' && !this.#edits.isActionOpen && this.#edits.draft.length) {
        this.#edits.sealDraft('Recovered edit', this.#room.revision);
        this.#record.markDirty();
      }
      await this.#record.durable();
      if (!this.#isClosing) await this.#sendHead();
    } catch (failure) {
      this.#enterConflict(failure);
      throw failure;
    }
  }

  undo(): void {
    this.#stepThroughHistory(() => this.#edits.undo(this.#room.revision));
  }

  redo(): void {
    this.#stepThroughHistory(() => this.#edits.redo(this.#room.revision));
  }

  updatePresence(state: PresenceState): void {
    if (!this.#isStopped && !this.#isClosing) this.#view.update(state);
  }

  /** Shows what another participant sees, by the id of the user or of one window; null ends that. */
  follow(target: string | null): void {
    this.#view.follow(target);
    this.#emit();
  }

  setFollowPolicy(policy: FollowPolicy): void {
    this.#view.policy = policy;
    this.#emit();
  }

  /** The user does something here, which interrupts the following of others. */
  manualInteraction(): void {
    if (this.#view.interrupt()) this.#emit();
  }

  /** Ends a conflict: what didn't fit is dropped, and the project is the server's. */
  async acceptServer(): Promise<void> {
    this.#edits.acceptServer();
    this.#sending = undefined;
    this.#error = '';
    this.#recovery = undefined;
    this.#status = this.#connection.isReady ? 'synced' : 'offline';
    const [refused] = this.#left;
    this.#left = this.#left.slice(1);
    this.#isRestored = true;
    this.#record.open();
    this.#record.markDirty();
    await this.#record.durable();
    if (refused) await this.#services.deleteCache(refused);
    this.#emit(true);
    await this.#takeOverLeft();
    await this.#connection.connect();
  }

  /** The members as the server has them now, after they were changed here. */
  updateMembership({ id, role, members }: Pick<CollaborationRoom, 'id' | 'role' | 'members'>): void {
    if (id !== this.#room.id) return;
    this.#room = { ...this.#room, role, members };
    this.#checkRights();
    this.#emit();
  }

  get #recordKey(): string {
    return this.#claimed?.key ?? collaborationCacheKey(this.origin, this.userId, this.#room.id);
  }

  #isSameContext(): boolean {
    return this.#services.currentOrigin() === this.origin && this.#services.currentUserId() === this.userId;
  }

  #isOpen(): boolean {
    return !this.#isStopped && !this.#isClosing && this.#isSameContext();
  }

  #checkWritable(): void {
    if (this.#isStopped || this.#isClosing) throw new Error('Совместная сессия закрыта.');
    if (!this.#isSameContext()) {
      this.#connection.block();
      throw new Error(accountChanged);
    }
    if (this.#connection.isBlocked || this.#room.role === 'viewer')
      throw new Error('Этот проект открыт только для просмотра.');
    if (this.#status === 'conflict') throw new Error('Сначала сохраните локальную копию или согласуйте конфликт.');
  }

  #stepThroughHistory(step: () => boolean): void {
    this.#checkWritable();
    this.endAction();
    if (!step()) return;
    this.#showWork();
    this.#record.markDirty();
    this.#emit(true);
    this.flush().catch(() => {}); // it has become a conflict, which shows
  }

  async #startOnce(): Promise<void> {
    const wake = async () => {
      if (this.#connection.isReady) return;
      await this.#restore();
      if (this.#isRestored) await this.#connection.connect();
    };
    const changeVisibility = () => {
      if (this.#services.isVisible()) wake();
      else {
        this.endAction();
        this.flush().catch(() => {}); // it has become a conflict, which shows
      }
    };
    const loseLine = () => this.#connection.lineLost();
    const { events } = this.#services;
    events.addEventListener('online', wake);
    events.addEventListener('offline', loseLine);
    events.addEventListener('visibilitychange', changeVisibility, true);
    this.#endListening = () => {
      events.removeEventListener('online', wake);
      events.removeEventListener('offline', loseLine);
      events.removeEventListener('visibilitychange', changeVisibility, true);
    };
    await wake();
  }

  /** Reads what the device kept. Until that has worked nothing is written in its place, and nothing connects. */
  #restore(): Promise<void> {
    if (this.#isRestored || this.#isClosing || this.#recovery) return Promise.resolve();
    this.#restoring ??= this.#restoreOnce().finally(() => {
      this.#restoring = undefined;
    });
    return this.#restoring;
  }

  async #restoreOnce(): Promise<void> {
    let entry: CollaborationCacheEntry | undefined;
    try {
      if (!this.#claimed) {
        this.#claimed = await this.#services.claimRecord(this.#recordKey);
        this.#left = this.#claimed.left;
      }
      entry = await this.#services.readCache(this.#recordKey);
    } catch (failure) {
      this.#fail(failure);
      return;
    }
    if (this.#isClosing) return;
    const hasWork = entry && (entry.pending.length > 0 || entry.draft.length > 0 || entry.conflict !== undefined);
    if (entry?.room.id === this.#room.id && hasWork) {
      try {
        this.#edits.restore(entry);
      } catch (failure) {
        this.#enterConflict(failure, entry.project);
        return;
      }
      const { role, members } = this.#room;
      this.#room = { ...entry.room, project: this.#edits.confirmed, role, members };
      if (entry.conflict !== undefined)
        this.#enterConflict(entry.isOverlap ? new CollaborationConflict() : new Error(entry.conflict));
      else this.#checkRights();
    }
    this.#isRestored = true;
    this.#record.open();
    this.#emit(true);
    await this.#takeOverLeft();
  }

  /** Edits that other windows made before they were gone. */
  async #takeOverLeft(): Promise<void> {
    for (const key of this.#left) {
      if (this.#status === 'conflict') return;
      const entry = await this.#services.readCache(key).catch(() => undefined);
      if (this.#isClosing) return;
      try {
        if (entry) this.#edits.add(entry.pending, entry.draft, this.#room.revision);
      } catch (failure) {
        this.#enterConflict(failure, entry?.project);
        return;
      }
      this.#left = this.#left.slice(1);
      this.#record.markDirty();
      await this.#record.durable();
      await this.#services.deleteCache(key);
      this.#emit(true);
    }
  }

  #createConnection(): RoomConnection {
    return new RoomConnection({
      clock: this.#services.clock,
      origin: this.origin,
      isCurrent: () => this.#isOpen(),
      admit: () => this.#admit(),
      openSocket: (address) => this.#services.openSocket(address),
      greeting: (ticket) => ({
        type: 'authenticate',
        ticket,
        lastRevision: this.#room.revision,
        pendingOperationIds: this.#edits.pending.map(({ operation }) => operation.id),
      }),
      receive: (message) => this.#receive(message),
      onAttempt: (isRepeated) => {
        if (this.#status !== 'conflict') this.#status = isRepeated ? 'reconnecting' : 'connecting';
        this.#emit();
      },
      onFailure: (failure) => {
        this.#isRefused = statusOf(failure) === 401 || statusOf(failure) === 403;
        this.#fail(failure);
        this.#emit();
      },
      onBadMessage: (failure) => this.#giveUpOrReconnect(failure),
      onClose: (code) => this.#lostConnection(code),
    });
  }

  async #admit(): Promise<{ ticket: string; socketPath: string }> {
    if (!this.#isSameContext()) {
      this.#connection.block();
      throw new Error('Аккаунт или сервер изменился. Откройте проект заново.');
    }
    const ask = askThrough(this.#services.request);
    const body = { projectId: this.#room.id };
    const { ticket, userId, socketPath } = await ask('POST /api/collaboration/ticket', { body });
    if (!this.#isClosing && (!this.#isSameContext() || userId !== this.userId)) {
      this.#connection.block();
      throw new Error('Аккаунт изменился. Локальные изменения остались в прежнем аккаунте.');
    }
    return { ticket, socketPath };
  }

  #lostConnection(code: number): void {
    this.#sending = undefined;
    this.#view.forget();
    if (code === 4001 || code === 4003 || !this.#isSameContext()) {
      this.#shutOut(new Error(accessEnded));
      return;
    }
    if (this.#status !== 'conflict') this.#status = this.#services.isOnline() ? 'reconnecting' : 'offline';
    this.#emit();
  }

  async #receive(message: unknown): Promise<void> {
    const fields = fieldsOf(message);
    if (fields.type === 'ready') await this.#becomeReady(fields);
    else if (fields.type === 'operation') await this.#takeOperation(fields);
    else if (fields.type === 'presence') {
      this.#view.meet((fields.participants ?? []) as readonly CollaborationParticipant[]); // as our server sends them
      this.#emit();
    } else if (fields.type === 'error') this.#hearRefusal(fields);
    else if (fields.type === 'changed' || fields.type === 'metadata') this.onMetadata();
    else if (fields.type === 'ping') this.#connection.send({ type: 'pong' });
  }

  async #becomeReady(message: Readonly<Record<string, unknown>>): Promise<void> {
    const { room, acknowledged, presence } = readyMessage(message);
    const decoded = await this.#services.decodeRoom(room, this.#mediaOptions());
    if (!this.#isOpen()) return;
    if (decoded.id !== this.#room.id) throw new Error('Invalid collaboration snapshot');
    const project = normaliseCollaborationProject(decoded.project);
    this.#edits.acknowledge(acknowledged);
    this.#connection.becomeReady();
    this.#isRefused = false;
    this.#sending = undefined;
    this.#room = { ...decoded, project };
    this.#edits.confirm(project);
    this.#view.meet(presence);
    this.#checkRights();
    await this.#keepConfirmed();
    if (!this.#isOpen()) return;
    this.#view.send();
    await this.#sendRest();
  }

  async #takeOperation(message: Readonly<Record<string, unknown>>): Promise<void> {
    const { operation: encoded, revision } = operationMessage(message);
    const operation = validateOperation(await this.#services.decodeOperation(encoded, this.#mediaOptions()));
    if (!this.#isOpen()) return;
    if (revision > this.#room.revision + 1) {
      // Something is missing. The next connection brings the whole project.
      this.#connection.reconnect();
      return;
    }
    if (revision === this.#room.revision + 1) {
      this.#edits.confirmOperation(operation);
      this.#room = { ...this.#room, revision, project: this.#edits.confirmed };
    }
    if (this.#edits.pending[0]?.operation.id === operation.id) {
      this.#edits.acknowledge(new Set([operation.id]));
      this.#sending = undefined;
      this.#connection.answerCame();
    }
    await this.#keepConfirmed();
    if (!this.#isOpen()) return;
    await this.#sendRest();
    this.onMetadata();
  }

  /** Puts the user's edits on top of what the server has now, and keeps both on the device. */
  async #keepConfirmed(): Promise<void> {
    if (this.#status !== 'conflict') {
      try {
        this.#edits.rebase();
        this.#error = '';
        this.#showWork();
      } catch (failure) {
        this.#enterConflict(failure);
      }
    }
    this.#record.markDirty();
    await this.#record.durable();
    if (this.#isOpen()) this.#emit(this.#status !== 'conflict');
  }

  async #sendRest(): Promise<void> {
    await this.#sendHead();
    if (!this.#edits.pending.length) await this.flush().catch(() => {}); // it has become a conflict, which shows
  }

  /** Sends the oldest operation, once the device has it. It leaves the queue with the server's receipt. */
  async #sendHead(): Promise<void> {
    const canSend = () =>
      this.#connection.isReady && this.#isOpen() && !this.#connection.isBlocked && this.#status !== 'conflict';
    while (canSend() && !this.#record.isSaved) await this.#record.durable();
    const [head] = this.#edits.pending;
    if (!canSend() || !head || this.#sending) return;
    const { id } = head.operation;
    this.#sending = id;
    try {
      const operation = await this.#services.encodeOperation(head.operation, this.#mediaOptions());
      if (!canSend() || this.#sending !== id || this.#edits.pending[0] !== head) return;
      if (this.#connection.send({ type: 'operation', operation }, 1_048_576)) this.#connection.expectAnswer();
      else this.#connection.reconnect();
    } catch (failure) {
      if (this.#sending === id) this.#sending = undefined;
      this.#giveUpOrReconnect(failure);
    }
  }

  /** A tunnel is no conflict: the next connection sends and loads again. */
  #giveUpOrReconnect(failure: unknown): void {
    if (this.#isClosing || this.#isStopped) return;
    if (isRetryableError(failure)) {
      this.#sending = undefined;
      this.#connection.reconnect();
    } else this.#enterConflict(failure);
  }

  #hearRefusal({ message, status, operationId }: Readonly<Record<string, unknown>>): void {
    const failure = new Error(String(message));
    this.#sending = undefined;
    this.#connection.answerCame();
    if (status === 401 || status === 403) {
      this.#shutOut(failure);
      this.#connection.reconnect();
    } else if (operationId || status === 409) this.#enterConflict(failure);
    else {
      this.#fail(failure);
      this.#connection.reconnect();
    }
  }

  #checkRights(): void {
    if (this.#room.role === 'viewer' && this.#edits.hasLocal) this.#enterConflict(new Error(rightsChanged));
  }

  #showWork(): void {
    if (this.#status === 'conflict') return;
    if (!this.#connection.isReady) this.#status = 'offline';
    else this.#status = this.#edits.hasLocal ? 'syncing' : 'synced';
  }

  #shutOut(failure: unknown): void {
    this.#connection.block();
    this.#enterConflict(failure, this.#edits.optimistic, this.#status !== 'conflict' || this.#isOnlyShutOut);
  }

  /** `recovery` is the project with what didn't fit. Nothing of it is lost until the user accepts the server's version. */
  #enterConflict(failure: unknown, recovery = this.#edits.optimistic, isOnlyShutOut = false): void {
    this.#recovery ??= recovery;
    this.#isOnlyShutOut = isOnlyShutOut;
    this.#status = 'conflict';
    this.#error = failureMessage(failure);
    this.#isOverlap = failure instanceof CollaborationConflict && failure.isOverlap;
    this.#keepQuietly();
    this.#emit();
  }

  #keepQuietly(): void {
    this.#record.markDirty();
    this.#record.durable().catch((failure) => {
      console.warn('The device doesn’t take the shared project:', failure);
      this.#emit();
    });
  }

  #fail(failure: unknown): void {
    if (this.#status === 'conflict') return; // its reason is what the user has to know
    this.#status = 'offline';
    this.#error = failureMessage(failure);
    this.#emit();
  }

  async #closeOnce(): Promise<void> {
    this.endAction();
    this.#isClosing = true;
    this.#media.abort();
    this.#view.end();
    this.#endListening();
    this.#connection.end();
    try {
      await this.flush();
    } finally {
      this.#isStopped = true;
      this.#record.close();
      this.#listeners.clear();
      this.#claimed?.release();
    }
  }

  #mediaOptions(): SharedMediaOptions {
    const checkOpen = () => {
      if (!this.#isOpen()) throw new Error('Сессия изменилась.');
    };
    return {
      roomId: this.#room.id,
      cacheScope: `${this.origin}:${this.userId}`,
      signal: this.#media.signal,
      request: async (path, request) => {
        checkOpen();
        const answer = await this.#services.request(path, request);
        checkOpen();
        return answer;
      },
      onProgress: (progress) => {
        this.#mediaProgress = progress.loaded < progress.total ? progress : undefined;
        this.#emit();
      },
    };
  }

  #cached(): CollaborationCacheEntry {
    return {
      room: this.#room,
      ...this.#edits.entry(),
      ...(this.#status === 'conflict' &&
        !this.#isOnlyShutOut && {
          conflict: this.#error,
          isOverlap: this.#isOverlap,
          ...(this.#recovery && { project: this.#recovery }),
        }),
    };
  }

  #emit(isProjectChanged = false): void {
    if (this.#isStopped) return;
    this.#snapshot = this.#makeSnapshot();
    for (const listener of this.#listeners) listener();
    if (isProjectChanged) this.onProject(this.#edits.optimistic);
  }

  #makeSnapshot(): CollaborationSnapshot {
    const { pending, draft, optimistic, canUndo, canRedo } = this.#edits;
    const canEdit =
      !this.#connection.isBlocked && !this.#isClosing && this.#status !== 'conflict' && this.#room.role !== 'viewer';
    const count = pending.length + (draft.length ? 1 : 0);
    return {
      room: this.#room,
      project: optimistic,
      status: this.#status,
      error: this.#error,
      isOverlap: this.#status === 'conflict' && this.#isOverlap,
      participants: this.#view.participants,
      pending: count,
      localQueued: count > 0 && this.#record.isSaved,
      isWriting: this.#record.isWriting,
      isLockedOut: this.#isRefused || this.#connection.isBlocked,
      canUndo: canEdit && canUndo,
      canRedo: canEdit && canRedo,
      following: this.#view.following,
      followPolicy: this.#view.policy,
      followPaused: this.#view.isPaused,
      ...(this.#recovery && { recovery: this.#recovery }),
      ...(this.#mediaProgress && { mediaProgress: this.#mediaProgress }),
    };
  }
}

/** What is pasted or imported may bring more along than shared projects take: that stays behind. */
function changesBetween(previous: AnimationProject, next: AnimationProject): ReturnType<typeof diffProjects> {
  try {
    return diffProjects(previous, next);
  } catch (failure) {
    const strict = inStrictForm(next);
    if (strict === next) throw failure;
    return diffProjects(previous, strict);
  }
}
