import { createHash } from 'node:crypto';
import { readFileSync } from 'node:fs';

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
        const version = createHash('sha256').update(files.join()).digest('hex').slice(0, 12);
        const worker = readFileSync(new URL('offlineWorker.js', import.meta.url), 'utf8');
        const missing = Object.keys(bundle).find((name) => name.startsWith('assets/missing-'));
        const source = `globalThis.page = ${JSON.stringify({ version, files, missing: `/${missing}` })};\n${worker}`;
        this.emitFile({ type: 'asset', fileName: 'offline.js', source });
      },
    },
  };
}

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
