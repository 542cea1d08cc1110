import {
  callNativeBridge,
  hasCapability,
  hostBridge,
  hostMessages,
  isNativeShell,
  nativeSignInMethod,
  preferencesHost,
  saveBlob,
} from '#platform';
import type { Host } from './StudioServices';

/** The host shell around the page, which may come late or be replaced, or the browser alone. */
export const browserHost: Host = {
  isNativeShell,
  saveBlob,
  canSignInWith: (provider) => !isNativeShell() || nativeSignInMethod(provider, hostBridge()) !== undefined,
  async setPreferences(preferences) {
    const host = preferencesHost();
    if (host) await callNativeBridge('setPreferences', () => host.setPreferences(preferences));
  },
  presentNewProject: (title) => presentSheet('presentNewProject', title),
  presentMainMenu: () => presentSheet('presentMainMenu'),
  announcePluginLinks() {
    if (hostBridge()?.platform === 'ios') hostMessages()?.postMessage({ operation: 'pluginLinksReady' });
  },
};

/** Opens one of the shell's sheets, for which the user may take 20 minutes. */
function presentSheet(name: 'presentNewProject' | 'presentMainMenu', title = ''): Promise<unknown> | undefined {
  const bridge = hostBridge();
  if (!hasCapability(bridge, 'nativeSheets') || !bridge?.[name]) return undefined;
  const answer = callNativeBridge(name, () => bridge[name]?.(title), { timeoutMs: 1_200_000 });
  return answer.then(({ cancelled, data }) => (cancelled ? undefined : data));
}
