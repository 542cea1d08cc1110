import { createHash } from 'node:crypto';
import { readFileSync } from 'node:fs';
import { projectFolder } from '../packages.js';

/**
 * Puts a worker beside the page that keeps its files on the device, so that the page opens without its server.
 * @returns {import('vite').Plugin}
 */
export function offlinePlugin() {
  return {
    name: 'offline-page',
    generateBundle: {
      order: 'post',
      handler(_, bundle) {
        if (this.environment.name !== 'client') return;
        // What is large and rarely needed is kept once somebody has used it.
        const built = Object.keys(bundle).filter(
          (name) => /^assets\/(?!missing-|refusal-).*\.(js|css|ttf)$/.test(name) && !isRarelyNeeded(bundle[name]),
        );
        // Every design loads them, and the first one before the worker is there to keep them.
        const fonts = ['Regular', 'SemiBold'].map((style) => `design-assets/Inter-${style}.ttf`);
        const files = ['', 'native-bridge.js', 'icon.svg', ...fonts, ...built.sort()].map((name) => `/${name}`);
        const named = Object.keys(bundle).filter((name) => name.startsWith('assets/'));
        const sums = Object.fromEntries(
          [...new Set([...files.slice(1), ...named.map((name) => `/${name}`)])]
            .sort()
            .map((path) => [path, sumOf(contentOf(path.slice(1), bundle))]),
        );
        const version = createHash('sha256').update(JSON.stringify(sums)).digest('hex').slice(0, 12);
        const worker = readFileSync(new URL('offlineWorker.js', import.meta.url), 'utf8');
        const missing = Object.keys(bundle).find((name) => name.startsWith('assets/missing-'));
        const start = Object.values(bundle).find((file) => file.type === 'chunk' && file.isEntry);
        const page = { version, files, sums, script: `/${start?.fileName}`, missing: `/${missing}` };
        const source = `globalThis.page = ${JSON.stringify(page)};\n${worker}`;
        this.emitFile({ type: 'asset', fileName: 'offline.js', source });
      },
    },
  };
}

/** What the server will send: of the build, or as it lies in `public/`. */
function contentOf(/** @type {string} */ name, /** @type {import('rolldown').OutputBundle} */ bundle) {
  const file = bundle[name];
  if (!file) return readFileSync(`${projectFolder}public/${name}`);
  return file.type === 'chunk' ? file.code : file.source;
}

const sumOf = (/** @type {string | Uint8Array} */ content) => createHash('sha256').update(content).digest('base64');

/** Shaders, and the design editor's texts in other languages than the user's. */
function isRarelyNeeded(
  /** @type {import('rolldown').OutputChunk | import('rolldown').OutputAsset | undefined} */ file,
) {
  return (
    file?.type === 'chunk' &&
    file.moduleIds.length > 0 &&
    file.moduleIds.every((id) => /\/(node_modules\/shaders|src\/design\/locales\/tables)\//.test(id))
  );
}
