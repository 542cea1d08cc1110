import { readFileSync } from 'node:fs';
import { build } from 'vite';
import { projectFolder } from '../packages.js';

const folder = `${projectFolder}src/platform/olderBrowsers/`;

/**
 * Gives browsers of some years ago the functions that they lack, and tells people with older ones why they see no studio. Only they load the
 * scripts for it: today's browsers get nothing but the page's question which of them it needs.
 * @returns {import('vite').Plugin}
 */
export function olderBrowsersPlugin() {
  return {
    name: 'older-browsers',
    apply: 'build',
    generateBundle: {
      order: 'post',
      async handler(_, bundle) {
        const page = bundle['index.html'];
        if (page?.type !== 'asset') return;
        const emit = (/** @type {string} */ name, /** @type {string} */ source) =>
          this.getFileName(this.emitFile({ type: 'asset', name, source }));
        const missing = emit('missing.js', await joinMissing());
        const refusal = emit('refusal.js', readFileSync(`${folder}refuseBrowser.js`, 'utf8'));
        // The server lets the page run this very text.
        const choice = readFileSync(`${folder}chooseScripts.js`, 'utf8');
        const script = `<script data-missing="/${missing}" data-refusal="/${refusal}">${choice}</script>\n    `;
        page.source = String(page.source).replace('<script', () => `${script}<script`);
      },
    },
  };
}

/** One function, so that the page can also hand it to where nothing can be loaded. */
async function joinMissing() {
  const joined = await build({
    configFile: false,
    logLevel: 'warn',
    build: {
      write: false,
      target: 'es2022',
      rolldownOptions: { input: `${folder}addMissing.ts`, output: { format: 'iife', codeSplitting: false } },
    },
  });
  const [{ output }] = /** @type {import('vite').Rolldown.RolldownOutput[]} */ ([joined].flat());
  return `function addMissingFunctions(){${output[0].code}}addMissingFunctions();`;
}
