import { readFileSync } from 'node:fs';
import { createRequire } from 'node:module';
import { withoutFontTable } from './withoutFontTable.js';

/**
 * The fonts with which designs are shown everywhere, by the names under which the page asks for them.
 * @type {Record<string, string>}
 */
const fonts = {
  'Inter-Regular.ttf': 'inter/400Regular/Inter_400Regular.ttf',
  'Inter-Medium.ttf': 'inter/500Medium/Inter_500Medium.ttf',
  'Inter-SemiBold.ttf': 'inter/600SemiBold/Inter_600SemiBold.ttf',
  'Inter-Bold.ttf': 'inter/700Bold/Inter_700Bold.ttf',
  'Inter-ExtraBold.ttf': 'inter/800ExtraBold/Inter_800ExtraBold.ttf',
  'Inter-LICENSE.txt': 'inter/LICENSE_FONT',
  'NotoNaskhArabic-Regular.ttf': 'noto-naskh-arabic/400Regular/NotoNaskhArabic_400Regular.ttf',
  'NotoNaskhArabic-LICENSE.txt': 'noto-naskh-arabic/LICENSE_FONT',
  'NotoColorEmoji-Regular.ttf': 'noto-color-emoji/400Regular/NotoColorEmoji_400Regular.ttf',
  'NotoColorEmoji-LICENSE.txt': 'noto-color-emoji/LICENSE_FONT',
};

/**
 * Those of other scripts lie in folders, cut into parts, of which the page loads the ones whose characters a text has. Each script has a package,
 * whose parts are named after it or, for Chinese, Japanese and Korean, numbered.
 * @type {Record<string, string[]>}
 */
const scripts = {
  'noto-sans': ['devanagari', 'hebrew', 'thai'],
  'noto-sans-sc': ['sc'],
  'noto-sans-tc': ['tc'],
  'noto-sans-jp': ['jp'],
  'noto-sans-kr': ['kr'],
};

const folder = 'design-assets/';

/**
 * Puts the fonts of designs, which lie in packages, beside the page.
 * @returns {import('vite').Plugin}
 */
export function fontsPlugin() {
  return {
    name: 'design-fonts',
    configureServer({ middlewares }) {
      const files = fontFiles();
      middlewares.use(`/${folder}`, (request, response, next) => {
        const read = files.get(request.url?.slice(1) ?? '');
        if (read) response.end(read());
        else next();
      });
    },
    generateBundle() {
      if (this.environment.name !== 'client') return;
      for (const [name, read] of fontFiles()) {
        this.emitFile({ type: 'asset', fileName: folder + name, source: read() });
      }
    },
  };
}

/**
 * All files by their names, each with the way to read it.
 * @returns {Map<string, () => Uint8Array | string>}
 */
function fontFiles() {
  /** @type {Map<string, () => Uint8Array | string>} */
  const files = new Map(Object.entries(fonts).map(([name, path]) => [name, () => readFont(path)]));
  for (const [family, names] of Object.entries(scripts)) {
    /** @type {Record<string, string>} */
    const characters = {};
    for (const script of names) {
      const name = `noto-sans-${script}`;
      const read = (/** @type {string} */ path) => readPackage(`@fontsource-variable/${name}/${path}`);
      for (const [key, ranges] of Object.entries(JSON.parse(read('unicode.json').toString()))) {
        const part = key.replace(/[[\]]/g, '');
        // The others have letters that Inter has.
        if (part !== script && !/^\d+$/.test(part)) continue;
        characters[part] = ranges;
        files.set(`${family}/${part}.woff2`, () => read(`files/${name}-${part}-wght-normal.woff2`));
      }
      files.set(`${family}/LICENSE-${script}.txt`, () => read('LICENSE'));
    }
    files.set(`${family}/characters.json`, () => JSON.stringify(characters));
  }
  return files;
}

/** @param {string} path */
function readFont(path) {
  const file = readPackage(`@expo-google-fonts/${path}`);
  // Four fifths of the emoji are a second set of the same pictures.
  return path.includes('ColorEmoji') ? withoutFontTable(file, 'SVG ') : file;
}

/** @param {string} path */
function readPackage(path) {
  return readFileSync(resolve(path));
}

const { resolve } = createRequire(import.meta.url);
