import { readdirSync, readFileSync } from 'node:fs';
import { basename } from 'node:path';
import { projectFolder } from '../packages.js';

/**
 * Puts beside the page the notices that the licenses of its packages ask for. Fonts and workers are built apart, and some packages hold others, so the
 * list is that of what is installed for the studio, and not of what the page imports.
 * @returns {import('vite').Plugin}
 */
export function licensesPlugin() {
  return {
    name: 'licenses',
    generateBundle() {
      if (this.environment.name !== 'client') return;
      this.emitFile({ type: 'asset', fileName: 'licenses.txt', source: allNotices() });
    },
  };
}

function allNotices() {
  /** @type {{ packages: Record<string, { dev?: boolean, license?: string }> }} */
  const { packages } = JSON.parse(readText('package-lock.json'));
  const folders = Object.keys(packages).filter((folder) => folder && !packages[folder].dev);
  return [...folders.map(noticesOf), readText('tools/page/compiledNotices.txt')].join(`\n\n${'='.repeat(80)}\n\n`);
}

/**
 * The licenses in a package's folder, under its name and where its sources are.
 * @param {string} folder
 */
function noticesOf(folder) {
  const { name, version, license, author } = JSON.parse(readText(`${folder}/package.json`));
  const texts = readdirSync(projectFolder + folder, { recursive: true, encoding: 'utf8' })
    .filter((path) => isNotice.test(basename(path)) && !path.includes('node_modules'))
    .sort()
    .map((path) => readText(`${folder}/${path}`).trim());
  if (!texts.length && license !== 'MIT') throw new Error(`${name} has no file with its license (${license}).`);
  const notices = texts.length ? new Set(texts) : [`Copyright (c) ${author}\n\n${mitLicense}`];
  return [`${name} ${version} (${license})\nhttps://www.npmjs.com/package/${name}/v/${version}`, ...notices].join(
    '\n\n',
  );
}

const isNotice = /^(licen[cs]e|copying|notice)(?!.*\.(js|ts|map|json)$)/i;

/** @param {string} path */
function readText(path) {
  return readFileSync(projectFolder + path, 'utf8');
}

/** For the few packages that only name it. */
const mitLicense = `Permission is hereby granted, free of charge, to any person obtaining a copy
of this software and associated documentation files (the "Software"), to deal
in the Software without restriction, including without limitation the rights
to use, copy, modify, merge, publish, distribute, sublicense, and/or sell
copies of the Software, and to permit persons to whom the Software is
furnished to do so, subject to the following conditions:

The above copyright notice and this permission notice shall be included in all
copies or substantial portions of the Software.

THE SOFTWARE IS PROVIDED "AS IS", WITHOUT WARRANTY OF ANY KIND, EXPRESS OR
IMPLIED, INCLUDING BUT NOT LIMITED TO THE WARRANTIES OF MERCHANTABILITY,
FITNESS FOR A PARTICULAR PURPOSE AND NONINFRINGEMENT. IN NO EVENT SHALL THE
AUTHORS OR COPYRIGHT HOLDERS BE LIABLE FOR ANY CLAIM, DAMAGES OR OTHER
LIABILITY, WHETHER IN AN ACTION OF CONTRACT, TORT OR OTHERWISE, ARISING FROM,
OUT OF OR IN CONNECTION WITH THE SOFTWARE OR THE USE OR OTHER DEALINGS IN THE
SOFTWARE.`;
