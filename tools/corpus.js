import { mkdirSync, readdirSync, readFileSync } from 'node:fs';
import { join, resolve } from 'node:path';
import { findChromium } from './chromium.js';
import { installPackages, projectFolder } from './packages.js';

const folder = resolve(process.argv[2] ?? '');
if (!process.argv[2]) {
  console.error('Name the folder to import: npm run corpus -- FOLDER');
  process.exit(1);
}

installPackages();
const { chromium } = await import('playwright');
const { createServer } = await import('vite');
const vite = await createServer({
  root: projectFolder,
  logLevel: 'error',
  server: { port: 0, hmr: false },
  // A package found later would load the page anew.
  optimizeDeps: { entries: ['tools/corpus/checkFile.ts'] },
});
await vite.listen();
let page = await openPage();

const readEndings = () => page.evaluate(async () => (await import(`${'/tools'}/corpus/checkFile.ts`)).endings);
const endings = await readEndings().catch(async () => {
  // Packages that have changed are bundled anew while the first page loads, which breaks it.
  await page.reload();
  return readEndings();
});
const paths = readdirSync(folder, { recursive: true, encoding: 'utf8' }).sort();
const files = paths.filter((path) => endings.includes(path.replace(/.*\./, '').toLowerCase()) && !isListOfDesign(path));
let imported = 0;
/**
 * Each drawn design beside the picture that its file came with, in Base64.
 * @type {{ path: string, pictures: (string | undefined)[], ground: string }[]}
 */
const pairs = [];
for (const path of files) {
  const answer = await checkFile(path);
  if (answer?.isImported) imported++;
  if (answer?.thumbnail) {
    const { content, ground } = answer.thumbnail;
    pairs.push({ path, pictures: [thumbnailOf(path), content], ground });
  }
  console.log(`${path.padEnd(44)} ${answer ? describe(answer) : 'froze the page'}`);
  if (answer) continue;
  await page.context().browser()?.close();
  page = await openPage();
}
console.log(`${imported} of ${files.length} files imported`);
if (pairs.length) await takeSheet();
await page.context().browser()?.close();
await vite.close();

async function openPage() {
  const browser = await chromium.launch({ executablePath: findChromium() });
  const page = await browser.newPage();
  await page.goto(`${vite.resolvedUrls?.local[0]}bench/page.html`);
  return page;
}

/**
 * Nothing when the page doesn't answer any more.
 * @param {string} path
 * @returns {Promise<import('./corpus/checkFile').CorpusAnswer | undefined>}
 */
function checkFile(path) {
  const list = path.replace(/\.fig$/, '.json');
  const file = {
    name: path,
    content: base64(path),
    pictures: picturesOf(path),
    thumbnail: thumbnailOf(path),
    ...(isListOfDesign(list) && { list: readFileSync(join(folder, list), 'utf8') }),
  };
  const checked = page.evaluate(
    async (file) => (await import(`${'/tools'}/corpus/checkFile.ts`)).checkFile(file),
    file,
  );
  return Promise.race([checked, new Promise((resolve) => setTimeout(resolve, 60_000))]);
}

/**
 * "name.json" beside "name.fig" tells what another program finds in that design.
 * @param {string} path
 */
function isListOfDesign(path) {
  return path.endsWith('.json') && paths.includes(path) && paths.includes(path.replace(/\.json$/, '.fig'));
}

/** @param {string} path */
function base64(path) {
  return readFileSync(join(folder, path), 'base64');
}

/**
 * The pictures of single frames beside a file: "name-30.png" shows frame 30 of "name.json".
 * @param {string} path
 */
function picturesOf(path) {
  const start = `${path.replace(/\.[^.]*$/, '')}-`;
  return paths
    .filter((each) => each.startsWith(start) && /^\d+\.png$/.test(each.slice(start.length)))
    .map((each) => ({ frame: Number.parseInt(each.slice(start.length), 10), content: base64(each) }));
}

/**
 * "name.png" beside "name.fig" is what the program that wrote the design drew of its first page.
 * @param {string} path
 */
function thumbnailOf(path) {
  const picture = path.replace(/\.fig$/, '.png');
  return picture !== path && paths.includes(picture) ? base64(picture) : undefined;
}

/** Puts all pairs on one picture, the file's own on the left. */
async function takeSheet() {
  const figures = pairs.map(({ path, pictures, ground }) => {
    const images = pictures.map(
      (content) => `<img style="background: ${ground}" src="data:image/png;base64,${content}">`,
    );
    return `<figure><figcaption>${path}</figcaption>${images.join(' ')}</figure>`;
  });
  const sheet = await page
    .context()
    .browser()
    ?.newPage({ viewport: { width: 1720, height: 900 } });
  if (!sheet) return;
  await sheet.setContent(
    `<style>figure { display: inline-block; margin: 8px; font: 12px sans-serif }</style>${figures.join('')}`,
  );
  mkdirSync(join(projectFolder, 'dist'), { recursive: true });
  await sheet.screenshot({ path: join(projectFolder, 'dist/corpus.png'), fullPage: true });
  console.log('The designs beside their own pictures are in dist/corpus.png');
}

/** @param {import('./corpus/checkFile').CorpusAnswer} answer */
function describe({ isImported, outcome, milliseconds, differences }) {
  const start = `${isImported ? 'imported' : 'refused '} ${milliseconds.toFixed(0).padStart(5)} ms  ${outcome}`;
  const figures = differences.map(({ from, mean, area }) => `${from}: ${mean.toFixed(2)} / ${area}`);
  return [start, figures.join(', ')].filter(Boolean).join('; ');
}
