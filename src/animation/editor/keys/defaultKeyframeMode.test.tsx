/*
 * Checks that the native shell decides before the width does, and that without a shell 699 pixels
 * is the last width for 'alight'.
 */
import { afterEach, expect, test } from 'vitest';
import { page } from 'vitest/browser';
import { defaultKeyframeMode } from './defaultKeyframeMode';

afterEach(() => {
  // The root element outlives each case, and a leftover mark would decide the next one.
  delete document.documentElement.dataset.nativeChrome;
});

test.each([
  ['ios', 1440, 'alight'],
  ['macos', 390, 'ae'],
  [undefined, 699, 'alight'],
  [undefined, 700, 'ae'],
])('in the shell %s at %i pixels the timeline begins in mode %s', async (shell, width, mode) => {
  await page.viewport(width, 800);
  if (shell) document.documentElement.dataset.nativeChrome = shell;
  expect(defaultKeyframeMode()).toBe(mode);
});
