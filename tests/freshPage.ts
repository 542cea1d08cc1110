import '#platform/ui';
import { afterAll, afterEach, beforeEach, vi } from 'vitest';
import { cleanup } from 'vitest-browser-react';

// What the last test showed leaves softly, and would be found by the next one.
beforeEach(async () => {
  await cleanup();
  for (const leaving of document.querySelectorAll('body > [inert][aria-hidden]')) leaving.remove();
});

afterEach(() => {
  vi.useRealTimers();
  vi.unstubAllGlobals();
  vi.restoreAllMocks();
});

// The files of a worker share its page. The next one finds it empty, and every setting as on a new device.
afterAll(async () => {
  await cleanup();
  document.body.replaceChildren();
  document.documentElement.removeAttribute('style');
  const keys = Object.keys(localStorage);
  localStorage.clear();
  for (const key of keys) window.dispatchEvent(new StorageEvent('storage', { key }));
});
