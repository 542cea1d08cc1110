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
  // On Windows npm is no program, but a script for the shell.
  endAfterFailure(spawnSync('npm ci --no-audit --no-fund --loglevel=error', { ...inProject, shell: true }));
  writeFileSync(installedMark, lock);
}

/** The database is compiled for one version of Node.js, and doesn't load in the next. A process that tried it once couldn't load the new one either. */
function doesDatabaseLoad() {
  const trial = "new (require('better-sqlite3'))(':memory:')";
  return spawnSync(process.execPath, ['-e', trial], { cwd: projectFolder }).status === 0;
}

/**
 * Runs a program of an installed package, its output passed through, and ends this process when it fails.
 * @param {string} program
 * @param {string[]} words
 * @param {NodeJS.ProcessEnv} [settings]
 */
export function run(program, words, settings) {
  endAfterFailure(runToEnd(program, words, settings));
}

/**
 * Runs a program of an installed package, named by its file below node_modules/, and returns how it ended.
 * @param {string} program
 * @param {string[]} words
 * @param {NodeJS.ProcessEnv} [settings]
 */
export function runToEnd(program, words, settings) {
  const path = `${projectFolder}node_modules/${program}`;
  return spawnSync(process.execPath, [path, ...words], { ...inProject, env: { ...process.env, ...settings } });
}

/** @type {import('node:child_process').SpawnSyncOptions} */
const inProject = { cwd: projectFolder, stdio: 'inherit' };

/** @param {{ status: number | null }} end */
function endAfterFailure({ status }) {
  if (status !== 0) process.exit(status ?? 1);
}
