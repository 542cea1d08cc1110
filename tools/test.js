/*
 * Runs the tests with Vitest, after the type check and Biome if no words are given, and takes the
 * totals that it prints from a JSON report in a fresh temporary folder, while the default reporter
 * still writes to the terminal.
 */
import { mkdtempSync, readFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { findChromium } from './chromium.js';
import { installFilePlayers } from './filePlayers.js';
import { installPackages, run, runToEnd } from './packages.js';

installPackages();
process.env.CHROMIUM = findChromium();
installFilePlayers();

const words = process.argv.slice(2);
if (!words.length) {
  await run('typescript/bin/tsc', []);
  await run('@biomejs/biome/bin/biome', ['check', '--error-on-warnings']);
}

const report = join(mkdtempSync(join(tmpdir(), 'frestovane-test-')), 'report.json');
const { status } = await runToEnd('vitest/vitest.mjs', [
  'run',
  '--reporter=default',
  '--reporter=json',
  `--outputFile.json=${report}`,
  ...words,
]);
const { numPassedTests, numFailedTests, numPendingTests, numTodoTests } = JSON.parse(readFileSync(report, 'utf8'));
console.log(`${numPassedTests} passed, ${numFailedTests} failed, ${numPendingTests + numTodoTests} skipped`);
// Without a status the run counts as failed; a 0 stays 0.
process.exit(status ?? 1);
