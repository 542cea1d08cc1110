import { callNativeBridge } from './callNativeBridge';
import { type HostBridge, hostBridge } from './HostShell';

/** Tells the host shell which server it makes requests to, unless it knows. Calls reach the shell one after another. */
export function configureBridgeBackend(origin: string): Promise<void> {
  const call = lastCall.then(() => configure(origin));
  lastCall = call.catch(() => {}); // whoever waits for it hears of its failure
  return call;
}

/** Why nothing can be asked of a shell whose bridge is not there yet. */
export function bridgeNotReady(): Error {
  return new Error('Мост приложения ещё не готов. Откройте редактор заново.');
}

let lastCall: Promise<void> = Promise.resolve();

/** What the shell knows. After it was loaded again it has another bridge and knows nothing. */
let configured: { bridge: HostBridge; origin: string } | undefined;

async function configure(origin: string): Promise<void> {
  const bridge = hostBridge();
  if (!bridge) throw bridgeNotReady();
  if (configured?.bridge === bridge && configured.origin === origin) return;
  await callNativeBridge('configureBackend', () => bridge.configureBackend?.(origin));
  configured = { bridge, origin };
}
