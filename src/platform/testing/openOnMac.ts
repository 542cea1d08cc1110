import { vi } from 'vitest';

/** For the rest of a test the studio is open on a Mac, in Chrome or in Safari. */
export function openOnMac(browser: 'Chrome' | 'Safari' = 'Chrome'): void {
  const there: Record<string | symbol, unknown> = {
    platform: 'MacIntel',
    userAgentData: undefined,
    vendor: browser === 'Safari' ? 'Apple Computer, Inc.' : 'Google Inc.',
  };
  const here = globalThis.navigator ?? {};
  vi.stubGlobal(
    'navigator',
    new Proxy(here, {
      get(_, name) {
        if (name in there) return there[name];
        const value = Reflect.get(here, name, here);
        return typeof value === 'function' ? value.bind(here) : value;
      },
    }),
  );
}
