/*
 * Each row of the table plays one browser through stubbed globals, and a freshly loaded
 * `forgetsWorks` has to say whether works are lost there.
 */
import { expect, test, vi } from 'vitest';

const safari = { vendor: 'Apple Computer, Inc.', keeps: false };

test.each([
  ['Safari', safari, true],
  ['Safari that has promised to keep them', { ...safari, keeps: true }, false],
  ['a page on the home screen', { ...safari, standalone: true }, false],
  ['an app around the page', { ...safari, isInApp: true }, false],
  ['Chrome', { vendor: 'Google Inc.', keeps: false }, false],
  ['Firefox, which would ask the user for that promise', { vendor: '', keeps: false }, false],
])('works that lie unvisited for a week: %s', async (_, { vendor, keeps, ...place }, isForgetful) => {
  const persist = vi.fn(async () => keeps);
  const { standalone = false, isInApp = false } = place as { standalone?: boolean; isInApp?: boolean };
  vi.stubGlobal('navigator', { vendor, standalone, storage: { persist } });
  vi.stubGlobal('matchMedia', () => ({ matches: false }));
  if (isInApp) vi.stubGlobal('BrindlarcNative', {});
  // `keepStorage` holds the first answer of `persist` in a module variable, which would otherwise
  // carry over into the next row.
  vi.resetModules();
  const { forgetsWorks } = await import('./keepStorage');
  expect(await forgetsWorks()).toBe(isForgetful);
  // An empty vendor is falsy, so the Firefox row has to end without a call.
  expect(persist).toHaveBeenCalledTimes(vendor ? 1 : 0);
  vi.unstubAllGlobals();
});
