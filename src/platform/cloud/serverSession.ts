import type { AccountUser } from './AccountUser';
import { askServer } from './askServer';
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
  if (current) connection.csrfToken = session.csrfToken ?? '';
  return { session, current };
}

/** Asks how people can sign in. */
export function loadServerConfig(): Promise<ServerConfig> {
  return askServer('GET /api/config');
}
