import type { Clock } from '#platform';

interface DeviceRecordServices {
  readonly clock: Clock;
  /** Writes the session as it is now. */
  write(): Promise<void>;
  /** All changes up to now are on the device. */
  onSaved(): void;
  onFailure(failure: unknown): void;
}

const delayMs = 300;

/** Keeps a session's record on the device up to date. Nothing may go to the server before it stands there. */
export class DeviceRecord {
  readonly #services: DeviceRecordServices;
  #version = 0;
  #savedVersion = 0;
  #isOpen = false;
  #cancelWrite: (() => void) | undefined;
  #writing: Promise<void> | undefined;

  constructor(services: DeviceRecordServices) {
    this.#services = services;
  }

  get isSaved(): boolean {
    return this.#savedVersion === this.#version;
  }

  get isWriting(): boolean {
    return this.#writing !== undefined && !this.isSaved;
  }

  /** Until then nothing is written: what an earlier page left there has yet to be read. */
  open(): void {
    this.#isOpen = true;
  }

  close(): void {
    this.#isOpen = false;
    this.cancel();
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

  cancel(): void {
    this.#cancelWrite?.();
    this.#cancelWrite = undefined;
  }

  /** Resolves when all changes up to now are on the device. */
  async durable(): Promise<void> {
    this.cancel();
    const version = this.#version;
    // The last write may be over already while those who wait for it have yet to hear.
    do {
      this.#writing ??= this.#writeAll().finally(() => {
        this.#writing = undefined;
      });
      await this.#writing;
    } while (this.#isOpen && this.#savedVersion < version);
  }

  async #writeAll(): Promise<void> {
    if (!this.#isOpen) return;
    while (!this.isSaved) {
      const version = this.#version;
      await this.#services.write();
      this.#savedVersion = version;
    }
    this.#services.onSaved();
  }
}
