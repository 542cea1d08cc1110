import type { FastifyReply, FastifyRequest } from 'fastify';
import { isSecure } from '../answers/originOf';
import { Refusal } from '../answers/Refusal';
import type { Database } from '../database/openDatabase';
import { deriveSecret, hashSecret, isSameSecret, newSecret } from './secrets';
import { type User, userColumns } from './User';

/** Who makes a request. */
export interface Visitor {
  user: User | undefined;
  /** Names the session without giving its secret away. Empty without a user. */
  sessionId: string;
  /** Empty without a user. */
  csrfToken: string;
  /** Whether the request carries the token, which pages of other origins can't know. */
  isOwnRequest(): boolean;
  /** Begins a new session in place of the current one and returns its token. */
  signIn(userId: string): string;
  signOut(): void;
}

export interface Sessions {
  visitor(request: FastifyRequest, reply: FastifyReply): Visitor;
  /** Whether the user is still signed in there. */
  isOpen(sessionId: string): boolean;
  /** Calls the listener each time when somebody signed out, or an account ended. */
  watchEnds(listener: () => void): void;
}

const cookieName = 'frestovane-session';

/** How long a browser stays signed in, which the page about privacy promises. */
export const sessionDays = 180;

const lifetimeMs = sessionDays * 24 * 60 * 60 * 1000;

/** The one place that knows sessions. The browser has the secret in a cookie that no script can read; the database only has its hash. */
export function createSessions(database: Database, hasOtherOrigins: boolean): Sessions {
  const findUser = database.prepare<[string, number], User>(
    `SELECT ${userColumns} FROM sessions JOIN users ON users.id = userId WHERE tokenHash = ? AND expiresAt > ?`,
  );
  const begin = database.prepare('INSERT INTO sessions (tokenHash, userId, expiresAt) VALUES (?, ?, ?)');
  const end = database.prepare('DELETE FROM sessions WHERE tokenHash = ? OR expiresAt < ?');
  const findSession = database.prepare('SELECT 1 FROM sessions WHERE tokenHash = ? AND expiresAt > ?');
  const visitors = new WeakMap<FastifyRequest, Visitor>();
  const listeners: (() => void)[] = [];

  function endSession(secret: string): void {
    end.run(hashSecret(secret), Date.now());
    for (const listener of listeners) listener();
  }

  function createVisitor(request: FastifyRequest, reply: FastifyReply): Visitor {
    const secret = request.cookies[cookieName] ?? '';
    const user = secret ? findUser.get(hashSecret(secret), Date.now()) : undefined;
    const csrfToken = user ? csrfTokenOf(secret) : '';
    const secure = isSecure(request);
    const cookie = {
      path: '/',
      httpOnly: true,
      secure,
      // Browsers only send a "none" cookie along from pages of another site, and accept it over HTTPS alone.
      sameSite: hasOtherOrigins && secure ? 'none' : 'lax',
    } as const;

    return {
      user,
      sessionId: user ? hashSecret(secret) : '',
      csrfToken,
      isOwnRequest: () => isSameSecret(String(request.headers['x-csrf-token']), csrfToken),
      signIn(userId) {
        const newSession = newSecret();
        if (user) endSession(secret);
        begin.run(hashSecret(newSession), userId, Date.now() + lifetimeMs);
        reply.setCookie(cookieName, newSession, { ...cookie, maxAge: lifetimeMs / 1000 });
        return csrfTokenOf(newSession);
      },
      signOut() {
        if (user) endSession(secret);
        reply.clearCookie(cookieName, cookie);
      },
    };
  }

  return {
    visitor(request, reply) {
      const visitor = visitors.get(request) ?? createVisitor(request, reply);
      visitors.set(request, visitor);
      return visitor;
    },
    isOpen: (sessionId) => findSession.get(sessionId, Date.now()) !== undefined,
    watchEnds: (listener) => void listeners.push(listener),
  };
}

/** The user behind a request that needs one. */
export function signedInUser({ user }: Visitor): User {
  if (!user) throw new Refusal(401, 'Войдите в аккаунт, чтобы продолжить.');
  return user;
}

function csrfTokenOf(secret: string): string {
  return deriveSecret(secret, 'csrf');
}
