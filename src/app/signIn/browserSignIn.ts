/*
 * Connects the general browser sign-in to this platform: its requests, session, clock and window
 * storage. The one instance is made when the module loads, and it is cleared before the server
 * changes.
 */
import {
  beforeServerChange,
  callNativeBridge,
  fetchApi,
  fire,
  hasCapability,
  hostBrowserAuth,
  loadSession,
  openExternalUrl,
  serverConnection,
  serverOrigin,
} from '#platform';
import { abortableWait } from './abortableWait';
import { createBrowserSignIn } from './createBrowserSignIn';

/** The studio's sign-in through the device's own browser. */
export const browserSignIn = createBrowserSignIn({
  // An empty server origin means the page's own.
  origin: () => serverOrigin() || location.origin,
  storage: windowStorage(),
  request: (path, body, signal) => fetchApi(path, { method: 'POST', body: JSON.stringify(body), signal }),
  open: openSignInPage,
  authenticated(csrfToken) {
    serverConnection().csrfToken = csrfToken;
  },
  refreshSession: loadSession,
  complete: () => fire(window, 'brindlarc-auth-changed'),
  now: Date.now,
  wait: abortableWait,
});

beforeServerChange(browserSignIn.clear);

async function openSignInPage(address: string): Promise<void> {
  const host = hostBrowserAuth();
  // Without this capability the address opens as an ordinary external link.
  if (!hasCapability(host, 'externalBrowserAuth')) return openExternalUrl(address);
  await callNativeBridge('openBrowserSignIn', () => host?.openBrowserSignIn?.(address));
}

function windowStorage(): Storage | undefined {
  // Merely reading sessionStorage can throw where the browser blocks storage.
  try {
    return sessionStorage;
  } catch {
    return undefined;
  }
}
