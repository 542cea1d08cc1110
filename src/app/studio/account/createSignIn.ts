import { failureMessage, isAbort, type ServerConfig } from '#platform';
import type { Studio } from '../Studio';
import type { SignInProvider } from '../StudioState';
import { changeAccount, leaveAccount } from './changeAccount';
import { forgetPlace, rememberFirstPlace, rememberPlace, type SignInWish } from './signInPlace';
import { rememberWelcome } from './welcomeKey';

/** The welcome screen's side of the account. One sign-in runs at a time, and closing the screen gives it up. */
export function createSignIn(studio: Studio) {
  const { store, services } = studio;
  let running: AbortController | null = null;

  async function onLogin(provider: SignInProvider): Promise<void> {
    if (running) return;
    const attempt = new AbortController();
    running = attempt;
    rememberFirstPlace(studio);
    store.setState(({ signIn }) => ({ signIn: { ...signIn, provider, error: '' } }));
    const error = await signInWith(provider, attempt.signal).then(() => '', failureText);
    if (running !== attempt) return;
    running = null;
    store.setState(({ signIn }) => ({ signIn: { ...signIn, provider: null, error } }));
  }

  function signInWith(provider: SignInProvider, signal: AbortSignal): Promise<void> {
    return changeAccount(studio, async () => {
      await leaveAccount(studio);
      signal.throwIfAborted();
      rememberWelcome(services.storage);
      // A browser that leaves for the sign-in page never answers, and the user may come back from there.
      await Promise.race([services.server.signIn(provider, signal), aborted(signal)]);
      return true;
    });
  }

  function cancelSignIn(): void {
    running?.abort();
    running = null;
    store.setState({ signIn: { provider: null, error: '' } });
  }

  function closeWelcome(): void {
    cancelSignIn();
    forgetPlace(studio);
    studio.pages.closeOverlay('welcome');
    rememberWelcome(services.storage);
  }

  /** Asks to sign in. Afterwards the user is back where they are now, and goes on with what they wanted. */
  function requireLoginFor(wish?: SignInWish): void {
    store.setState(({ signIn }) => ({ signIn: { ...signIn, error: '', isNeeded: wish !== undefined } }));
    rememberPlace(studio, wish);
    studio.pages.openOverlay('welcome');
  }

  return {
    onLogin,
    cancelSignIn,
    closeWelcome,
    /** The ways to sign in that both the server and the host shell offer. */
    signInProviders: (config: ServerConfig): Record<SignInProvider, boolean> => ({
      email: config.emailLogin === true,
      telegram: Boolean(config.telegramConfigured || (services.host.isNativeShell() && config.telegramNative)),
      google: Boolean(config.googleLogin) && services.host.canSignInWith('google'),
      apple: Boolean(config.appleLogin) && services.host.canSignInWith('apple'),
    }),
    requireLogin: () => requireLoginFor(),
    requireLoginFor,
    /** From the welcome screen to the settings of the server connection. */
    openConnectionSettings(): void {
      closeWelcome();
      studio.pages.showPage('settings');
      studio.pages.openOverlay('settingsDetail', 'Data and Storage');
    },
  };
}

function failureText(failure: unknown): string {
  return isAbort(failure) ? '' : failureMessage(failure);
}

function aborted(signal: AbortSignal): Promise<never> {
  return new Promise((_, reject) => signal.addEventListener('abort', () => reject(signal.reason), { once: true }));
}
