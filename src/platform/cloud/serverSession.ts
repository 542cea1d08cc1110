import { readStoredText, storeText } from '../device/storedText';
import type { AccountUser } from './AccountUser';
import { askServer } from './askServer';
import { mayPass } from './mayPass';
import type { ServerConfig } from './ServerConfig';
import { serverConnection } from './serverOrigin';

export interface ServerSession {
  user: AccountUser | null;
  csrfToken?: string;
}

/** Asks who is signed in. `current` is false when the studio left the server meanwhile, whose answer then counts for nothing. */
export async function loadSession(): Promise<{ session: ServerSession; current: boolean }> {
  const connection = serverConnection();
  const session: ServerSession | undefined = await askServer('GET /api/session');
  // Some gateways answer everything with a "{}", which says nothing about who is signed in.
  if (session?.user === undefined) throw new SyntaxError('Сервер недоступен');
  const current = connection === serverConnection();
  if (!current) return { session, current };
  connection.csrfToken = session.csrfToken ?? '';
  const name = nameOf(connection.csrfToken);
  if (name && readStoredText(sessionKey()) === name + ended) {
    await signOutOnServer();
    return { session: { user: null }, current: connection === serverConnection() };
  }
  if (name) storeText(sessionKey(), name);
  return { session, current };
}

/**
 * Ends the session. Without its server it has ended on this device all the same: the next answer that still tells of it ends it there, too.
 * Whoever has signed in anew by then has another one.
 */
export async function endSession(): Promise<void> {
  const name = nameOf(serverConnection().csrfToken) || readStoredText(sessionKey());
  try {
    await signOutOnServer();
  } catch (failure) {
    if (!mayPass(failure) || !name || !storeText(sessionKey(), name + ended)) throw failure;
    serverConnection().csrfToken = '';
  }
}

/** Whether the last session ended here, perhaps in another window, and the server has yet to hear of it. */
export function hasEndedSession(): boolean {
  return readStoredText(sessionKey())?.endsWith(ended) ?? false;
}

async function signOutOnServer(): Promise<void> {
  const connection = serverConnection();
  await askServer('POST /api/logout', { body: {}, giveUp: AbortSignal.timeout(10_000) });
  connection.csrfToken = '';
}

/** Each session has a token of its own. A part of it tells it from others, and proves nothing to anybody. */
const nameOf = (csrfToken: string) => csrfToken.slice(0, 16);

const ended = ' ended';

const sessionKey = () => `vux-session:${serverConnection().origin}`;

/** Asks how people can sign in. */
export function loadServerConfig(): Promise<ServerConfig> {
  return askServer('GET /api/config');
}
