import type { ServerConfig } from '#platform';
import type { Host } from '../StudioServices';
import type { SignInProvider } from '../StudioState';

/** The ways to sign in that both the server and the host shell offer. */
export function signInProviders(host: Host, config: ServerConfig): Record<SignInProvider, boolean> {
  return {
    email: config.emailLogin === true,
    telegram: Boolean(config.telegramConfigured || (host.isNativeShell() && config.telegramNative)),
    google: Boolean(config.googleLogin) && host.canSignInWith('google'),
    apple: Boolean(config.appleLogin) && host.canSignInWith('apple'),
  };
}
