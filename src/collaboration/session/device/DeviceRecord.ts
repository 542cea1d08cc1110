import { generateId } from '#basics';
import type { CollaborationCacheEntry } from '../SessionState';
import type { CollaborationSessionDependencies } from '../sessionServices';
import type { ClaimedRecord } from './claimRecord';
import { DamagedSession, hasWork, windowMark } from './collaborationCache';

interface DeviceRecordServices
  extends Pick<
    CollaborationSessionDependencies,
    'clock' | 'claimRecord' | 'readCache' | 'writeCache' | 'leaveCache' | 'dropEdits'
  > {
  /** Names the project's record; this window may get another one. */
  readonly key: string;
  /** The session as it is now. */
  entry(): CollaborationCacheEntry;
  /** All changes up to now are on the device. */
  onSaved(): void;
  onFailure(failure: unknown): void;
}

const delayMs = 300;

/** Keeps a session's record on the device up to date. Nothing may go to the server before it stands there. */
export class DeviceRecord {
  readonly #services: DeviceRecordServices;
  readonly #besideKey: string;
  #claimed: ClaimedRecord | undefined;
  /** Where the session is written. */
  #place: string;
  #version = 0;
  #savedVersion = 0;
  /** Before it is open nothing is written: what an earlier page left there has yet to be read. */
  #life: 'unread' | 'open' | 'closed' = 'unread';
  #cancelWrite: (() => void) | undefined;
  #writing: Promise<void> | undefined;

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

  /** What an earlier page left there. From now on the record is this session's. */
  async read(): Promise<CollaborationCacheEntry | undefined> {
    this.#claimed ??= await this.#services.claimRecord(this.#services.key);
    const entry = await this.#services.readCache(this.#claimed.key).catch((failure) => this.#claimBeside(failure));
    if (this.#life === 'closed') this.#claimed.release();
    else if (this.#life === 'unread') {
      this.#life = 'open';
      this.#place = this.#claimed.key;
    }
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
  async keepBeside(entry: CollaborationCacheEntry): Promise<void> {
    await this.#services.writeCache(this.#besideKey, entry);
  }

  /**
   * Hands over what windows that are gone have left. Once `take` says that its edits are the session's, they are kept here and dropped there.
   * What can't be read stays where it is.
   */
  async takeLeft(take: (entry: CollaborationCacheEntry, key: string) => boolean): Promise<void> {
    await this.#claimed?.takeLeft(async (key) => {
      const entry = await this.#services.readCache(key);
      if (!entry || this.#life !== 'open' || !take(entry, key)) return;
      this.markDirty();
      await this.durable();
      await this.#services.dropEdits(key);
    });
  }

  markDirty(): void {
    this.#version++;
  }

  /** Writes soon, together with what else will have changed by then. */
  writeSoon(): void {
    this.#cancelWrite ??= this.#services.clock.after(delayMs, () => {
      this.#cancelWrite = undefined;
      this.durable().catch(this.#services.onFailure);
    });
  }

  /** Resolves when all changes up to now are on the device. */
  async durable(): Promise<void> {
    this.#cancel();
    const version = this.#version;
    // The last write may be over already while those who wait for it have yet to hear.
    do {
      this.#writing ??= this.#writeAll().finally(() => {
        this.#writing = undefined;
      });
      await this.#writing;
    } while (this.#life === 'open' && this.#savedVersion < version);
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

  #cancel(): void {
    this.#cancelWrite?.();
    this.#cancelWrite = undefined;
  }

  async #writeAll(): Promise<void> {
    if (this.#life !== 'open') return;
    while (!this.isSaved) {
      const version = this.#version;
      const entry = this.#services.entry();
      try {
        await this.#services.writeCache(this.#place, entry);
      } catch (failure) {
        if (hasWork(entry)) throw failure;
        // The server has all of it, so nobody has to stay away from a project, or in it, because the device is full.
        console.warn('The device doesn’t take the shared project:', failure);
      }
      this.#savedVersion = version;
    }
    this.#services.onSaved();
  }
}
