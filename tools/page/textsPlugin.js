import { readdirSync, readFileSync } from 'node:fs';
import { basename, dirname } from 'node:path';
import { transformWithOxc } from 'vite';

const languages = ['ru', 'en', 'uk'];

/**
 * `import rows from 'virtual:texts'` gives what the other files of the folder hold, by language.
 * The built page gets a module for each language and loads only the user's; everybody else gets all of them at once.
 * `import texts from './table?editor'` gives of a larger table only the texts under that name.
 * @returns {import('vite').Plugin}
 */
export function textsPlugin() {
  let isBuilt = false;
  return {
    name: 'texts',
    configResolved({ command, build }) {
      isBuilt = command === 'build' && !build.ssr;
    },
    resolveId(id, importer) {
      if (id === 'virtual:texts' && importer) return `\0texts/${dirname(importer)}`;
      return id.startsWith('virtual:texts/') ? `\0${id.slice('virtual:'.length)}` : undefined;
    },
    async load(id) {
      const [, path, part] = /^(.*\/tables\/[\w-]+\.ts)\?(\w+)$/.exec(id) ?? [];
      if (part) {
        this.addWatchFile(path);
        return `export default ${JSON.stringify((await rowsOf(path))[part])}`;
      }
      const [, folder, language] = /^\0texts\/(.*?)(?:\?(\w+))?$/.exec(id) ?? [];
      if (!folder) return undefined;
      if (language) return `export default ${JSON.stringify(await textsIn(folder, language, this))}`;
      const rows = languages.map(async (each) =>
        isBuilt
          ? `${each}: () => import(${JSON.stringify(`virtual:texts/${folder}?${each}`)})`
          : `${each}: ${JSON.stringify(await textsIn(folder, each, this))}`,
      );
      const table = `{ ${(await Promise.all(rows)).join(', ')} }`;
      return isBuilt ? `export default ${table}` : changingTable(table);
    },
  };
}

/**
 * The page of `npm run dev` shows changed texts at once: it takes them into the table that it has, and its language anew.
 * @param {string} table
 */
function changingTable(table) {
  return `const table = import.meta.hot?.data.table ?? {};
    export default Object.assign(table, ${table});
    if (import.meta.hot) {
      import.meta.hot.data.table = table;
      import.meta.hot.accept(async () => {
        const { getPreferences, updatePreferences } = await import('#platform');
        const { language } = getPreferences();
        for (const each of [${JSON.stringify(languages)}.find((other) => other !== language), language])
          updatePreferences({ language: each });
      });
    }`;
}

/**
 * @param {string} folder
 * @param {string} language
 * @param {{ addWatchFile(path: string): void }} build
 * @returns {Promise<Record<string, string>>}
 */
async function textsIn(folder, language, build) {
  /** @type {Record<string, string>} */
  const texts = {};
  for (const name of readdirSync(folder).sort()) {
    if (!/^\w+\.ts$/.test(name) || basename(name) === 'index.ts') continue;
    build.addWatchFile(`${folder}/${name}`);
    for (const [source, row] of Object.entries(await rowsOf(`${folder}/${name}`)))
      if (row[language] !== undefined && row[language] !== source) texts[source] = row[language];
  }
  return texts;
}

/**
 * The rows that a file exports. It imports nothing but types.
 * @param {string} path
 * @returns {Promise<Record<string, Record<string, string>>>}
 */
async function rowsOf(path) {
  const { code } = await transformWithOxc(readFileSync(path, 'utf8'), path);
  return (await import(`data:text/javascript,${encodeURIComponent(code)}`)).default;
}
