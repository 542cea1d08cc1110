/*
 * Starts a test server on a temporary folder with a small built page and compares the
 * cache-control headers of the page and of a script.
 */
import { mkdirSync, writeFileSync } from 'node:fs';
import { mkdtemp, rm } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { expect, onTestFinished, test } from 'vitest';
import { openTestServer } from './testing/openTestServer';

test('browsers keep built files for good and ask for the page anew, whatever the studio’s folder is called', async () => {
  const folder = await mkdtemp(join(tmpdir(), 'frestovane-'));
  onTestFinished(() => rm(folder, { recursive: true }));
  // The outer folder is called assets as well, so a rule that looked for that name in the whole
  // path would wrongly keep index.html for good.
  const pageFolder = join(folder, 'assets', 'page');
  mkdirSync(join(pageFolder, 'assets'), { recursive: true });
  for (const name of ['index.html', 'assets/start-1a2b.js']) writeFileSync(join(pageFolder, name), '');
  const { server } = await openTestServer({ pageFolder });
  const timeOf = async (url: string) => (await server.inject({ url })).headers['cache-control'];
  expect(await timeOf('/')).toBe('no-cache');
  expect(await timeOf('/assets/start-1a2b.js')).toMatch(/immutable/);
});
