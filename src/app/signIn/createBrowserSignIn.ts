import type { BrowserSignInServices } from './BrowserSignInServices';
import { beginBrowserSignIn } from './beginBrowserSignIn';
import { createSignInMemory } from './createSignInMemory';
import type { BrowserSignInProvider, PendingBrowserSignIn } from './PendingBrowserSignIn';
import { pollBrowserSignIn } from './pollBrowserSignIn';

/** Signing in through the device's own browser while the studio waits. There is one such sign-in at a time. */
export interface BrowserSignIn {
  /** Opens the sign-in page and completes when the user is signed in. One that already runs goes on instead. */
  start(provider: BrowserSignInProvider, signal?: AbortSignal): Promise<void>;
  /** Goes on with what the window has kept through a reload, if anything. */
  resume(): Promise<void>;
  hasPending(): boolean;
  /** Gives the sign-in up. */
  clear(): void;
}

export function createBrowserSignIn(services: BrowserSignInServices): BrowserSignIn {
  const memory = createSignInMemory(services);
  let running: { signal: AbortSignal; cancel: AbortController; done: Promise<void> } | undefined;

  /** Follows a sign-in to its end under one signal, by which the caller or `clear` ends it early. */
  function follow(begin: (signal: AbortSignal) => Promise<PendingBrowserSignIn>, caller?: AbortSignal): Promise<void> {
    const cancel = new AbortController();
    const signal = caller ? AbortSignal.any([caller, cancel.signal]) : cancel.signal;
    const signIn = { signal, cancel, done: Promise.resolve() };

    async function signInAndTell() {
      try {
        await pollBrowserSignIn(services, await begin(signal), signal);
      } finally {
        if (running === signIn) {
          running = undefined;
          memory.forget();
        }
      }
      services.complete();
    }

    running = signIn;
    signIn.done = signInAndTell();
    return signIn.done;
  }

  /** The sign-in that still can succeed. */
  function live(): Promise<void> | undefined {
    return running?.signal.aborted ? undefined : running?.done;
  }

  function clear(): void {
    running?.cancel.abort(new DOMException('Sign-in cancelled', 'AbortError'));
    running = undefined;
    memory.forget();
  }

  function start(provider: BrowserSignInProvider, caller?: AbortSignal): Promise<void> {
    clear();
    return follow((signal) => beginBrowserSignIn(services, memory, provider, signal), caller);
  }

  async function resume(): Promise<void> {
    const record = memory.find();
    if (record) await follow(async () => record);
  }

  return {
    start: (provider, caller) => live() ?? start(provider, caller),
    resume: () => live() ?? resume(),
    hasPending: () => memory.find() !== undefined,
    clear,
  };
}
