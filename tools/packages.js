import { spawnSync } from 'node:child_process';
import { existsSync, readFileSync, writeFileSync } from 'node:fs';
import { fileURLToPath } from 'node:url';

export const projectFolder = fileURLToPath(new URL('..', import.meta.url));

const installedMark = `${projectFolder}node_modules/.installed-lock`;

/** Installs the packages that package-lock.json names, unless just these are there already. */
export function installPackages() {
  const lock = readFileSync(`${projectFolder}package-lock.json`, 'utf8');
  if (existsSync(installedMark) && readFileSync(installedMark, 'utf8') === lock && doesDatabaseLoad()) return;
  console.log('Installing packages…');
  run('npm', ['ci', '--no-audit', '--no-fund', '--loglevel=error']);
  writeFileSync(installedMark, lock);
}

/** The database is compiled for one version of Node.js, and doesn't load in the next. A process that tried it once couldn't load the new one either. */
function doesDatabaseLoad() {
  const trial = "new (require('better-sqlite3'))(':memory:')";
  return spawnSync(process.execPath, ['-e', trial], { cwd: projectFolder }).status === 0;
}

/**
 * Runs a program in the project's folder, its output passed through, and ends this process when it fails.
 * @param {string} program
 * @param {string[]} words
 * @param {NodeJS.ProcessEnv} [settings]
 */
export function run(program, words, settings) {
  const { status } = runToEnd(program, words, settings);
  if (status !== 0) process.exit(status ?? 1);
}

/**
 * Runs a program, of the system or of an installed package, and returns how it ended.
 * @param {string} program
 * @param {string[]} words
 * @param {NodeJS.ProcessEnv} [settings]
 */
export function runToEnd(program, words, settings) {
  const path = `${projectFolder}node_modules/.bin${process.platform === 'win32' ? ';' : ':'}${process.env.PATH}`;
  const isWindows = process.platform === 'win32';
  return spawnSync(program, words, {
    cwd: projectFolder,
    stdio: 'inherit',
    shell: isWindows,
    env: { ...process.env, ...settings, PATH: path },
  });
}
