import { deployment } from '../deployment';
import { readStoredText, storeText } from '../device/storedText';
import { configureBridgeBackend } from '../host/configureBridgeBackend';
import { isNativeShell } from '../host/HostShell';
import { originOfAddress } from './originOfAddress';

/** The server that the studio talks to. Empty means the one that served the page, and no server at all inside a host shell. */
export function serverOrigin(): string {
  return connection.origin;
}

/** Where the server at `origin` was before. Users of retired addresses have moved to the default server, and to no other that somebody has typed. */
export function earlierOrigins(origin: string): readonly string[] {
  return origin === (deployment.defaultServerOrigin || location.origin) ? deployment.retiredServerOrigins : [];
}

/** Connects the server at an address that the user typed, or none when it is empty. After a refusal all stays as it was. */
export async function setServerAddress(address: string): Promise<void> {
  const isInShell = isNativeShell();
  const origin = originOfAddress(address, isInShell);
  if (isInShell) await configureBridgeBackend(origin);
  for (const leave of leaveListeners) leave();
  connection = { origin, csrfToken: '' };
  storeText(storedOriginKey, origin);
}

/** Calls `listener` whenever the studio is about to leave its server. */
export function beforeServerChange(listener: () => void): void {
  leaveListeners.add(listener);
}

/** What the server takes that not every server knows. */
export interface ServerAbilities {
  /** More fields (`extraFields`). */
  takesMore?: boolean | undefined;
  /** Packed requests, and works that name the pictures which it has already (`sendWithReferences`). */
  takesLess?: boolean | undefined;
}

export interface ServerConnection {
  readonly origin: string;
  /** Goes with every change that a signed-in user asks for, as proof that this page asks. */
  csrfToken: string;
  /** Whom the page takes for signed in, perhaps since before the server could be asked. */
  userId?: string | undefined;
  /** Once the server has told it. */
  abilities?: ServerAbilities;
}

/** The connection of this moment. Every change of server makes a new record, by which a late answer of the old one can be told. */
export function serverConnection(): ServerConnection {
  return connection;
}

const storedOriginKey = 'vux-server-url';

const leaveListeners = new Set<() => void>();

let connection: ServerConnection = { origin: initialServerOrigin(), csrfToken: '' };

function initialServerOrigin(): string {
  const stored = readStoredText(storedOriginKey) ?? '';
  if (deployment.retiredServerOrigins.includes(stored.replace(/\/$/, ''))) {
    storeText(storedOriginKey, deployment.defaultServerOrigin);
    return deployment.defaultServerOrigin;
  }
  return stored || deployment.serverOrigin || (isNativeShell() ? deployment.defaultServerOrigin : '');
}
