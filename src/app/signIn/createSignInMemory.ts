import type { BrowserSignInServices } from './BrowserSignInServices';
import { type PendingBrowserSignIn, parsePendingSignIn } from './PendingBrowserSignIn';

export interface SignInMemory {
  keep(record: PendingBrowserSignIn): void;
  /** The sign-in that waits for the browser. One that can't succeed any more is dropped. */
  find(): PendingBrowserSignIn | undefined;
  forget(): void;
}

/** Where a pending sign-in is kept through a reload of the window. A window that stores nothing keeps it until then. */
export function createSignInMemory({ storage, origin, now }: BrowserSignInServices): SignInMemory {
  let keptHere: string | undefined;

  function inStorage<Result>(use: (store: NonNullable<typeof storage>) => Result): Result | undefined {
    try {
      return storage && use(storage);
    } catch {
      return undefined;
    }
  }

  function forget(): void {
    keptHere = undefined;
    inStorage((store) => store.removeItem(storageKey));
  }

  return {
    keep(record) {
      const text = JSON.stringify(record);
      keptHere = text;
      inStorage((store) => store.setItem(storageKey, text));
    },
    find() {
      const text = keptHere ?? inStorage((store) => store.getItem(storageKey));
      if (!text) return undefined;
      const record = parsePendingSignIn(text, origin(), now());
      if (!record) forget();
      return record;
    },
    forget,
  };
}

const storageKey = 'vux-browser-sign-in:v1';
