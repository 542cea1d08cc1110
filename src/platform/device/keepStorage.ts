/**
 * Has the browser keep what lies on this device also when it runs short of room: what guests make is nowhere else. Some browsers ask people about it, so
 * this waits until there is work that could be lost.
 */
export function keepStorage(): void {
  if (isAsked) return;
  isAsked = true;
  globalThis.navigator?.storage?.persist?.().catch(() => {}); // it goes on keeping it as long as there is room
}

let isAsked = false;
