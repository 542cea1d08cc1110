import { type AnimationProject, inStrictForm } from '#animation/document';
import { sameJson } from '#basics';
import {
  archivedReason,
  CollaborationConflict,
  diffProjects,
  normaliseCollaborationProject,
  rememberedOperations,
  validateOperation,
} from '#collaboration/document';
import { askThrough, failureMessage, statusOf } from '#platform';
import { AheadOfServer } from './ahead/AheadOfServer';
import { hasComeBy, operationIdsOf } from './ahead/lostSince';
import type { CollaborationParticipant, CollaborationRoom, PresenceState, RoomMembership } from './CollaborationRoom';
import { RoomConnection } from './connection/RoomConnection';
import { collaborationCacheKey, hasWork } from './device/collaborationCache';
import { DeviceRecord } from './device/DeviceRecord';
import { isReadable } from './device/isReadable';
import { SharedEdits } from './edits/SharedEdits';
import { isRetryableError } from './isRetryableError';
import type { SharedMediaOptions, SharedMediaProgress } from './media/SharedMedia';
import { SharedView } from './presence/SharedView';
import { firstStage, type SessionEvent, stageAfter, statusAt } from './SessionStage';
import type { CollaborationCacheEntry, CollaborationSnapshot, FollowPolicy } from './SessionState';
import { fieldsOf, operationMessage, readyMessage } from './serverMessages';
import { browserDependencies, type CollaborationSessionDependencies, pageOrigin } from './sessionServices';

const accountChanged = 'Аккаунт изменился. Откройте проект заново.';
const rightsChanged = 'Права изменились. Сохраните локальную копию изменений.';
const serverWentBack = 'Сервер вернулся к более раннему состоянию проекта. Сохраните свою версию как копию.';
const accessEnded = 'Сессия закончилась или доступ отозван. Сохраните локальную копию.';
const wasArchived = 'Владелец архивировал этот проект. Его копия — среди ваших проектов.';
const wasArchivedMeanwhile =
  'Владелец архивировал проект, его копия — среди ваших проектов. Последние правки сохраните в локальную копию.';

const wasUpdated = 'Студия обновилась. Откройте страницу заново.';

/** A browser that lost its connection to what it keeps has a new one by then. */
const readAgainMs = 2000;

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
  readonly #ahead = new AheadOfServer();
  #stage = firstStage;
  #error = '';
  #isOverlap = false;
  #recovery: AnimationProject | undefined;
  #mediaProgress: SharedMediaProgress | undefined;
  #snapshot: CollaborationSnapshot;
  #starting: Promise<void> | undefined;
  #restoring: Promise<void> | undefined;
  #takingOver: Promise<void> | undefined;
  #isLeftAskedFor = false;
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
      ...this.#services,
      key: collaborationCacheKey(origin, userId, room.id),
      readCache: (key) => this.#readRecord(key),
      entry: () => this.#cached(),
      onSaved: () => this.#emit(),
      onFailure: (failure) => this.#enterConflict(failure),
    });
    this.#view = new SharedView({
      clock,
      userId,
      send: (state) => {
        if (this.#stage.line === 'ready' && this.#isSameContext())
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

  /** Closes the project, of which the device then keeps only edits that the server lacks: the user has left it, or has a copy. */
  async forget(): Promise<void> {
    await this.close();
    await this.#services.forgetRecords(collaborationCacheKey(this.origin, this.userId, this.#room.id));
  }

  async retryConnection(): Promise<void> {
    if (!this.#isSameContext()) throw new Error(accountChanged);
    await this.#restore();
    if (this.#stage.life === 'open') await this.#connection.retryNow();
  }

  get isActionOpen(): boolean {
    return this.#edits.isActionOpen;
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
    this.#edits.checkPlace(changes);
    const isWithinAction = this.#edits.isActionOpen;
    this.#edits.beginAction(label);
    try {
      this.#edits.take(changes);
    } catch (failure) {
      // What didn't fit never became part of the shared project, so only `next` has it. What is too much is refused before it shows.
      if (failure instanceof CollaborationConflict) this.#enterConflict(failure, next);
      else if (!isWithinAction) this.#edits.closeAction();
      throw failure;
    }
    this.#step('edited');
    this.#record.markDirty();
    this.#record.writeSoon();
    if (!isWithinAction) this.endAction();
    this.#emit();
    return this.#edits.optimistic;
  }

  endAction(): void {
    const label = this.#edits.closeAction();
    if (label === undefined) return;
    if (!this.#fits) {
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
    if (this.#stage.life === 'unread') await this.#keepUnread();
    if (this.#stage.life === 'closed') return;
    try {
      if (this.#fits && !this.#edits.isActionOpen && this.#edits.draft.length) {
        this.#edits.sealDraft('Recovered edit', this.#room.revision);
        this.#record.markDirty();
      }
      await this.#record.durable();
      if (this.#stage.life !== 'closing') await this.#sendHead();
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
    if (!this.#isEnding) this.#view.update(state);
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

  /** Ends a conflict: what didn't fit is dropped, and the project is the server's. Edits of this window that do fit go on. */
  async acceptServer(): Promise<void> {
    if (this.#stage.edits !== 'leftMisfit') this.#edits.acceptServer();
    this.#connection.endSending();
    this.#endConflict('serverAccepted');
    const { misfitKey } = this.#ahead;
    this.#ahead.misfitKey = undefined;
    if (misfitKey) await this.#services.dropEdits(misfitKey);
    await this.#restore();
    await this.#keepConfirmed();
    if (this.#stage.life !== 'open') return;
    await this.#takeOverLeft();
    this.#connection.connect(); // whoever leaves for their copy needn't wait for it
  }

  /** The members as the server has them now, after they were changed here. */
  updateMembership({ id, ...membership }: RoomMembership & Pick<CollaborationRoom, 'id'>): void {
    if (id !== this.#room.id) return;
    this.#room = { ...this.#room, ...membership };
    const wasLockedOut = this.#stage.edits === 'lockedOut';
    this.#checkRights();
    this.#emit();
    if (wasLockedOut && this.#fits) this.#goOn().catch((failure) => this.#enterConflict(failure));
  }

  #step(event: SessionEvent): void {
    this.#stage = stageAfter(this.#stage, event);
  }

  /** Whether nothing keeps the user's edits from the server but the way there. */
  get #fits(): boolean {
    return this.#stage.edits === 'fit';
  }

  get #isEnding(): boolean {
    return this.#stage.life === 'closing' || this.#stage.life === 'closed';
  }

  #isSameContext(): boolean {
    return this.#services.currentOrigin() === this.origin && this.#services.currentUserId() === this.userId;
  }

  #isOpen(): boolean {
    return !this.#isEnding && this.#isSameContext();
  }

  #checkWritable(): void {
    if (this.#isEnding) throw new Error('Совместная сессия закрыта.');
    if (!this.#isSameContext()) {
      this.#connection.block();
      throw new Error(accountChanged);
    }
    if (this.#connection.isBlocked || this.#room.role === 'viewer')
      throw new Error('Этот проект открыт только для просмотра.');
    if (!this.#fits) throw new Error('Сначала сохраните локальную копию или согласуйте конфликт.');
  }

  #stepThroughHistory(step: () => boolean): void {
    this.#checkWritable();
    this.endAction();
    if (!step()) return;
    this.#step('edited');
    this.#record.markDirty();
    this.#emit(true);
    this.flush().catch(() => {}); // it has become a conflict, which shows
  }

  async #wake(): Promise<void> {
    await this.#restore();
    if (this.#stage.life !== 'open') return;
    if (this.#stage.line === 'ready') await this.#takeOverLeft();
    else await this.#connection.connect();
  }

  async #startOnce(): Promise<void> {
    const wake = () => this.#wake();
    const finishAction = () => {
      this.endAction();
      // Whoever leaves the page for a moment may not come back to it.
      const kept = this.flush().then(() => this.#record.catchUp());
      kept.catch(() => {}); // it has become a conflict, which shows
    };
    const reactions: Record<string, () => void> = {
      online: wake,
      offline: () => this.#connection.lineLost(),
      // Another window on this project may have been closed just now.
      focus: wake,
      visibilitychange: () => (this.#services.isVisible() ? wake() : finishAction()),
      pagehide: () => {
        finishAction();
        this.#record.leave();
      },
    };
    const endings = Object.entries(reactions).map(([event, react]) => {
      const isCaptured = event !== 'focus'; // or that of every field would come, too
      this.#services.events.addEventListener(event, react, isCaptured);
      return () => this.#services.events.removeEventListener(event, react, isCaptured);
    });
    this.#endListening = () => {
      for (const end of endings) end();
    };
    await wake();
  }

  /** Reads what the device kept. Until that has worked nothing is written in its place, and nothing connects. */
  #restore(): Promise<void> {
    if (this.#stage.life !== 'unread' || !this.#fits) return Promise.resolve();
    this.#restoring ??= this.#restoreOnce().finally(() => {
      this.#restoring = undefined;
    });
    return this.#restoring;
  }

  async #restoreOnce(): Promise<void> {
    let entry: CollaborationCacheEntry | undefined;
    try {
      // The server may have lost what an earlier page had, and the next edit would take its place.
      entry = await this.#record.read((left) => !hasWork(left) && !hasComeBy(this.#room, left.room));
    } catch (failure) {
      this.#fail(failure);
      this.#services.clock.after(readAgainMs, () => this.#wake());
      return;
    }
    if (this.#isEnding) return;
    this.#step('recordRead');
    if (entry && !hasWork(entry)) this.#ahead.remember(entry.room);
    else if (entry?.room.id === this.#room.id) {
      const since = this.#edits.hasLocal && this.#cached();
      try {
        if (!this.#edits.restore(entry) && since) await this.#keepBeside(since);
      } catch (failure) {
        if (since) await this.#keepBeside(since);
        this.#enterConflict(failure, entry.project);
        return;
      }
      this.#goOnFrom(entry.room);
      if (entry.conflict !== undefined)
        this.#enterConflict(entry.isOverlap ? new CollaborationConflict() : new Error(entry.conflict));
      else this.#checkRights();
    }
    this.#emit(true);
    await this.#takeOverLeft();
  }

  /** The project is what the device kept of it. Who may do what there, the server has told since. */
  #goOnFrom(room: CollaborationRoom): void {
    const { role, archived, members } = this.#room;
    this.#room = { ...room, project: this.#edits.confirmed, role, archived, members };
  }

  /** While the device's record can't be read, the user's edits are kept beside it. Throws when that fails, too; reading is tried again all the same. */
  async #keepUnread(): Promise<void> {
    await this.#restoring;
    if (!this.#starting || this.#stage.life !== 'unread') return;
    // The press that closes the project is an action itself.
    this.endAction();
    if (this.#edits.hasLocal) await this.#record.keepEdits(this.#cached());
  }

  /** What was done before the device's record was read, and doesn't fit that, waits like the edits of another window. */
  async #keepBeside(since: CollaborationCacheEntry): Promise<void> {
    try {
      await this.#record.keepEdits(since);
    } catch (failure) {
      console.warn('The device doesn’t take the latest edits yet:', failure);
      this.#services.clock.after(readAgainMs, () => this.#keepBeside(since));
    }
  }

  /** Edits that other windows made before they were gone. What can't be taken now is tried again later. */
  #takeOverLeft(): Promise<void> {
    this.#isLeftAskedFor = true;
    this.#takingOver ??= this.#takeOverAll();
    return this.#takingOver;
  }

  async #takeOverAll(): Promise<void> {
    // While a slow device still reads the last one, the server may tell what the first ones waited for.
    while (this.#isLeftAskedFor) {
      this.#isLeftAskedFor = false;
      try {
        await this.#record.takeLeft((entry, key) => this.#takeLeft(entry, key));
        await this.#sendRest();
      } catch (failure) {
        console.warn('What another window left behind waits on the device:', failure);
      }
    }
    this.#takingOver = undefined;
  }

  /** Tells whether the edits are this session's now. */
  #takeLeft(entry: CollaborationCacheEntry, key: string): boolean {
    const isIdle = !hasWork(entry);
    if (!isIdle && !this.#fits) return false;
    const { room, pending, draft, conflict, project } = entry;
    const isReady = this.#stage.line === 'ready';
    const isShutOut = this.#stage.line === 'refused' || this.#connection.isBlocked;
    const { hasLocal } = this.#edits;
    const isSettled = this.#ahead.isSettled(entry, { room: this.#room, isReady, hasLocal });
    // The window may have gone before it got its receipts, and may have known more. The server tells at the beginning of a connection.
    if (isReady && !isSettled) this.#connection.reconnect();
    if (isIdle) return isSettled && key !== collaborationCacheKey(this.origin, this.userId, this.#room.id);
    if (isReady && !isSettled) return false;
    try {
      if (conflict !== undefined) throw new Error(conflict);
      const missing = pending.filter((each) => this.#ahead.isMissing(each));
      // Until the server tells what it has, the latest that any window of this device knew is what there is.
      const isLater = !isReady && room.revision > this.#room.revision;
      const [later, earlier] = isLater ? [room, this.#room] : [this.#room, room];
      // One was made before the server went back to a backup, and one after that.
      if (!isReady && hasComeBy(later, earlier) === false) throw new CollaborationConflict();
      const confirmed = isLater ? normaliseCollaborationProject(room.project) : undefined;
      this.#edits.add(missing, draft, this.#room.revision, confirmed);
      if (confirmed) this.#goOnFrom(room);
    } catch (failure) {
      // Without the server nobody knows yet what they have to fit, but who isn't let in any more will never know.
      if (!isReady && !isShutOut) return false;
      this.#ahead.misfitKey = key;
      this.#hold('leftEditsFailed', failure, project);
      return false;
    }
    this.#checkRights();
    this.#emit(true);
    return true;
  }

  #createConnection(): RoomConnection {
    return new RoomConnection({
      clock: this.#services.clock,
      origin: this.origin,
      isCurrent: () => this.#isOpen(),
      admit: () => this.#admit(),
      openSocket: (address) => this.#services.openSocket(address),
      greeting: (ticket) => {
        const { lastRevision, operationIds } = this.#ahead.questions(this.#room);
        const pendingOperationIds = [...this.#edits.pending.map(({ operation }) => operation.id), ...operationIds];
        return { type: 'authenticate', ticket, lastRevision, pendingOperationIds };
      },
      receive: (message, isCurrent) => this.#receive(message, isCurrent),
      onAttempt: (isRepeated) => {
        this.#step(isRepeated ? 'dialledAgain' : 'dialled');
        this.#emit();
      },
      onPace: () => this.#emit(),
      onFailure: (failure) => {
        const isRefusal = [401, 403].includes(statusOf(failure) ?? 0) && !isRetryableError(failure);
        this.#fail(failure, isRefusal ? 'wasRefused' : 'failed');
        if (isRefusal) this.#takeOverLeft();
      },
      onBadMessage: (failure) => this.#goOnOrGiveUp(failure),
      onClose: (code, reason) => this.#lostConnection(code, reason),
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
    // Something on the way has answered in the server's place, and the next attempt may get through.
    if (!ticket || !userId || !socketPath) throw new Error('Сервер недоступен');
    if (!this.#isEnding && (!this.#isSameContext() || userId !== this.userId)) {
      this.#connection.block();
      throw new Error('Аккаунт изменился. Локальные изменения остались в прежнем аккаунте.');
    }
    return { ticket, socketPath };
  }

  #lostConnection(code: number, reason?: string): void {
    this.#view.forget();
    if (code === 4001 || code === 4003 || !this.#isSameContext()) {
      const archived = this.#edits.hasLocal ? wasArchivedMeanwhile : wasArchived;
      this.#shutOut(new Error(reason === archivedReason ? archived : accessEnded));
      return;
    }
    this.#step(this.#services.isOnline() ? 'hungUp' : 'failed');
    this.#emit();
  }

  /** What takes so long to load that its connection is gone by then is dropped: the next one has begun with what was known before, and brings it again. */
  async #receive(message: unknown, isCurrent: () => boolean): Promise<void> {
    const fields = fieldsOf(message);
    if (fields.type === 'ready') await this.#becomeReady(fields, isCurrent);
    else if (fields.type === 'operation') await this.#takeOperation(fields, isCurrent);
    else if (fields.type === 'presence') {
      this.#view.meet((fields.participants ?? []) as readonly CollaborationParticipant[]); // as our server sends them
      this.#emit();
    } else if (fields.type === 'error') this.#hearRefusal(fields);
    else if (fields.type === 'changed' || fields.type === 'metadata') this.onMetadata();
    else if (fields.type === 'ping') this.#connection.send({ type: 'pong' });
  }

  async #becomeReady(message: Readonly<Record<string, unknown>>, isCurrent: () => boolean): Promise<void> {
    const { room, acknowledged, presence, knownOperationId } = readyMessage(message);
    const decoded = await this.#services.decodeRoom(room, this.#mediaOptions());
    if (!isCurrent()) return;
    if (decoded.id !== this.#room.id) throw new Error('Invalid collaboration snapshot');
    const project = normaliseCollaborationProject(decoded.project);
    this.#edits.acknowledge(acknowledged);
    this.#ahead.hear(acknowledged);
    this.#connection.becomeReady();
    this.#step('becameReady');
    // After the server's data came back from a backup, only those who had the project open know what was done since.
    const server = { ...decoded, project };
    const { known, isRemembered, isUnknown, givenBack } = this.#ahead.compare(
      server,
      knownOperationId,
      this.#room,
      this.#fits,
    );
    const withEdits = isRemembered ? this.#edits.onTopOf(known.project) : this.#edits.optimistic;
    const latest = this.#fits ? withEdits : undefined;
    if (givenBack) this.#connection.beginSending(givenBack.operation.id);
    else if (isUnknown && !sameJson(project, latest ?? known.project)) {
      if (latest) this.#enterConflict(new Error(serverWentBack), latest);
      else await this.#keepForLater(known);
    }
    if (!this.#isOpen()) return;
    const { role, archived, members } = decoded;
    this.#room = givenBack ? { ...known, role, archived, members } : server;
    this.#edits.confirm(givenBack ? normaliseCollaborationProject(known.project) : project);
    this.#view.meet(presence);
    this.#checkRights();
    this.#showConfirmed();
    this.#view.send();
    this.#record.writeSoon();
    await this.#bringBack();
    this.#sendOn().then(() => this.#takeOverLeft());
  }

  /** Gives the server what it lost, before anything else goes there. */
  async #bringBack(): Promise<void> {
    const lost = this.#ahead.givenBack;
    if (!lost) return;
    await this.#record.catchUp();
    try {
      const operation = await this.#services.encodeOperation(lost.operation, this.#mediaOptions());
      if (this.#ahead.givenBack !== lost) return;
      if (this.#connection.send({ type: 'operation', operation, lostIds: lost.ids })) this.#connection.expectAnswer();
    } catch (failure) {
      if (!isRetryableError(failure)) this.#ahead.wasRefused();
      this.#connection.failSending();
      this.#connection.reconnect();
    }
  }

  /** What only this window still knows of waits beside its record until the conflict that the user sees has ended, and is the next one. */
  async #keepForLater(room: CollaborationRoom): Promise<void> {
    const { project } = room;
    await this.#record.keepState({ room, pending: [], draft: [], conflict: serverWentBack, project });
  }

  async #takeOperation(message: Readonly<Record<string, unknown>>, isCurrent: () => boolean): Promise<void> {
    const { operation: encoded, revision, askedBy } = operationMessage(message);
    const operation = validateOperation(await this.#services.decodeOperation(encoded, this.#mediaOptions()));
    if (!isCurrent()) return;
    const lost = this.#ahead.givenBack?.operation;
    const isOvertaken = lost && lost.id !== operation.id && revision > lost.baseRevision;
    if (revision > this.#room.revision + 1 || isOvertaken) {
      // Something is missing, here or there. The next connection brings the whole project.
      this.#connection.reconnect();
      return;
    }
    this.#ahead.wasTaken(operation.id);
    if (revision === this.#room.revision + 1) {
      this.#edits.confirmOperation(operation, askedBy === this.userId);
      this.#room = {
        ...this.#room,
        revision,
        operationId: operation.id,
        earlierOperationIds: operationIdsOf(this.#room).slice(-rememberedOperations),
        project: this.#edits.confirmed,
      };
    }
    if (this.#connection.sending === operation.id || this.#edits.pending[0]?.operation.id === operation.id) {
      this.#edits.acknowledge(new Set([operation.id]));
      this.#connection.endSending();
      this.#record.writeSoon();
    } else this.#record.writeLater();
    this.#showConfirmed();
    this.#sendOn();
    this.onMetadata();
  }

  async #keepConfirmed(): Promise<void> {
    this.#record.markDirty();
    this.#showConfirmed();
    await this.#record.durable();
  }

  /** Puts the user's edits on top of what the server has now. Nobody waits for the device to see that. */
  #showConfirmed(): void {
    if (this.#fits) {
      try {
        this.#edits.rebase();
        this.#error = '';
      } catch (failure) {
        this.#enterConflict(failure);
      }
    }
    this.#emit(this.#fits);
  }

  /** The user's rights are back, and with them the way for the edits. */
  async #goOn(): Promise<void> {
    await this.#keepConfirmed();
    await this.#sendRest();
  }

  /** What others do meanwhile shows while the user's edits are on their way to the device and to the server. */
  async #sendOn(): Promise<void> {
    await this.#sendRest().catch((failure) => this.#goOnOrGiveUp(failure));
  }

  async #sendRest(): Promise<void> {
    await this.#sendHead();
    if (!this.#edits.pending.length) await this.flush().catch(() => {}); // it has become a conflict, which shows
  }

  /** Sends the oldest operation, once the device has it. It leaves the queue with the server's receipt. */
  async #sendHead(): Promise<void> {
    const canSend = () => this.#stage.line === 'ready' && this.#isOpen() && !this.#connection.isBlocked && this.#fits;
    while (canSend() && !this.#record.isSaved) await this.#record.durable();
    if (!canSend() || this.#connection.sending) return;
    const head = this.#edits.takeHead();
    if (!head) return;
    const { id } = head.operation;
    this.#connection.beginSending(id);
    try {
      const operation = await this.#services.encodeOperation(head.operation, this.#mediaOptions());
      if (this.#connection.sending !== id) return;
      if (!canSend() || this.#edits.pending[0] !== head) this.#connection.endSending();
      else if (this.#connection.send({ type: 'operation', operation }, 1_048_576)) this.#connection.expectAnswer();
      else this.#connection.reconnect();
    } catch (failure) {
      if (this.#connection.sending === id) this.#connection.failSending();
      this.#goOnOrGiveUp(failure);
    }
  }

  /**
   * A tunnel is no conflict: the next connection sends and loads again. Nor is what only a newer page understands: this one gives way to it, and
   * until then it keeps what the user does.
   */
  async #goOnOrGiveUp(failure: unknown): Promise<void> {
    const isFinal = !isRetryableError(failure) && (await this.#services.leaveIfOutdated()) === false;
    if (this.#isEnding) return;
    if (isFinal) this.#enterConflict(failure);
    else this.#connection.reconnect();
  }

  /** What the device keeps under a key. What only a newer page understands is left to that, as if the device couldn't read it yet. */
  async #readRecord(key: string): Promise<CollaborationCacheEntry | undefined> {
    const entry = await this.#services.readCache(key);
    if (entry && !isReadable(entry) && (await this.#services.leaveIfOutdated()) !== false) throw new Error(wasUpdated);
    return entry;
  }

  #hearRefusal({ message, status, operationId }: Readonly<Record<string, unknown>>): void {
    const isRightsMatter = status === 401 || status === 403;
    if (operationId && operationId === this.#ahead.givenBack?.operation.id && !isRightsMatter) {
      // Somebody was faster, or the server has no room for it. The next connection gives it what is still missing, or asks the user.
      this.#ahead.wasRefused();
      this.#connection.reconnect();
      return;
    }
    // The user gave it up for the server's version while it was on its way there.
    if (operationId && !isRightsMatter && !this.#edits.pending.some(({ operation }) => operation.id === operationId))
      return;
    const failure = new Error(String(message));
    const isWithoutRoom = status === 507;
    if (isWithoutRoom || (!operationId && !isRightsMatter && status !== 409)) {
      // The server itself has failed, or has no room: for anybody, or today for this user.
      this.#connection.failSending();
      this.#fail(failure);
      this.#connection.reconnect();
      return;
    }
    this.#connection.endSending();
    if (status === 403 && operationId) {
      // The next connection tells whether the user may still watch, or has their rights back already.
      this.#hold('lostRights', failure);
      this.#connection.reconnect();
    } else if (isRightsMatter) {
      this.#shutOut(failure);
      this.#connection.reconnect();
    } else this.#goOnOrGiveUp(failure);
  }

  /** Whoever may only watch keeps their edits until they may change the project again, or have saved a copy. */
  #checkRights(): void {
    if (this.#room.role !== 'viewer') this.#endConflict('gotRights');
    else if (this.#edits.hasLocal) this.#hold('lostRights', new Error(rightsChanged));
  }

  #shutOut(failure: unknown): void {
    this.#connection.block();
    this.#hold('lostRights', failure);
  }

  #enterConflict(failure: unknown, recovery?: AnimationProject): void {
    this.#hold('editsFailed', failure, recovery);
  }

  /** `recovery` is the project with what can't go to the server. Nothing of it is lost until the user accepts the server's version. */
  #hold(event: SessionEvent, failure: unknown, recovery = this.#edits.optimistic): void {
    const { edits } = this.#stage;
    this.#step(event);
    if (edits === 'leftMisfit' && this.#stage.edits === 'misfit') {
      // Accepting the server's version drops the own edits now. What another window left stays on the device, and is the next conflict.
      this.#recovery = undefined;
      this.#ahead.misfitKey = undefined;
    }
    this.#recovery ??= recovery;
    this.#error = failureMessage(failure);
    this.#isOverlap = failure instanceof CollaborationConflict && failure.isOverlap;
    this.#keepQuietly();
    this.#emit();
  }

  #endConflict(event: 'gotRights' | 'serverAccepted'): void {
    const wasConflict = !this.#fits;
    this.#step(event);
    if (!wasConflict || !this.#fits) return;
    this.#error = '';
    this.#recovery = undefined;
  }

  #keepQuietly(): void {
    this.#record.markDirty();
    this.#record.durable().catch((failure) => {
      console.warn('The device doesn’t take the shared project:', failure);
      this.#emit();
    });
  }

  #fail(failure: unknown, event: SessionEvent = 'failed'): void {
    this.#step(event);
    // In a conflict its reason is what the user has to know.
    if (this.#fits) this.#error = failureMessage(failure);
    this.#emit();
  }

  async #closeOnce(): Promise<void> {
    this.endAction();
    this.#record.stopReading();
    this.#step('closeBegan');
    this.#media.abort();
    this.#view.end();
    this.#endListening();
    this.#connection.end();
    try {
      await this.flush();
      await this.#record.catchUp();
    } finally {
      this.#step('closed');
      this.#record.close();
      this.#listeners.clear();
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
      // Other conflicts show themselves again, unless what they came from has ended by then.
      ...(this.#stage.edits === 'misfit' && {
        conflict: this.#error,
        isOverlap: this.#isOverlap,
        ...(this.#recovery && { project: this.#recovery }),
      }),
    };
  }

  #emit(isProjectChanged = false): void {
    if (this.#stage.life === 'closed') return;
    this.#snapshot = this.#makeSnapshot();
    for (const listener of this.#listeners) listener();
    if (isProjectChanged) this.onProject(this.#edits.optimistic);
  }

  #makeSnapshot(): CollaborationSnapshot {
    const { pending, draft, optimistic, canUndo, canRedo } = this.#edits;
    const isUnderWay = this.#edits.hasLocal || this.#connection.isBehind || this.#ahead.givenBack !== undefined;
    const status = statusAt(this.#stage, isUnderWay);
    const isBlocked = this.#connection.isBlocked;
    const canEdit = !isBlocked && !this.#isEnding && this.#fits && this.#room.role !== 'viewer';
    const count = pending.length + (draft.length ? 1 : 0);
    return {
      room: this.#room,
      project: optimistic,
      status,
      error: this.#error,
      isOverlap: status === 'conflict' && this.#isOverlap,
      participants: this.#view.participants,
      pending: count,
      localQueued: count > 0 && this.#record.isSaved,
      isWriting: this.#record.isWriting,
      isLockedOut: this.#stage.line === 'refused' || isBlocked,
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
