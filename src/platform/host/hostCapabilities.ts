import {
  type HostBridge,
  type HostCapabilities,
  type HostCapability,
  type HostPreferences,
  hostBridge,
  hostPreferences,
} from './HostShell';

/** Whether an object of the host shell sets a flag. */
export function hasCapability(host: { capabilities?: HostCapabilities } | undefined, flag: HostCapability): boolean {
  return host?.capabilities?.[flag] === 1;
}

/** Whether the shell draws the studio's bars. */
export function hasNativeChrome(bridge: HostBridge | undefined): bridge is ChromeBridge {
  const { platform = '', updateChrome } = bridge ?? {};
  const isKnown = ['ios', 'android', 'macos'].includes(platform);
  return isKnown && hasCapability(bridge, 'nativeChrome') && typeof updateChrome === 'function';
}

type ChromeBridge = HostBridge & Required<Pick<HostBridge, 'updateChrome'>>;

/** Whether the shell draws copies of the page's buttons. */
export function hasContentButtons(bridge: HostBridge | undefined): boolean {
  return hasNativeChrome(bridge) && hasCapability(bridge, 'contentButtons');
}

/** Whether the shell's bars open the editor's workspace settings. */
export function hasWorkspaceSettings(bridge: HostBridge | undefined): boolean {
  return hasNativeChrome(bridge) && hasCapability(bridge, 'workspaceSettings');
}

/** Whether the shell's bars have a tab for the feed. */
export function hasFeedNavigation(bridge: HostBridge | undefined): boolean {
  return hasNativeChrome(bridge) && hasCapability(bridge, 'feedNavigation');
}

/** Whether the shell's bars have a tab for the design page. */
export function hasDesignNavigation(bridge: HostBridge | undefined): boolean {
  return hasNativeChrome(bridge) && hasCapability(bridge, 'designNavigation');
}

/** Whether the shell draws the account button. */
export function hasNativeAccount(bridge: HostBridge | undefined): boolean {
  return hasNativeChrome(bridge) && bridge.platform === 'ios' && hasCapability(bridge, 'nativeAccount');
}

/** The object of the shell that takes the preferences over, if there is one. */
export function preferencesHost(): Required<Pick<HostPreferences, 'setPreferences'>> | undefined {
  const host = hostBridge() ?? hostPreferences();
  return host && hasCapability(host, 'preferences') && hasSetPreferences(host) ? host : undefined;
}

function hasSetPreferences(host: HostPreferences): host is Required<Pick<HostPreferences, 'setPreferences'>> {
  return typeof host.setPreferences === 'function';
}

/** The method by which the shell signs in with a provider, if it can. */
export function nativeSignInMethod(
  provider: string,
  bridge: HostBridge | undefined,
): 'beginAppleLogin' | 'beginGoogleLogin' | undefined {
  const method = provider === 'apple' ? 'beginAppleLogin' : 'beginGoogleLogin';
  const isOffered =
    hasCapability(bridge, 'browserAuthProviders') || (provider === 'apple' && bridge?.platform === 'ios');
  return isOffered && typeof bridge?.[method] === 'function' ? method : undefined;
}
