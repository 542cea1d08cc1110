import { useEffect, useState, useSyncExternalStore } from 'react';
import { listen } from '../../windowEvents';
import { hostBridge } from '../HostShell';
import { hasNativeChrome } from '../hostCapabilities';
import { type ChromeScreen, createChromeReporter } from './createChromeReporter';

/**
 * Lets the host shell draw the bars of a screen, as long as the screen is the `active` one.
 * Gives whether the shell does so; the screen then hides its own.
 */
export function useNativeChrome(
  active: boolean,
  state: ChromeScreen['state'],
  onAction: ChromeScreen['onAction'],
  onImport?: ChromeScreen['onImport'],
  onSearch?: ChromeScreen['onSearch'],
): boolean {
  const isNative = useSyncExternalStore(subscribeToBridge, () => hasNativeChrome(hostBridge()));
  const screen = { state, onAction, onImport, onSearch };
  const [reporter] = useState(() => createChromeReporter(screen));
  useEffect(() => reporter.show(screen));
  useEffect(() => (active && isNative ? reporter.start() : undefined), [reporter, active, isNative]);
  return isNative;
}

function subscribeToBridge(onChange: () => void): () => void {
  return listen(window, { 'brindlarc-native-ready': onChange });
}
