import { randomUUID } from 'node:crypto';
import { setTimeout as wait } from 'node:timers/promises';
import type { Parties } from '../answers/createParties';
import { createTurns } from '../answers/createTurns';
import type { Database } from '../database/openDatabase';
import { readKnownBrowser } from './knownBrowser';
import { hashPassword, isPassword } from './passwords';
import { createTryLimit } from './tryLimit';
import type { User } from './User';

export interface Credentials {
  email: string;
  password: string;
  /** The visitor's network address (`addressOf`): guesses are counted for it too. */
  address: string;
  /** What the browser has kept of earlier sign-ins (`KnownBrowser`). */
  keptByBrowser?: string | undefined;
}

export interface NewAccount extends Credentials {
  /** What others will call the user; may be empty. */
  displayName: string;
}

export type SignInProblem =
  'badEmail' | 'shortPassword' | 'longPassword' | 'wrongPassword' | 'emailTaken' | 'tooManyTries' | 'tooManyAccounts';

/** `toKeep` is for the browser, which can always try again with it. */
export type SignInResult = { userId: string; toKeep: string } | { problem: SignInProblem };

export interface EmailAccounts {
  signUp(account: NewAccount): Promise<SignInResult>;
  signIn(credentials: Credentials): Promise<SignInResult>;
  /** How the sign-in page calls the user: only they see it. */
  nameOf(user: User): string;
}

const hour = 60 * 60 * 1000;
const quarterHour = hour / 4;

/** Accounts with e-mail and password. */
export function createEmailAccounts(database: Database, { partyOf, isShared }: Parties): EmailAccounts {
  const findAccount = database.prepare<[string], { id: string; password: string }>(
    'SELECT id, password FROM users WHERE email = ?',
  );
  const readEmail = database.prepare<[string], string | null>('SELECT email FROM users WHERE id = ?').pluck();
  const addAccount = database.prepare(
    'INSERT INTO users (id, email, password, displayName, createdAt) VALUES (?, ?, ?, ?, ?) ON CONFLICT (email) DO NOTHING',
  );
  const guesses = createTryLimit(10, quarterHour);
  /** Accounts that were tried at an address, each once, however often: a whole school may share it. */
  const triedAccounts = createTryLimit(1, quarterHour);
  const triedAtAddress = createTryLimit(300, quarterHour);
  const triedInSharedNetwork = createTryLimit(3000, quarterHour); // or one of many people soon locks out all others
  const triedAt = (address: string) => (isShared(address) ? triedInSharedNetwork : triedAtAddress);
  const triesOfAccount = createTryLimit(100, quarterHour); // however many places they come from
  const newAccounts = createTryLimit(60, hour);
  const newInSharedNetwork = createTryLimit(3000, hour); // a school signs up in one lesson
  // Each check keeps one of Node's four threads busy, and the studio's files need them too.
  // The newest try goes first: whoever floods a line of many people would have them wait behind all of theirs.
  const takeTurn = createTurns(2, undefined, 'newest');

  /**
   * Counts that somebody tries an account at an address; false when too many were tried there. Made-up ones use up nothing, as they would lock
   * out all others, but are refused like those that exist: the answer must not tell.
   */
  function tryAccount(address: string, email: string, exists: boolean): boolean {
    const isNew = triedAccounts.take(`${address} ${email}`);
    const isAllowed = !isNew || triedAt(address).take(address);
    if (!isAllowed) triedAccounts.forget(`${address} ${email}`);
    else if (isNew && !exists) triedAt(address).giveBack(address);
    return isAllowed;
  }

  async function signIn({ email: typed, password, address, keptByBrowser }: Credentials): Promise<SignInResult> {
    const email = plainEmail(typed);
    if (email.length > longestEmail) return { problem: 'badEmail' };
    const browser = readKnownBrowser(keptByBrowser);
    // Whatever others do at the address, whoever has signed in at this browser before has tries of their own.
    const known = findAccount.get(email);
    const isKnown = browser.knows(known?.password);
    const guess = `${isKnown ? browser.name : address} ${email}`;
    // Tries count before the slow check, so that many at once get no further than one after another.
    if (!guesses.take(guess)) return tooManyTries;
    if (!isKnown && !tryAccount(address, email, known !== undefined)) {
      guesses.giveBack(guess);
      return tooManyTries;
    }
    // Refusing here would let anybody lock the owner out.
    const isSlowed = !isKnown && !triesOfAccount.take(email);
    if (isSlowed) await wait(slowedMs);
    // All unknown browsers at the address stand in one line, or each made-up account would get a place beside the real ones.
    const userId = isKnown && known ? known.id : '';
    const account = await takeTurn({ party: partyOf(address, userId), account: userId }, async () => {
      const found = findAccount.get(email);
      const isRight = password.length <= longestPassword && (await isPassword(password, found?.password));
      return isRight ? found : undefined;
    });
    if (!account) return { problem: 'wrongPassword' };
    guesses.forget(guess);
    if (!isKnown && triedAccounts.forget(guess)) triedAt(address).giveBack(address);
    if (!isKnown && !isSlowed) triesOfAccount.giveBack(email);
    return { userId: account.id, toKeep: browser.remember(account.password) };
  }

  return {
    signIn,
    nameOf: ({ id, displayName }) => readEmail.get(id) ?? displayName,
    async signUp({ email: typed, password, displayName, ...visitor }) {
      const email = plainEmail(typed);
      if (email.length > longestEmail || !emailForm.test(email)) return { problem: 'badEmail' };
      if (password.length < 8) return { problem: 'shortPassword' };
      if (password.length > longestPassword) return { problem: 'longPassword' };
      if (findAccount.get(email)) {
        const result = await signIn({ email, password, ...visitor });
        return 'problem' in result && result.problem === 'wrongPassword' ? { problem: 'emailTaken' } : result;
      }
      const { address, keptByBrowser } = visitor;
      const limit = isShared(address) ? newInSharedNetwork : newAccounts;
      if (!limit.take(address)) return { problem: 'tooManyAccounts' };
      // There is no account to guess at, so wrong passwords of others at the address keep nobody from it.
      const hash = await takeTurn({ party: address, account: '' }, () => hashPassword(password));
      const userId = randomUUID();
      const { changes } = addAccount.run(userId, email, hash, displayName, new Date().toISOString());
      if (changes) return { userId, toKeep: readKnownBrowser(keptByBrowser).remember(hash) };
      limit.giveBack(address);
      return { problem: 'emailTaken' };
    },
  };
}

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
