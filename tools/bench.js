import { readdirSync } from 'node:fs';
import { findChromium } from './chromium.js';
import { installPackages, projectFolder } from './packages.js';

installPackages();
process.env.NODE_ENV = 'production';
const { chromium } = await import('playwright');
const { createServer } = await import('vite');

// Logic (*.bench.ts) is measured in Node, what needs a page (*.bench.tsx) in Chromium. A word after the command picks the files that hold it.
const word = process.argv[2] ?? '';
const files = readdirSync(`${projectFolder}bench`).filter((name) => /\.bench\.tsx?$/.test(name) && name.includes(word));
const vite = await createServer({
  root: projectFolder,
  mode: 'production',
  logLevel: 'error',
  server: { port: 0, hmr: false },
  // A package found later would load the page anew while it measures.
  optimizeDeps: { entries: ['bench/*.bench.tsx'] },
});
await vite.listen();
const browser = await chromium.launch({ executablePath: findChromium() });
const page = await browser.newPage({ viewport: { width: 1440, height: 900 } });
printRow(['', 'studio', 'reference', 'ratio', 'goal', 'reference is']);
for (const file of files) {
  const isPage = file.endsWith('x');
  if (isPage) await page.goto(`${vite.resolvedUrls?.local[0]}bench/page.html`);
  const count = isPage ? await inPage(file) : (await vite.ssrLoadModule(`/bench/${file}`)).default.length;
  for (let row = 0; row < count; row++) printMeasurement(isPage ? await inPage(file, row) : await inNode(file, row));
}
await browser.close();
await vite.close();

/**
 * Measures one comparison of a file in the page, or counts them.
 * @param {string} file
 * @param {number} [row]
 */
function inPage(file, row) {
  return page.evaluate(
    async ([file, row]) => {
      const { default: comparisons } = await import(`/bench/${file}`);
      const { measure } = await import(`${'/bench'}/Comparison.ts`);
      return row === undefined ? comparisons.length : measure(comparisons[row]);
    },
    /** @type {const} */ ([file, row]),
  );
}

/**
 * @param {string} file
 * @param {number} row
 */
async function inNode(file, row) {
  const { measure } = await vite.ssrLoadModule('/bench/Comparison.ts');
  return measure((await vite.ssrLoadModule(`/bench/${file}`)).default[row]);
}

/** @param {import('../bench/Comparison').Measurement} measurement */
function printMeasurement({ what, unit = 'ms', ms, reference, referenceMs, goal = Number.POSITIVE_INFINITY, reason }) {
  const ratio = ms / referenceMs;
  printRow([
    what,
    `${ms.toFixed(2)} ${unit}`,
    `${referenceMs.toFixed(2)} ${unit}`,
    ratio.toFixed(2),
    goal < Number.POSITIVE_INFINITY ? `≤ ${goal}` : '',
    reference,
  ]);
  if (reason && ratio > goal) console.log(`  over its goal because ${reason}`);
}

/** @param {string[]} cells */
function printRow([what, ...figures]) {
  const reference = figures.pop();
  console.log(`${what.padEnd(58)}${figures.map((figure) => figure.padStart(12)).join('')}   ${reference}`);
}
