import { createHash } from 'node:crypto';
import { existsSync, readdirSync, readFileSync, statSync, writeFileSync } from 'node:fs';
import { createRequire } from 'node:module';
import { basename } from 'node:path';
import { promisify } from 'node:util';
import { brotliCompress, constants, gzip } from 'node:zlib';
import { projectFolder, run } from './packages.js';

const sources = [
  'index.html',
  'package.json',
  'package-lock.json',
  'vite.config.ts',
  'public',
  'server',
  'src',
  'tools/build.js',
  'tools/page',
];

const builtMark = `${projectFolder}dist/.built-from`;

/** Whether the studio was built at all, from whichever sources and settings. */
export function isStudioBuilt() {
  return existsSync(builtMark) && existsSync(`${projectFolder}dist/server/main.js`);
}

/** Builds the page and the server into dist/, unless they stand there, built from these very sources. */
export async function buildStudio() {
  const state = sourceState();
  if (existsSync(builtMark) && readFileSync(builtMark, 'utf8') === state) return;
  console.log('Building the studio…');
  await build();
  // Takes as long as all else, and other threads.
  const compressed = compressPage();
  await packFigmaBridge();
  await build('--ssr', 'server/main.ts', '--outDir', 'dist/server');
  await compressed;
  writeFileSync(builtMark, state);
}

/**
 * Tests ask for the studio as users get it, too.
 * @param {string[]} words
 */
function build(...words) {
  return run('vite/bin/vite.js', ['build', '--logLevel', 'warn', ...words], { NODE_ENV: 'production' });
}

/** Browsers get the small files; the server only picks them. Brotli's are smaller by a seventh, but only taken over HTTPS and on the same machine. */
async function compressPage() {
  const paths = ['dist/page/assets', 'dist/page/design-assets'].flatMap(filesBelow);
  const waiting = paths.filter((path) => /\.(js|css|wasm|ttf|json)$/.test(path)).values();
  const compressNext = async () => {
    for (const path of waiting) {
      const content = readFileSync(projectFolder + path);
      writeFileSync(`${projectFolder + path}.gz`, await promisify(gzip)(content, { level: 9 }));
      writeFileSync(`${projectFolder + path}.br`, await promisify(brotliCompress)(content, { params: brotli }));
    }
  };
  await Promise.all(Array.from({ length: atOnce }, compressNext));
}

/** As many as Node.js has threads for. Each takes some 50 MB, also while it waits for one. */
const atOnce = 4;

/** The highest levels save little more and take ten times as long. */
const brotli = { [constants.BROTLI_PARAM_QUALITY]: 9, [constants.BROTLI_PARAM_LGWIN]: 24 };

/** The plugin for Figma as people download it. */
async function packFigmaBridge() {
  // This file is read before the packages are there.
  const { zipSync } = createRequire(import.meta.url)('fflate');
  await build('--config', 'tools/page/figmaBridge.config.js');
  const files = [
    'dist/figma/code.js',
    'src/design/host/figma/bridge/manifest.json',
    'src/design/host/figma/bridge/ui.html',
  ].map((path) => [basename(path), readFileSync(projectFolder + path)]);
  const archive = zipSync({ 'Frestovane Figma Bridge': Object.fromEntries(files) });
  writeFileSync(`${projectFolder}dist/page/downloads/Frestovane-Figma-Bridge.zip`, archive);
}

/** The page is built from the sources and from the settings that Vite takes over. */
function sourceState() {
  const hash = createHash('sha256');
  for (const [name, value] of Object.entries(process.env).sort())
    if (name.startsWith('VITE_')) hash.update(`${name}=${value}\0`);
  for (const path of sources.flatMap(filesBelow))
    hash
      .update(path)
      .update('\0')
      .update(readFileSync(projectFolder + path));
  return hash.digest('hex');
}

/**
 * @param {string} path
 * @returns {string[]}
 */
function filesBelow(path) {
  if (!existsSync(projectFolder + path)) return [];
  if (statSync(projectFolder + path).isFile()) return [path];
  return readdirSync(projectFolder + path)
    .sort()
    .flatMap((name) => filesBelow(`${path}/${name}`));
}
