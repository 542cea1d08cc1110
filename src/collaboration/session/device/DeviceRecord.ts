import { generateId } from '#basics';
import type { CollaborationRoom } from '../CollaborationRoom';
import type { CollaborationCacheEntry } from '../SessionState';
import type { CollaborationSessionDependencies } from '../sessionServices';
import type { ClaimedRecord } from './claimRecord';
import { DamagedSession, hasWork, windowMark } from './collaborationCache';
import { isReadable } from './isReadable';

interface DeviceRecordServices
  extends Pick<
    CollaborationSessionDependencies,
    'clock' | 'claimRecord' | 'readCache' | 'writeCache' | 'leaveCache' | 'dropEdits' | 'leaveIfOutdated'
  > {
  /** Names the project's record; this window may get another one. */
  readonly key: string;
  /** The session as it is now. */
  entry(): CollaborationCacheEntry;
  /** All changes up to now are on the device. */
  onSaved(): void;
  onFailure(failure: unknown): void;
}

const wasUpdated = 'Студия обновилась. Откройте страницу заново.';

/** A browser that lost its connection to what it keeps has a new one by then. */
export const readAgainMs = 2000;

const soonMs = 300;
/** In a class, somebody does something ten times a second, and each write takes all pictures along. */
const laterMs = 5000;

/**
 * Keeps a session's record on the device up to date. Nothing of the user's may go to the server before it stands there. What others do has time, since
 * the server has it: the record may be older than what the page shows. It is always one whole state, with the user's edits and what they were made on.
 */
export class DeviceRecord {
  readonly #services: DeviceRecordServices;
  readonly #besideKey: string;
  #claimed: ClaimedRecord | undefined;
  /** Where the session is written. */
  #place: string;
  /** Counts what the user does. */
  #version = 0;
  #savedVersion = 0;
  /** The page has something that the device lacks, be it from the server. */
  #isBehind = false;
  /** Before it is open nothing is written: what an earlier page left there has yet to be read. */
  #life: 'unread' | 'open' | 'closed' = 'unread';
  /** What ends the wait for the next writes, by its length. */
  readonly #waits = new Map<number, () => void>();
  #writing: Promise<void> | undefined;
  #takingOver: Promise<void> | undefined;
  #isLeftAskedFor = false;

  constructor(services: DeviceRecordServices) {
    this.#services = services;
    this.#place = this.#besideKey = services.key + windowMark + generateId();
  }

  get isSaved(): boolean {
    return this.#savedVersion === this.#version;
  }

  get isWriting(): boolean {
    return this.#writing !== undefined && !this.isSaved;
  }

  /** What an earlier page left there. From now on the record is this session's, and what may be the last of its kind is kept beside it. */
  async read(isLast = (_: CollaborationCacheEntry) => false): Promise<CollaborationCacheEntry | undefined> {
    this.#claimed ??= await this.#services.claimRecord(this.#services.key);
    const entry = await this.#readRecord(this.#claimed.key).catch((failure) => this.#claimBeside(failure));
    if (entry && this.#life === 'unread' && isLast(entry)) await this.keepState(entry.room);
    if (this.#life === 'closed') this.#claimed.release();
    else if (this.#life === 'unread') {
      this.#life = 'open';
      this.#place = this.#claimed.key;
    }
    return entry;
  }

  /** What only a newer page understands is left to that, as if the device couldn't read it yet. */
  async #readRecord(key: string): Promise<CollaborationCacheEntry | undefined> {
    const entry = await this.#services.readCache(key);
    if (entry && !isReadable(entry) && (await this.#services.leaveIfOutdated()) !== false) throw new Error(wasUpdated);
    return entry;
  }

  /** Goes on in another place where the device can't read what it has. Nobody else gets at that meanwhile. */
  async #claimBeside(failure: unknown): Promise<undefined> {
    if (!(failure instanceof DamagedSession)) throw failure;
    const damaged = this.#claimed;
    const beside = await this.#services.claimRecord(this.#services.key);
    this.#claimed = {
      ...beside,
      release() {
        beside.release();
        damaged?.release();
      },
    };
  }

  /** Ends the wait for what an earlier page left. What the session has until then is kept beside that, and the next window gets both. */
  stopReading(): void {
    if (this.#life === 'unread') this.#life = hasWork(this.#services.entry()) ? 'open' : 'closed';
  }

  /** Keeps edits that can't join what an earlier page left, for whoever takes them over. */
  async keepEdits(entry: CollaborationCacheEntry): Promise<void> {
    await this.#services.writeCache(this.#besideKey, entry);
  }

  /** Does so as soon as the device takes them. */
  async keepBeside(entry: CollaborationCacheEntry): Promise<void> {
    try {
      await this.keepEdits(entry);
    } catch (failure) {
      console.warn('The device doesn’t take the latest edits yet:', failure);
      this.#services.clock.after(readAgainMs, () => this.keepBeside(entry));
    }
  }

  /** Keeps what only this window still knows of, until the server has told what it has of that, or the user has ended the conflict about it. */
  async keepState(room: CollaborationRoom, conflict?: string): Promise<void> {
    const { project } = room;
    const entry = { room, pending: [], draft: [], project, ...(conflict !== undefined && { conflict }) };
    await this.#services
      .writeCache(this.#services.key + windowMark + generateId(), entry)
      .catch((failure) => console.warn('The device doesn’t take what the server may have lost:', failure));
  }

  /**
   * Hands over what windows that are gone have left. Once `take` says that its edits are the session's, they are kept here and dropped there.
   * What can't be read or taken now stays where it is until it is asked for again.
   */
  takeLeft(take: (entry: CollaborationCacheEntry, key: string) => boolean): Promise<void> {
    this.#isLeftAskedFor = true;
    this.#takingOver ??= this.#takeAllLeft(take);
    return this.#takingOver;
  }

  async #takeAllLeft(take: (entry: CollaborationCacheEntry, key: string) => boolean): Promise<void> {
    // While a slow device still reads the last one, the server may tell what the first ones waited for.
    while (this.#isLeftAskedFor) {
      this.#isLeftAskedFor = false;
      await this.#claimed
        ?.takeLeft((key) => this.#takeRecord(key, take))
        .catch((failure) => console.warn('What another window left behind waits on the device:', failure));
    }
    this.#takingOver = undefined;
  }

  async #takeRecord(key: string, take: (entry: CollaborationCacheEntry, key: string) => boolean): Promise<void> {
    const entry = await this.#readRecord(key);
    if (!entry || this.#life !== 'open' || !take(entry, key)) return;
    // Without edits, the project's first record stays as it is: it can be opened without the server.
    if (key === this.#services.key && !hasWork(entry)) return;
    this.markDirty();
    await this.durable();
    await this.#services.dropEdits(key);
  }

  markDirty(): void {
    this.#version++;
  }

  /** Writes soon, together with what else will have changed by then. */
  writeSoon(): void {
    this.#writeAfter(soonMs);
  }

  /** What only came from the server has more time. */
  writeLater(): void {
    this.#writeAfter(laterMs);
  }

  /** Resolves when all that the user has done up to now is on the device. */
  async durable(): Promise<void> {
    const version = this.#version;
    // A write that is under way may have begun before.
    while (this.#life === 'open' && this.#savedVersion < version) await this.#write();
  }

  /** Resolves when the device has all that the page had, also of others. */
  async catchUp(): Promise<void> {
    await this.durable();
    await this.#writing;
    if (this.#life === 'open' && this.#isBehind) await this.#write();
  }

  /** Puts aside what isn't written yet, since the page ends and hears of no write any more. */
  leave(): void {
    const entry = this.#services.entry();
    if (this.#life === 'closed' || this.isSaved || !hasWork(entry)) return;
    this.#services
      .leaveCache(this.#place, entry)
      .catch((failure) => console.warn('The last edits could not be put aside:', failure));
  }

  close(): void {
    this.#life = 'closed';
    this.#cancel();
    this.#claimed?.release();
  }

  #writeAfter(ms: number): void {
    this.#isBehind = true;
    if (this.#waits.has(ms)) return;
    const write = () => {
      this.#waits.delete(ms);
      this.catchUp().catch(this.#services.onFailure);
    };
    this.#waits.set(ms, this.#services.clock.after(ms, write));
  }

  #cancel(): void {
    for (const cancel of this.#waits.values()) cancel();
    this.#waits.clear();
  }

  #write(): Promise<void> {
    this.#writing ??= this.#writeAll().finally(() => {
      this.#writing = undefined;
    });
    return this.#writing;
  }

  async #writeAll(): Promise<void> {
    do {
      this.#cancel();
      const version = this.#version;
      const entry = this.#services.entry();
      const hasNewWork = !this.isSaved && hasWork(entry);
      this.#isBehind = false;
      try {
        await this.#services.writeCache(this.#place, entry);
      } catch (failure) {
        if (hasNewWork) throw failure;
        // The server has all of it, so nobody has to stay away from a project, or in it, because the device is full.
        console.warn('The device doesn’t take the shared project:', failure);
      }
      this.#savedVersion = version;
    } while (!this.isSaved);
    this.#services.onSaved();
  }
}
