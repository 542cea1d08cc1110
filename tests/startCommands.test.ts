/*
 * Runs the studio's commands as separate processes with wrong or foreign settings, and compares
 * what they print with the one message expected.
 */
import { execFile } from 'node:child_process';
import { mkdtemp, rm } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { fileURLToPath } from 'node:url';
import { expect, onTestFinished, test } from 'vitest';

test('a command for the data doesn’t build the running studio anew for the settings of its terminal', async () => {
  const env = {
    ...process.env,
    FRESTOVANE_DATA: join(tmpdir(), 'no-studio'),
    VITE_PUBLIC_ADDRESS: 'https://other.test',
  };
  // The error is left out on purpose: the command is expected to fail, and only its words count,
  // from both streams.
  const output = await new Promise((resolve) =>
    execFile(process.execPath, ['tools/start.js', 'review'], { env }, (_, printed, failures) =>
      resolve(printed + failures),
    ),
  );
  // The pattern starts at the very beginning of the output, so anything printed by a build before
  // the message would fail the test.
  expect(output).toMatch(/^\S+ holds no studio's data/);
});

/**
 * A path that surely exists and is no folder.
 */
const aFile = fileURLToPath(import.meta.url);

test.each<[string, NodeJS.ProcessEnv, string]>([
  ['host', { FRESTOVANE_HOST: '203.0.113.9' }, 'FRESTOVANE_HOST is no address of this machine: "203.0.113.9".\n'],
  [
    'port',
    { FRESTOVANE_PORT: '99999' },
    'FRESTOVANE_PORT is no port: "99999". Set FRESTOVANE_PORT to another one, like 4601.\n',
  ],
  [
    'folder',
    { FRESTOVANE_DATA: aFile },
    `${aFile} can't be a folder: a file has that name, or part of it. FRESTOVANE_DATA names another one.\n`,
  ],
])('the studio says in one line that its %s is wrong', async (_, settings, line) => {
  const folder = await mkdtemp(join(tmpdir(), 'frestovane-'));
  onTestFinished(() => rm(folder, { recursive: true }));
  // The settings of the case come last and replace the defaults, a new folder and port 0, so just
  // one thing is wrong.
  const env = { ...process.env, FRESTOVANE_DATA: folder, FRESTOVANE_PORT: '0', ...settings };
  const output = await new Promise((resolve) =>
    execFile(process.execPath, ['dist/server/main.js'], { env }, (_, printed, failures) => resolve(printed + failures)),
  );
  expect(output).toBe(line);
});
