import {
  type AccountUser,
  askServer,
  callNativeBridge,
  configureBridgeBackend,
  endSession,
  fire,
  getPreferences,
  hasEndedSession,
  hostBridge,
  hostPreferences,
  isNativeShell,
  loadSession,
  type NativeCallOptions,
  nativeSignInMethod,
  serverOrigin,
} from '#platform';
import { browserSignIn } from './browserSignIn';

/** Signs in with Google or Apple. Where the page has to leave for that, it never completes. */
export async function signInWithProvider(provider: 'google' | 'apple', signal?: AbortSignal): Promise<void> {
  if (!isNativeShell()) return signInOutside(provider, signal);
  const method = nativeSignInMethod(provider, hostBridge());
  if (!method) throw new Error('Update the app to use this sign-in provider');
  await signInNatively(method, { timeoutMs: 600_000, ...(signal && { signal }) });
}

/** Signs in with an e-mail address, in the same way. */
export async function signInWithEmail(signal?: AbortSignal): Promise<void> {
  if (!isNativeShell()) return signInOutside('email', signal);
  await signInNatively('beginLogin', { timeoutMs: 600_000, ...(signal && { signal }) });
}

/** Signs in with Telegram, in the same way. */
export async function signInWithTelegram(): Promise<void> {
  if (!isNativeShell()) return leaveForSignIn('telegram');
  await signInNatively('beginLogin');
}

/** The signed-in user, if any. Also goes on with a sign-in that was waiting for the browser when the window was loaded again. */
export async function loadSessionUser(): Promise<AccountUser | null> {
  const { session, current } = await loadSession();
  if (current && usesBrowserSignIn() && !isResuming && browserSignIn.hasPending()) resumeInBackground();
  return session.user ?? null;
}

/** Ends the session on this device, and at the server as soon as that answers. */
export async function signOut(): Promise<void> {
  browserSignIn.clear();
  await endSession();
}

/** Deletes the account with all that the server keeps of it. */
export async function deleteAccount(): Promise<void> {
  await askServer('DELETE /api/account', { body: { confirmation: 'DELETE' } });
}

let isResuming = false;

async function resumeInBackground(): Promise<void> {
  isResuming = true;
  try {
    await browserSignIn.resume();
  } catch (failure) {
    if (failure instanceof Error && failure.name !== 'AbortError')
      fire(window, 'brindlarc-auth-error', { message: failure.message });
  } finally {
    isResuming = false;
  }
}

/** A desktop shell without a bridge can't show the server's pages in its own window. */
function usesBrowserSignIn(): boolean {
  return !isNativeShell() && hostPreferences() !== undefined;
}

function signInOutside(provider: 'google' | 'apple' | 'email', signal?: AbortSignal): Promise<void> {
  return usesBrowserSignIn() ? browserSignIn.start(provider, signal) : leaveForSignIn(provider);
}

/** The server's page speaks the studio's language, and brings the user back with a session. */
async function leaveForSignIn(provider: string): Promise<never> {
  // The server would send whoever comes next back with the session that has ended here.
  if (hasEndedSession()) await loadSession();
  location.assign(`${serverOrigin()}/auth/${provider}?lang=${getPreferences().language}`);
  return new Promise(() => {});
}

async function signInNatively(
  method: 'beginLogin' | 'beginAppleLogin' | 'beginGoogleLogin',
  options?: NativeCallOptions,
): Promise<void> {
  const origin = serverOrigin();
  if (!origin) throw new Error('Сначала подключите сервер в настройках.');
  await configureBridgeBackend(origin);
  await callNativeBridge(method, () => hostBridge()?.[method]?.(), options);
}
