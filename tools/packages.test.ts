/*
 * Runs installPackages in a process of its own, inside a temporary folder, and judges it by what
 * it prints. openFolder fills that folder with two local packages and copies of the real scripts,
 * has npm write the lock file, and returns the ways to act on it. The order of calls within a test
 * matters, because each install finds what the one before left in node_modules.
 */
import { exec } from 'node:child_process';
import { copyFile, mkdir, mkdtemp, rm, writeFile } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import { dirname, join } from 'node:path';
import { expect, onTestFinished, test } from 'vitest';
import { projectFolder } from './packages.js';

test('what builds the studio is installed in production, too, also where it was left out before', async () => {
  const { install, remove } = await openFolder();
  const settings = { NODE_ENV: 'production' };
  expect(await install(settings)).toContain('added 2 packages');
  await remove('node_modules/builder');
  // The mark still equals the lock file here, so only the look for each package's folder notices
  // the gap. Both are added again because npm ci empties node_modules first.
  expect(await install(settings)).toContain('added 2 packages');
  expect(await install(settings)).toBe('');
});

test('whoever lets packages run no scripts reads how the database gets its program, and isn’t kept waiting for the same again', async () => {
  const { install, npm } = await openFolder();
  const settings = { npm_config_ignore_scripts: 'true' };
  const advice = /\(ignore-scripts\).+\nnpm (rebuild better-sqlite3 --ignore-scripts=false)\n$/;
  expect(await install(settings)).toMatch(advice);
  // The packages are there by now and only the database fails to load, so this run goes straight
  // to the advice.
  const told = await install(settings);
  expect(told).toMatch(advice);
  expect(told).not.toContain('Installing');
  // Runs the very command that was printed, taken from the pattern's group without its leading
  // "npm".
  await npm(advice.exec(told)?.[1] ?? '', settings);
  expect(await install(settings)).toBe('');
});

test('a Node.js that is too old is told so before anything else', async () => {
  const { install } = await openFolder();
  const older = "data:text/javascript,Object.defineProperty(process, 'versions', { value: { node: '20.9.0' } })";
  const told = await install({ NODE_OPTIONS: `--import="${older}"` });
  expect(told).toBe('The studio needs Node.js 20.19 or newer. This is 20.9.0.\n');
});

/** A folder with two packages of its own: one that builds, and a database whose own script makes its program. */
async function openFolder() {
  const folder = await mkdtemp(join(tmpdir(), 'frestovane-packages-'));
  onTestFinished(() => rm(folder, { recursive: true }));
  const write = async (path: string, content: object | string) => {
    await mkdir(join(folder, dirname(path)), { recursive: true });
    await writeFile(join(folder, path), typeof content === 'string' ? content : JSON.stringify(content));
  };
  // Until this script has run, the package has no index.js and requiring it fails, as with a
  // database that isn't compiled.
  const makeProgram = "require('fs').writeFileSync('index.js', 'module.exports = class {}')";
  const scripts = { install: `node -e "${makeProgram}"` };
  await write('database/package.json', { name: 'better-sqlite3', version: '1.0.0', scripts });
  await write('builder/package.json', { name: 'builder', version: '1.0.0' });
  await write('package.json', {
    type: 'module',
    engines: { node: '>=20.19' },
    dependencies: { 'better-sqlite3': 'file:database' },
    devDependencies: { builder: 'file:builder' },
  });
  await write('tools/install.js', "import { installPackages } from './packages.js';\ninstallPackages();");
  for (const name of ['packages.js', 'checkNode.js'])
    await copyFile(`${projectFolder}tools/${name}`, join(folder, 'tools', name));

  /** Returns what it prints. */
  const run = (command: string, settings: NodeJS.ProcessEnv = {}) => {
    // With install_links npm copies the local packages instead of linking them, so index.js is
    // written into node_modules and vanishes with it.
    const env = { ...process.env, npm_config_install_links: 'true', npm_config_offline: 'true', ...settings };
    // Resolves after a failure too, since some tests expect one; errors follow the normal output.
    return new Promise<string>((resolve) =>
      exec(command, { cwd: folder, env }, (_, printed, failures) => resolve(printed + failures)),
    );
  };
  const npm = (words: string, settings?: NodeJS.ProcessEnv) => run(`npm ${words}`, settings);
  await npm('install --package-lock-only');
  return {
    npm,
    install: (settings?: NodeJS.ProcessEnv) => run('node tools/install.js', settings),
    remove: (path: string) => rm(join(folder, path), { recursive: true }),
  };
}
