import { randomUUID } from 'node:crypto';
import { setTimeout as wait } from 'node:timers/promises';
import { createTurns } from '../answers/createTurns';
import type { Database } from '../database/openDatabase';
import { hashPassword, isPassword } from './passwords';
import { createTryLimit } from './tryLimit';
import type { User } from './User';

export interface Credentials {
  email: string;
  password: string;
  /** The visitor's network address (`addressOf`): guesses are counted for it too. */
  address: string;
}

export interface NewAccount extends Credentials {
  /** What others will call the user; may be empty. */
  displayName: string;
}

export type SignInProblem =
  'badEmail' | 'shortPassword' | 'longPassword' | 'wrongPassword' | 'emailTaken' | 'tooManyTries' | 'tooManyAccounts';

export type SignInResult = { userId: string } | { problem: SignInProblem };

export interface EmailAccounts {
  signUp(account: NewAccount): Promise<SignInResult>;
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
    'INSERT INTO users (id, email, password, displayName, createdAt) VALUES (?, ?, ?, ?, ?) ON CONFLICT (email) DO NOTHING',
  );
  const guesses = createTryLimit(10, quarterHour);
  const triesOfVisitor = createTryLimit(300, quarterHour); // a whole school may share one address
  const triesOfAccount = createTryLimit(100, quarterHour); // however many places they come from
  const newAccounts = createTryLimit(mostNewAccounts, 60 * 60 * 1000);
  // Each check keeps one of Node's four threads busy, and the studio's files need them too.
  const takeTurn = createTurns(2);

  /** Lets somebody in after the slow `check`. Tries count before it, so that many at once get no further than one after another. */
  async function enter({ email, address }: Omit<Credentials, 'password'>, check: () => Promise<SignInResult>) {
    if (!triesOfVisitor.take(address)) return tooManyTries;
    if (!guesses.take(`${address} ${email}`)) {
      triesOfVisitor.giveBack(address);
      return tooManyTries;
    }
    // Refusing here would let anybody lock the owner out.
    const isSlowed = !triesOfAccount.take(email);
    if (isSlowed) await wait(slowedMs);
    const result = await takeTurn({ address, account: '' }, check);
    if ('userId' in result) {
      triesOfVisitor.giveBack(address);
      guesses.forget(`${address} ${email}`);
      if (!isSlowed) triesOfAccount.giveBack(email);
    }
    return result;
  }

  async function signIn({ email: typed, password, address }: Credentials): Promise<SignInResult> {
    const email = plainEmail(typed);
    if (email.length > longestEmail) return { problem: 'badEmail' };
    return enter({ email, address }, async () => {
      const account = findAccount.get(email);
      const isRight = password.length <= longestPassword && (await isPassword(password, account?.password));
      return account && isRight ? { userId: account.id } : { problem: 'wrongPassword' };
    });
  }

  return {
    signIn,
    nameOf: ({ id, displayName }) => readEmail.get(id) ?? displayName,
    async signUp({ email: typed, password, displayName, address }) {
      const email = plainEmail(typed);
      if (email.length > longestEmail || !emailForm.test(email)) return { problem: 'badEmail' };
      if (password.length < 8) return { problem: 'shortPassword' };
      if (password.length > longestPassword) return { problem: 'longPassword' };
      if (findAccount.get(email)) {
        const result = await signIn({ email, password, address });
        return 'problem' in result && result.problem === 'wrongPassword' ? { problem: 'emailTaken' } : result;
      }
      if (!newAccounts.take(address)) return { problem: 'tooManyAccounts' };
      const result = await enter({ email, address }, async () => {
        const userId = randomUUID();
        const hash = await hashPassword(password);
        const { changes } = addAccount.run(userId, email, hash, displayName, new Date().toISOString());
        return changes ? { userId } : { problem: 'emailTaken' };
      });
      if ('problem' in result) newAccounts.giveBack(address);
      return result;
    },
  };
}

/** How many accounts can be made at one address in an hour: classes sign up together. */
const mostNewAccounts = 60;

const emailForm = /^[^\s@]+@[^\s@]+\.[^\s@]+$/;

const longestEmail = 254;

const longestPassword = 200;

/** What a try takes longer once an account has had too many, from wherever. */
const slowedMs = 5000;

const tooManyTries: SignInResult = { problem: 'tooManyTries' };

/** An address as accounts have it. */
export function plainEmail(typed: string): string {
  return typed.trim().normalize('NFC').toLowerCase();
}
