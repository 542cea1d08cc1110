import type { AnimationProject } from '#animation/document';
import {
  archivedReason,
  CollaborationConflict,
  normaliseCollaborationProject,
  validateOperation,
} from '#collaboration/document';
import { askThrough, listen, statusOf } from '#platform';
import { AheadOfServer } from './ahead/AheadOfServer';
import { hasComeBy } from './ahead/lostSince';
import type { CollaborationParticipant, CollaborationRoom, PresenceState, RoomMembership } from './CollaborationRoom';
import { RoomConnection } from './connection/RoomConnection';
import { collaborationCacheKey, hasWork } from './device/collaborationCache';
import { DeviceRecord, readAgainMs } from './device/DeviceRecord';
import { SharedEdits } from './edits/SharedEdits';
import { isRetryableError } from './isRetryableError';
import type { SharedMediaOptions, SharedMediaProgress } from './media/SharedMedia';
import { SharedView } from './presence/SharedView';
import type { SessionEvent } from './SessionStage';
import { SessionStanding } from './SessionStanding';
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
  readonly #ahead = new AheadOfServer();
  readonly #standing = new SessionStanding();
  readonly #record: DeviceRecord;
  readonly #connection: RoomConnection;
  readonly #view: SharedView;
  readonly #media = new AbortController();
  readonly #listeners = new Set<() => void>();
  #mediaProgress: SharedMediaProgress | undefined;
  #snapshot: CollaborationSnapshot;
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
    this.#edits = new SharedEdits(room);
    this.#record = new DeviceRecord({
      ...this.#services,
      key: collaborationCacheKey(origin, userId, room.id),
      entry: () => this.#entry(),
      onSaved: () => this.#emit(),
      onFailure: (failure) => this.#enterConflict(failure),
    });
    this.#view = new SharedView({
      clock: this.#services.clock,
      userId,
      send: (state) => {
        if (this.#standing.line === 'ready' && this.#isSameContext())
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
    if (this.#standing.life === 'open') await this.#connection.retryNow();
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
    const isWithinAction = this.#edits.isActionOpen;
    try {
      if (!this.#edits.take(previous, next, label)) return this.#edits.optimistic;
    } catch (failure) {
      // What didn't fit never became part of the shared project, so only `next` has it. What is too much is refused before it shows.
      if (failure instanceof CollaborationConflict) this.#enterConflict(failure, next);
      throw failure;
    }
    this.#standing.step('edited');
    this.#record.markDirty();
    this.#record.writeSoon();
    if (!isWithinAction) this.endAction();
    this.#emit();
    return this.#edits.optimistic;
  }

  endAction(): void {
    const label = this.#edits.closeAction();
    if (label === undefined) return;
    if (!this.#standing.fits) {
      this.#keepQuietly();
      return;
    }
    try {
      if (this.#edits.sealAction(label)) this.#record.markDirty();
    } catch (failure) {
      this.#enterConflict(failure);
      return;
    }
    this.#emit();
    this.flush().catch(() => {}); // it has become a conflict, which shows
  }

  /** Everything that was done is on the device when it resolves, and on its way to the server. */
  async flush(): Promise<void> {
    if (this.#standing.life === 'unread') await this.#keepUnread();
    if (this.#standing.life === 'closed') return;
    try {
      if (this.#standing.fits && !this.#edits.isActionOpen && this.#edits.draft.length) {
        this.#edits.sealDraft('Recovered edit');
        this.#record.markDirty();
      }
      await this.#record.durable();
      if (this.#standing.life !== 'closing') await this.#sendHead();
    } catch (failure) {
      this.#enterConflict(failure);
      throw failure;
    }
  }

  undo(): void {
    this.#stepThroughHistory(() => this.#edits.undo());
  }

  redo(): void {
    this.#stepThroughHistory(() => this.#edits.redo());
  }

  updatePresence(state: PresenceState): void {
    if (!this.#standing.isEnding) this.#view.update(state);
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
    if (!this.#standing.isAboutLeft) this.#edits.acceptServer();
    this.#connection.endSending();
    const leftKey = this.#standing.release('serverAccepted');
    if (leftKey) await this.#services.dropEdits(leftKey);
    await this.#restore();
    await this.#keepConfirmed();
    if (this.#standing.life !== 'open') return;
    await this.#takeOverLeft();
    this.#connection.connect(); // whoever leaves for their copy needn't wait for it
  }

  /** The members as the server has them now, after they were changed here. */
  updateMembership({ id, ...membership }: RoomMembership & Pick<CollaborationRoom, 'id'>): void {
    if (id !== this.#room.id) return;
    this.#edits.updateMembership(membership);
    const wasHeld = !this.#standing.fits;
    this.#checkRights();
    this.#emit();
    // The user's rights are back, and with them the way for the edits.
    const goOn = () => this.#keepConfirmed().then(() => this.#sendRest());
    if (wasHeld && this.#standing.fits) goOn().catch((failure) => this.#enterConflict(failure));
  }

  get #room(): CollaborationRoom {
    return this.#edits.room;
  }

  /** The server answers, but lets this user in no more. */
  get #isLockedOut(): boolean {
    return this.#standing.line === 'refused' || this.#connection.isBlocked;
  }

  #isSameContext(): boolean {
    return this.#services.currentOrigin() === this.origin && this.#services.currentUserId() === this.userId;
  }

  #isOpen(): boolean {
    return !this.#standing.isEnding && this.#isSameContext();
  }

  #checkWritable(): void {
    if (this.#standing.isEnding) throw new Error('Совместная сессия закрыта.');
    if (!this.#isSameContext()) {
      this.#connection.block();
      throw new Error(accountChanged);
    }
    if (this.#connection.isBlocked || this.#room.role === 'viewer')
      throw new Error('Этот проект открыт только для просмотра.');
    if (!this.#standing.fits) throw new Error('Сначала сохраните локальную копию или согласуйте конфликт.');
  }

  #stepThroughHistory(step: () => boolean): void {
    this.#checkWritable();
    this.endAction();
    if (!step()) return;
    this.#standing.step('edited');
    this.#record.markDirty();
    this.#emit(true);
    this.flush().catch(() => {}); // it has become a conflict, which shows
  }

  async #wake(): Promise<void> {
    await this.#restore();
    if (this.#standing.life !== 'open') return;
    if (this.#standing.line === 'ready') await this.#takeOverLeft();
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
    const endings = [
      // Another window on this project may have been closed just now. Captured, that of every field would come, too.
      listen(this.#services.events, { focus: wake }),
      listen(
        this.#services.events,
        {
          online: wake,
          offline: () => this.#connection.lineLost(),
          visibilitychange: () => (this.#services.isVisible() ? wake() : finishAction()),
          pagehide: () => {
            finishAction();
            this.#record.leave();
          },
        },
        true,
      ),
    ];
    this.#endListening = () => {
      for (const end of endings) end();
    };
    await wake();
  }

  /** Reads what the device kept. Until that has worked nothing is written in its place, and nothing connects. */
  #restore(): Promise<void> {
    if (this.#standing.life !== 'unread' || !this.#standing.fits) return Promise.resolve();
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
    if (this.#standing.isEnding) return;
    this.#standing.step('recordRead');
    if (entry && !hasWork(entry)) this.#ahead.remember(entry.room);
    else if (entry?.room.id === this.#room.id) {
      const since = this.#edits.hasLocal && this.#entry();
      try {
        if (!this.#edits.restore(entry) && since) await this.#record.keepBeside(since);
      } catch (failure) {
        if (since) await this.#record.keepBeside(since);
        this.#enterConflict(failure, entry.project);
        return;
      }
      if (entry.conflict !== undefined)
        this.#enterConflict(entry.isOverlap ? new CollaborationConflict() : new Error(entry.conflict));
      else this.#checkRights();
    }
    this.#emit(true);
    await this.#takeOverLeft();
  }

  /** While the device's record can't be read, the user's edits are kept beside it. Throws when that fails, too; reading is tried again all the same. */
  async #keepUnread(): Promise<void> {
    await this.#restoring;
    if (!this.#starting || this.#standing.life !== 'unread') return;
    // The press that closes the project is an action itself.
    this.endAction();
    if (this.#edits.hasLocal) await this.#record.keepEdits(this.#entry());
  }

  /** Edits that other windows made before they were gone. What can't be taken now is tried again later. */
  async #takeOverLeft(): Promise<void> {
    await this.#record.takeLeft((entry, key) => this.#takeLeft(entry, key));
    await this.#sendRest().catch((failure) =>
      console.warn('The device doesn’t take what another window left:', failure),
    );
  }

  /** Tells whether this session has all of it now. */
  #takeLeft(entry: CollaborationCacheEntry, key: string): boolean {
    const hasEdits = hasWork(entry);
    if (hasEdits && !this.#standing.fits) return false;
    const isReady = this.#standing.line === 'ready';
    try {
      const isTaken = this.#ahead.takeOver(entry, this.#edits, isReady);
      // The server tells at the beginning of a connection what it has of that.
      if (!isTaken && isReady) this.#connection.reconnect();
      if (!isTaken || !hasEdits) return isTaken;
    } catch (failure) {
      // Without the server nobody knows yet what they have to fit, but who isn't let in any more will never know.
      if (isReady || this.#isLockedOut) this.#hold('leftEditsFailed', failure, entry.project, key);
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
      greeting: (ticket) => ({ type: 'authenticate', ticket, ...this.#ahead.questions(this.#edits) }),
      receive: (message, isCurrent) => this.#receive(message, isCurrent),
      onAttempt: (isRepeated) => {
        this.#standing.step(isRepeated ? 'dialledAgain' : 'dialled');
        this.#emit();
      },
      onPace: () => this.#emit(),
      onFailure: (failure) => {
        const isRefusal = [401, 403].includes(statusOf(failure) ?? 0) && !isRetryableError(failure);
        this.#fail(failure, isRefusal ? 'wasRefused' : 'failed');
        if (isRefusal) this.#takeOverLeft();
      },
      onSendingAgain: () => this.#sendOn(),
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
    if (!this.#standing.isEnding && (!this.#isSameContext() || userId !== this.userId)) {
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
      // Only the sign-in has ended. Where the user has signed in anew in another window, it goes on; otherwise the refusal has the studio ask them to.
      if (code === 4001) this.retryConnection().catch(() => {}); // they read already that they aren't let in
      return;
    }
    this.#standing.step(this.#services.isOnline() ? 'hungUp' : 'failed');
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
    else if (fields.type === 'ping') this.#connection.answerPing();
  }

  async #becomeReady(message: Readonly<Record<string, unknown>>, isCurrent: () => boolean): Promise<void> {
    const { room, presence, ...answers } = readyMessage(message);
    const decoded = await this.#services.decodeRoom(room, this.#mediaOptions());
    if (!isCurrent()) return;
    if (decoded.id !== this.#room.id) throw new Error('Invalid collaboration snapshot');
    const server = { ...decoded, project: normaliseCollaborationProject(decoded.project) };
    const taken = this.#edits.acknowledge(answers.acknowledged);
    this.#connection.becomeReady();
    this.#standing.step('becameReady');
    // After the server's data came back from a backup, only those who had the project open know what was done since.
    const { known, latest, isLost, givenBack } = this.#ahead.compare(server, answers, this.#edits, this.#standing.fits);
    if (givenBack) this.#connection.beginSending(givenBack.operation.id);
    else if (isLost && latest) this.#enterConflict(new Error(serverWentBack), latest);
    // It waits beside the record until the conflict that the user sees has ended, and is the next one.
    else if (isLost) await this.#record.keepState(known, serverWentBack);
    if (!this.#isOpen()) return;
    const confirmed = givenBack ? { ...known, project: normaliseCollaborationProject(known.project) } : server;
    if (this.#edits.confirm(confirmed, taken)) this.#record.markDirty();
    this.#edits.updateMembership(server);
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
    if (revision === this.#room.revision + 1) this.#edits.confirmOperation(operation, askedBy === this.userId);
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
    if (this.#standing.fits) {
      try {
        this.#edits.rebase();
        this.#standing.succeed(!this.#edits.hasLocal);
      } catch (failure) {
        this.#enterConflict(failure);
      }
    }
    this.#emit(this.#standing.fits);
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
    const canSend = () =>
      this.#standing.line === 'ready' && this.#isOpen() && !this.#connection.isBlocked && this.#standing.fits;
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
      if (this.#connection.sending !== id) return; // the next connection tries it again
      if (statusOf(failure) === 507) return this.#waitForRoom(failure);
      this.#connection.failSending();
      this.#goOnOrGiveUp(failure);
    }
  }

  /**
   * A tunnel is no conflict: the next connection sends and loads again. Nor is what only a newer page understands: this one gives way to it, and
   * until then it keeps what the user does.
   */
  async #goOnOrGiveUp(failure: unknown): Promise<void> {
    const isFinal = !isRetryableError(failure) && (await this.#services.leaveIfOutdated()) === false;
    if (this.#standing.isEnding) return;
    if (isFinal) this.#enterConflict(failure);
    else this.#connection.reconnect();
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
    if (status === 507 && !this.#ahead.givenBack) {
      this.#waitForRoom(failure);
      return;
    }
    if (!operationId && !isRightsMatter && status !== 409) {
      // The server itself has failed.
      this.#connection.failSending();
      this.#fail(failure);
      this.#connection.reconnect();
      return;
    }
    this.#connection.endSending();
    if (isRightsMatter) {
      // After a refused edit the next connection tells whether the user may still watch, or has their rights back already.
      if (status === 403 && operationId) this.#hold('lostRights', failure);
      else this.#shutOut(failure);
      this.#connection.reconnect();
    } else this.#goOnOrGiveUp(failure);
  }

  /** There is none for anybody, or none today for this user. What the others do goes on coming. */
  #waitForRoom(failure: unknown): void {
    this.#connection.sendLater();
    this.#fail(failure, 'hadNoRoom');
  }

  /** Whoever may only watch keeps their edits until they may change the project again, or have saved a copy. */
  #checkRights(): void {
    if (this.#room.role !== 'viewer') this.#standing.release('gotRights');
    else if (this.#edits.hasLocal) this.#hold('lostRights', new Error(rightsChanged));
  }

  #shutOut(failure: unknown): void {
    this.#connection.block();
    this.#hold('lostRights', failure);
  }

  #enterConflict(failure: unknown, recovery?: AnimationProject): void {
    this.#hold('editsFailed', failure, recovery);
  }

  #hold(event: SessionEvent, failure: unknown, recovery = this.#edits.optimistic, leftKey?: string): void {
    this.#standing.hold(event, failure, recovery, leftKey);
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

  #fail(failure: unknown, event: SessionEvent = 'failed'): void {
    this.#standing.fail(failure, event);
    this.#emit();
  }

  async #closeOnce(): Promise<void> {
    this.endAction();
    this.#record.stopReading();
    this.#standing.step('closeBegan');
    this.#media.abort();
    this.#view.end();
    this.#endListening();
    this.#connection.end();
    try {
      await this.flush();
      await this.#record.catchUp();
    } finally {
      this.#standing.step('closed');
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

  #entry(): CollaborationCacheEntry {
    return { ...this.#edits.entry(), ...this.#standing.entry() };
  }

  #emit(isProjectChanged = false): void {
    if (this.#standing.life === 'closed') return;
    this.#snapshot = this.#makeSnapshot();
    for (const listener of this.#listeners) listener();
    if (isProjectChanged) this.onProject(this.#edits.optimistic);
  }

  #makeSnapshot(): CollaborationSnapshot {
    const { pending, draft, optimistic, canUndo, canRedo } = this.#edits;
    const isUnderWay = this.#edits.hasLocal || this.#connection.isBehind || this.#ahead.givenBack !== undefined;
    const canEdit =
      !this.#connection.isBlocked && !this.#standing.isEnding && this.#standing.fits && this.#room.role !== 'viewer';
    const count = pending.length + (draft.length ? 1 : 0);
    return {
      ...this.#standing.snapshot(isUnderWay),
      room: this.#room,
      project: optimistic,
      participants: this.#view.participants,
      pending: count,
      localQueued: count > 0 && this.#record.isSaved,
      isWriting: this.#record.isWriting,
      isLockedOut: this.#isLockedOut,
      canUndo: canEdit && canUndo,
      canRedo: canEdit && canRedo,
      following: this.#view.following,
      followPolicy: this.#view.policy,
      followPaused: this.#view.isPaused,
      ...(this.#mediaProgress && { mediaProgress: this.#mediaProgress }),
    };
  }
}
