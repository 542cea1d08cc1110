import { deriveSecret, isSameSecret, newSecret, secretText } from './secrets';

/** What a browser keeps to be known again on the sign-in page. */
export interface KnownBrowser {
  /** Chosen by chance; empty for one that was never here. */
  name: string;
  /** Whether somebody has signed in there before to the account with this stored password, if there is one. */
  knows(storedPassword: string | undefined): boolean;
  /** What it keeps from now on, as the account was signed in to. */
  remember(storedPassword: string): string;
}

/**
 * Reads what the browser has kept: its name, and a mark for each account. Nobody can make one without what the server stores of the
 * password, or tell whose it is, and with a new password it is worth nothing.
 */
export function readKnownBrowser(kept = ''): KnownBrowser {
  const [name, ...marks] = secretText.safeParse(kept.split('.')[0]).success ? kept.split('.') : [''];
  const markOf = (browser: string, password: string) => deriveSecret(password, `browser ${browser}`).slice(0, 22);
  return {
    name,
    knows: (password) => password !== undefined && marks.some((mark) => isSameSecret(mark, markOf(name, password))),
    remember(password) {
      const browser = name || newSecret();
      const mark = markOf(browser, password);
      return [browser, mark, ...marks.filter((other) => other !== mark)].slice(0, mostMarks + 1).join('.');
    },
  };
}

/** Of all who use a computer at school. */
const mostMarks = 60;
