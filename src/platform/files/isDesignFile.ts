import { isFigFile } from './fileNames';

/** Whether a file is a design of Figma, also under another name: mail programs and systems change endings. */
export async function isDesignFile(file: File): Promise<boolean> {
  if (isFigFile(file)) return true;
  const opening = await file.slice(0, 8).text();
  if (opening === 'fig-kiwi') return true;
  // It begins like any other archive, and what lies in that is listed at its end.
  return opening.startsWith('PK\x03\x04') && (await file.slice(-longestList).text()).includes('canvas.fig');
}

/** What can't be read has its reason told by whoever opens it. */
export async function designsAmong(files: readonly File[]): Promise<File[]> {
  const areDesigns = await Promise.all(files.map((file) => isDesignFile(file).catch(() => false)));
  return files.filter((_, k) => areDesigns[k]);
}

/** Bytes: as much as some ten thousand pictures take in the list. */
const longestList = 1024 * 1024;
