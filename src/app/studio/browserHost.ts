import {
  callNativeBridge,
  type HostBridge,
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
  presentNewProject: (title) => presentSheet('presentNewProject', (bridge) => bridge.presentNewProject?.(title)),
  presentMainMenu: () => presentSheet('presentMainMenu', (bridge) => bridge.presentMainMenu?.()),
  announcePluginLinks() {
    if (hostBridge()?.platform === 'ios') hostMessages()?.postMessage({ operation: 'pluginLinksReady' });
  },
};

/** Opens one of the shell's sheets, for which the user may take 20 minutes. */
function presentSheet(
  name: 'presentNewProject' | 'presentMainMenu',
  present: (bridge: HostBridge) => unknown,
): Promise<unknown> | undefined {
  const bridge = hostBridge();
  if (!hasCapability(bridge, 'nativeSheets') || !bridge?.[name]) return undefined;
  const answer = callNativeBridge(name, () => present(bridge), { timeoutMs: 1_200_000 });
  return answer.then(({ cancelled, data }) => (cancelled ? undefined : data));
}
