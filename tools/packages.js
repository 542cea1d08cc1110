import './checkNode.js';
import { execSync, spawn, spawnSync } from 'node:child_process';
import { existsSync, readFileSync, writeFileSync } from 'node:fs';
import { fileURLToPath } from 'node:url';

export const projectFolder = fileURLToPath(new URL('..', import.meta.url));

const installedMark = `${projectFolder}node_modules/.installed-lock`;

/** Installs the packages that package-lock.json names, unless just these are there already. */
export function installPackages() {
  const lock = readFileSync(`${projectFolder}package-lock.json`, 'utf8');
  const isInstalled = existsSync(installedMark) && readFileSync(installedMark, 'utf8') === lock && areAllThere();
  if (isInstalled && doesDatabaseLoad()) return;
  const ignoresScripts =
    execSync('npm config get ignore-scripts', { cwd: projectFolder, encoding: 'utf8' }).trim() === 'true';
  // Installed anew, the database would lack its program again.
  if (!isInstalled || !ignoresScripts) {
    console.log('Installing packages…');
    // On Windows npm is no program, but a script for the shell. With NODE_ENV=production it would leave out what builds the studio.
    const words = 'npm ci --include=dev --include=optional --no-audit --no-fund --loglevel=error';
    endAfterFailure(spawnSync(words, { ...inProject, shell: true }));
    writeFileSync(installedMark, lock);
  }
  if (!ignoresScripts || doesDatabaseLoad()) return;
  console.error(`npm is told to run no scripts of packages (ignore-scripts), and the database needs its own. This runs that one alone:
npm rebuild better-sqlite3 --ignore-scripts=false`);
  process.exit(1);
}

/** Whether nothing was left out, as npm does it in production. */
function areAllThere() {
  const { dependencies, devDependencies } = JSON.parse(readFileSync(`${projectFolder}package.json`, 'utf8'));
  return Object.keys({ ...dependencies, ...devDependencies }).every((name) =>
    existsSync(`${projectFolder}node_modules/${name}/package.json`),
  );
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
export async function run(program, words, settings) {
  endAfterFailure(await runToEnd(program, words, settings));
}

/**
 * Runs a program of an installed package, named by its file below node_modules/, and returns how it ended.
 * @param {string} program
 * @param {string[]} words
 * @param {NodeJS.ProcessEnv} [settings]
 * @returns {Promise<End>}
 */
export function runToEnd(program, words, settings) {
  const path = `${projectFolder}node_modules/${program}`;
  const running = spawn(process.execPath, [path, ...words], { ...inProject, env: { ...process.env, ...settings } });
  return new Promise((resolve) => running.once('exit', (status, signal) => resolve({ status, signal })));
}

/** @typedef {{ status: number | null, signal: NodeJS.Signals | null }} End */

const inProject = /** @type {const} */ ({ cwd: projectFolder, stdio: 'inherit' });

/** @param {End} end */
function endAfterFailure({ status, signal }) {
  if (status === 0) return;
  // The system kills what takes too much, also below a shell, and programs give up that get no more.
  if (signal === 'SIGKILL' || signal === 'SIGABRT' || status === 137 || status === 134)
    console.error(
      'The memory ran out. Installing and building the studio takes 1 GB: end other programs, or add swap.',
    );
  process.exit(status ?? 1);
}
