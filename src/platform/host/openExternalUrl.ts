/*
 * Takes the first way there is: the bridge, then the message handler, then a new tab without
 * access to this page.
 */
import { hostBridge, hostMessages } from './HostShell';

/** Opens an address outside the studio. */
export function openExternalUrl(url: string): void {
  const bridge = hostBridge();
  const messages = hostMessages();
  if (bridge) bridge.openExternal?.(url);
  else if (messages) messages.postMessage({ operation: 'openExternal', url });
  else window.open(url, '_blank', 'noopener,noreferrer');
}
