import type { ZipEntry } from './readZipEntries';

/** Whether an entry of a .fig archive is its document. */
export function isCanvasEntryName(name: string): boolean {
  return name === 'canvas.fig' || name === 'canvas';
}

/** The document of an archive: the entry that is named so, else the largest one that is neither a picture nor a text. */
export function pickCanvasEntry(entries: readonly ZipEntry[]): ZipEntry | undefined {
  const named = ['canvas.fig', 'canvas'].map((name) => entries.find((entry) => entry.name === name));
  const others = entries.filter(({ name }) => !/\.(?:png|jpg|json)$/i.test(name));
  return named.find(Boolean) ?? others.sort((a, b) => b.size - a.size)[0];
}
