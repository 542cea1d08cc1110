import { spawnSync } from 'node:child_process';
import { existsSync } from 'node:fs';
import { delimiter, join } from 'node:path';

const names = [
  'chromium',
  'chromium-browser',
  'google-chrome',
  'google-chrome-stable',
  'chrome',
  'microsoft-edge',
  'msedge',
];

const usualPlaces = [
  '/Applications/Google Chrome.app/Contents/MacOS/Google Chrome',
  '/Applications/Chromium.app/Contents/MacOS/Chromium',
  '/Applications/Microsoft Edge.app/Contents/MacOS/Microsoft Edge',
  'C:\\Program Files\\Google\\Chrome\\Application\\chrome.exe',
  'C:\\Program Files (x86)\\Microsoft\\Edge\\Application\\msedge.exe',
];

/**
 * The browser for tests and benchmarks: the one that the variable CHROMIUM names, or the first found on this machine.
 * Root on Debian gets one installed; everybody else is told what to install.
 * @returns {string}
 */
export function findChromium() {
  const found = installedChromium() ?? (installDebianPackages('chromium') ? installedChromium() : undefined);
  if (found) return found;
  console.error('The tests need Chromium, Chrome or Edge: install one, or set CHROMIUM to its program file.');
  process.exit(1);
}

/** What is here already. */
export function installedChromium() {
  if (process.env.CHROMIUM) return process.env.CHROMIUM;
  const folders = (process.env.PATH ?? '').split(delimiter);
  return [...names.flatMap((name) => folders.map((folder) => join(folder, name))), ...usualPlaces].find(existsSync);
}

/**
 * Installs packages where that is ours to do: as root, on a system of Debian's kind.
 * @param {string[]} names
 */
export function installDebianPackages(...names) {
  if (process.getuid?.() !== 0 || !existsSync('/usr/bin/apt-get')) return false;
  console.log(`Installing ${names.join(', ')}…`);
  return apt('update') && names.map((name) => apt('install', '-y', '--no-install-recommends', name)).every(Boolean);
}

/**
 * Runs the system's package manager, and waits while it is busy elsewhere.
 * @param {string[]} words
 * @returns {boolean}
 */
function apt(...words) {
  const { status, stderr } = spawnSync('apt-get', ['-qq', '-o', `DPkg::Lock::Timeout=${longestWait}`, ...words], {
    stdio: ['ignore', 'ignore', 'pipe'],
    encoding: 'utf8',
    env: { ...process.env, DEBIAN_FRONTEND: 'noninteractive', LC_ALL: 'C' },
  });
  // The timeout doesn't hold for the lists of packages.
  if (status !== 0 && stderr.includes('/lists/lock') && performance.now() < longestWait * 1000) {
    spawnSync('sleep', ['2']);
    return apt(...words);
  }
  process.stderr.write(stderr);
  return status === 0;
}

/** Seconds. */
const longestWait = 600;
