import { readFileSync } from 'node:fs';
import { createRequire } from 'node:module';
import { withoutFontTable } from './withoutFontTable.js';

/** The fonts with which designs are shown everywhere, by the names under which the page asks for them. */
const files = {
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

const folder = 'design-assets/';

/**
 * Puts the fonts of designs, which lie in packages, beside the page.
 * @returns {import('vite').Plugin}
 */
export function fontsPlugin() {
  return {
    name: 'design-fonts',
    configureServer({ middlewares }) {
      middlewares.use(`/${folder}`, (request, response, next) => {
        const path = Object.entries(files).find(([name]) => request.url === `/${name}`)?.[1];
        if (path) response.end(readFont(path));
        else next();
      });
    },
    generateBundle() {
      if (this.environment.name !== 'client') return;
      for (const [name, path] of Object.entries(files)) {
        this.emitFile({ type: 'asset', fileName: folder + name, source: readFont(path) });
      }
    },
  };
}

/** @param {string} path */
function readFont(path) {
  const file = readFileSync(createRequire(import.meta.url).resolve(`@expo-google-fonts/${path}`));
  // Four fifths of the emoji are a second set of the same pictures.
  return path.includes('ColorEmoji') ? withoutFontTable(file, 'SVG ') : file;
}
