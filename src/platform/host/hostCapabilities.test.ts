/*
 * Checks which abilities are read from the objects that a shell puts on the page. Most cases
 * install a test shell with a platform and flags, then ask a function about its bridge. The last
 * two tests follow the choice between several objects, where the bridge goes first.
 */
import { afterEach, expect, test } from 'vitest';
import { type HostCapabilities, hostBridge, hostWindow, isNativeShell } from './HostShell';
import {
  hasFeedNavigation,
  hasNativeAccount,
  hasNativeChrome,
  hasWorkspaceSettings,
  nativeSignInMethod,
  preferencesHost,
} from './hostCapabilities';
import { openExternalUrl } from './openExternalUrl';
import { createTestHostShell, type TestHostShell } from './testing/createTestHostShell';

let shell: TestHostShell | undefined;

afterEach(() => shell?.remove());

const chrome = { nativeChrome: 1 };

// A flag counts only as the number 1, so `true` and `'1'` are refused. The flags for feed,
// settings and account also need `nativeChrome`, and the account needs iOS besides.
test.each<[typeof hasFeedNavigation, string, HostCapabilities, boolean]>([
  [hasNativeChrome, 'android', chrome, true],
  [hasNativeChrome, 'windows', chrome, false],
  [hasNativeChrome, 'ios', { nativeChrome: true }, false],
  [hasFeedNavigation, 'macos', { ...chrome, feedNavigation: 1 }, true],
  [hasFeedNavigation, 'macos', { feedNavigation: 1 }, false],
  [hasWorkspaceSettings, 'ios', { ...chrome, workspaceSettings: '1' }, false],
  [hasNativeAccount, 'ios', { ...chrome, nativeAccount: 1 }, true],
  [hasNativeAccount, 'android', { ...chrome, nativeAccount: 1 }, false],
])('%o of a shell on %s with %o is %s', (has, platform, capabilities, expected) => {
  shell = createTestHostShell({ platform, capabilities });
  expect(has(hostBridge())).toBe(expected);
});

// The test shell has both sign-in methods, so platform and flag alone decide: iOS offers Apple
// without a flag, and other pairs need `browserAuthProviders`.
test.each<[string, string, HostCapabilities, string | undefined]>([
  ['apple', 'ios', {}, 'beginAppleLogin'],
  ['google', 'ios', {}, undefined],
  ['apple', 'android', {}, undefined],
  ['google', 'android', { browserAuthProviders: 1 }, 'beginGoogleLogin'],
])('signing in with %s on %s with %o takes %s', (provider, platform, capabilities, method) => {
  shell = createTestHostShell({ platform, capabilities });
  expect(nativeSignInMethod(provider, hostBridge())).toBe(method);
});

test('preferences go to the bridge, else to the desktop’s own object, and only where the flag says so', () => {
  // Without a bridge the preferences object is taken, but it alone doesn't make the page count as
  // running in a native shell.
  shell = createTestHostShell({ objects: ['BrindlarcPreferences'], capabilities: { preferences: 1 } });
  expect(preferencesHost()).toBe(globalThis.BrindlarcPreferences);
  expect(isNativeShell()).toBe(false);
  shell.remove();
  // The bridge is there and has the method, yet its flag is `true` instead of 1.
  shell = createTestHostShell({ capabilities: { preferences: true } });
  expect(preferencesHost()).toBeUndefined();
});

test('an address is opened by the bridge, else by the messages of an early iOS shell', () => {
  // With both objects present, a single noted call shows that the message handler was not used as
  // well.
  shell = createTestHostShell({ objects: ['BrindlarcNative', 'webkit'] });
  openExternalUrl('https://a.test');
  shell.remove();
  const early = createTestHostShell({ objects: ['webkit'] });
  openExternalUrl('https://b.test');
  early.remove();
  // The notes outlive `remove`, so both shells can be compared at the end. The early one got the
  // whole request as one message.
  expect(shell.calls).toMatchObject([{ operation: 'openExternal', args: ['https://a.test'] }]);
  expect(early.calls).toMatchObject([{ args: [{ operation: 'openExternal', url: 'https://b.test' }] }]);
  expect(hostWindow()).toBeUndefined();
});
