import { randomUUID } from 'node:crypto';
import type { Database } from '../database/openDatabase';
import { hashPassword, isPassword } from './passwords';
import { createTryLimit } from './tryLimit';
import type { User } from './User';

export interface Credentials {
  email: string;
  password: string;
  /** The visitor's network address: guesses are counted for it too. */
  ip: string;
}

export type SignInProblem =
  'badEmail' | 'shortPassword' | 'longPassword' | 'wrongPassword' | 'emailTaken' | 'tooManyTries';

export type SignInResult = { userId: string } | { problem: SignInProblem };

export interface EmailAccounts {
  signUp(credentials: Credentials): Promise<SignInResult>;
  signIn(credentials: Credentials): Promise<SignInResult>;
  /** How the sign-in page calls the user: only they see it. */
  nameOf(user: User): string;
}

const quarterHour = 15 * 60 * 1000;

/** Accounts with e-mail and password. */
export function createEmailAccounts(database: Database): EmailAccounts {
  const findAccount = database.prepare<[string], { id: string; password: string }>(
    'SELECT id, password FROM users WHERE email = ?',
  );
  const readEmail = database.prepare<[string], string | null>('SELECT email FROM users WHERE id = ?').pluck();
  const addAccount = database.prepare(
    'INSERT INTO users (id, email, password, createdAt) VALUES (?, ?, ?, ?) ON CONFLICT (email) DO NOTHING',
  );
  const guesses = createTryLimit(10, quarterHour);
  const triesOfVisitor = createTryLimit(100, quarterHour);
  const triesOfAccount = createTryLimit(100, quarterHour); // however many places they come from

  /** Tries count before the slow check, so that many at once get no further than one after another. */
  function takeTry(email: string, ip: string): boolean {
    return [guesses.take(`${ip} ${email}`), triesOfVisitor.take(ip), triesOfAccount.take(email)].every(Boolean);
  }

  async function signIn({ email: typed, password, ip }: Credentials): Promise<SignInResult> {
    const email = plainEmail(typed);
    if (!takeTry(email, ip)) return { problem: 'tooManyTries' };
    const account = findAccount.get(email);
    const isRight = password.length <= longestPassword && (await isPassword(password, account?.password));
    if (!account || !isRight) return { problem: 'wrongPassword' };
    guesses.forget(`${ip} ${email}`);
    return { userId: account.id };
  }

  return {
    signIn,
    nameOf: ({ id, displayName }) => readEmail.get(id) ?? displayName,
    async signUp({ email: typed, password, ip }) {
      const email = plainEmail(typed);
      if (email.length > 254 || !emailForm.test(email)) return { problem: 'badEmail' };
      if (password.length < 8) return { problem: 'shortPassword' };
      if (password.length > longestPassword) return { problem: 'longPassword' };
      if (findAccount.get(email)) {
        const result = await signIn({ email, password, ip });
        return 'problem' in result && result.problem === 'wrongPassword' ? { problem: 'emailTaken' } : result;
      }
      if (!takeTry(email, ip)) return { problem: 'tooManyTries' };
      const userId = randomUUID();
      const { changes } = addAccount.run(userId, email, await hashPassword(password), new Date().toISOString());
      return changes ? { userId } : { problem: 'emailTaken' };
    },
  };
}

const emailForm = /^[^\s@]+@[^\s@]+\.[^\s@]+$/;

const longestPassword = 200;

function plainEmail(typed: string): string {
  return typed.trim().normalize('NFC').toLowerCase();
}
