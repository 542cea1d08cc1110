/*
 * Checks how user agents are told apart, and the two exceptions that overrule them. The texts are
 * put together from shared pieces, so that neighbouring cases differ just in the part that
 * decides. Globals are stubbed and put back after each test.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { isWithinOtherApp } from './isWithinOtherApp';
import { createTestHostShell } from './testing/createTestHostShell';

afterEach(() => vi.unstubAllGlobals());

/**
 * The bracket stays open, so that a case can close it with `)` for a browser or `; wv)` for a web
 * view.
 */
const android = 'Mozilla/5.0 (Linux; Android 14; Pixel 8';
const chrome = 'AppleWebKit/537.36 (KHTML, like Gecko) Version/4.0 Chrome/126.0.0.0 Mobile Safari/537.36';
const iPhone = 'Mozilla/5.0 (iPhone; CPU iPhone OS 17_5 like Mac OS X) AppleWebKit/605.1.15 (KHTML, like Gecko)';
const webView = `${android}; wv) ${chrome}`;

// `OPR/` excuses a web view, a missing `Safari/` gives away an iPhone app, and Telegram, which has
// `Safari/`, is caught by its name.
test.each([
  ['Chrome', `${android}) ${chrome}`, false],
  ['Samsung’s browser', `${android}) ${chrome.replace('Version/4.0', 'SamsungBrowser/25.0')}`, false],
  ['a small browser made of a web view', `${webView} OPR/81.0.2254.72567`, false],
  ['a web view of Android', webView, true],
  ['Safari', `${iPhone} Version/17.5 Mobile/15E148 Safari/604.1`, false],
  ['Chrome on an iPhone', `${iPhone} CriOS/126.0.6478.35 Mobile/15E148 Safari/604.1`, false],
  ['Instagram', `${iPhone} Mobile/15E148 Instagram 337.0.2.24.92`, true],
  ['Telegram', `${iPhone} Version/17.5 Mobile/15E148 Safari/604.1 Telegram-iOS/11.0`, true],
  ['another app on an iPhone', `${iPhone} Mobile/15E148`, true],
])('%s is told from a browser', (_, userAgent, isWithin) => {
  vi.stubGlobal('navigator', { userAgent });
  vi.stubGlobal('matchMedia', () => ({ matches: false }));
  expect(isWithinOtherApp()).toBe(isWithin);
});

test('the studio’s own app and the home screen are no other apps', () => {
  vi.stubGlobal('navigator', { userAgent: webView });
  vi.stubGlobal('matchMedia', () => ({ matches: true }));
  expect(isWithinOtherApp()).toBe(false);
  // The home screen is ruled out again, so the shell alone must turn the answer to false.
  vi.stubGlobal('matchMedia', () => ({ matches: false }));
  const shell = createTestHostShell();
  expect(isWithinOtherApp()).toBe(false);
  shell.remove();
});
