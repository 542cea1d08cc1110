import type { AccountContext } from '../AccountContext';

/** A project or design on its way to the account that it belongs to. */
export interface CloudItem {
  id: string;
  context: AccountContext;
  userId: string;
  /** Whether it should still be sent. */
  isLive(): boolean;
  /**
   * Why the server can't take states of projects, by their names: sending one again would change nothing. A scope stands there while its
   * account has no room left, or a proxy stops what is large, of which the user hears once.
   */
  refusedStates: Map<string, unknown>;
}

/** Keeps the uploads of one item from overlapping; different items may be on their way at once. */
export interface UploadQueue {
  /** Runs `upload` once the item's earlier uploads have ended, however they did. */
  add(key: string, upload: () => Promise<void>): Promise<void>;
  /** Waits for an item's uploads, however they end. */
  settled(key: string): Promise<void>;
  /** Waits until nothing is on its way. */
  allSettled(): Promise<void>;
  /** Items that are being deleted, which are not uploaded meanwhile. */
  readonly deleting: Set<string>;
}

export function createUploadQueue(): UploadQueue {
  const lastUploads = new Map<string, Promise<void>>();
  return {
    deleting: new Set(),
    add(key, upload) {
      const last = (lastUploads.get(key) ?? Promise.resolve()).then(upload, upload);
      const forget = () => lastUploads.get(key) === last && lastUploads.delete(key);
      lastUploads.set(key, last);
      last.then(forget, forget);
      return last;
    },
    async settled(key) {
      await lastUploads.get(key)?.catch(() => {}); // whoever waits for it hears of its failure
    },
    async allSettled() {
      while (lastUploads.size) await Promise.allSettled(lastUploads.values());
    },
  };
}

/** An item's place in the queue: the same id may exist in several accounts, and as a design too. */
export function cloudUploadKey({ scope }: AccountContext, isDesign: boolean, id: string): string {
  return JSON.stringify([scope, isDesign ? 'design' : 'animation', id]);
}
