import { designLimits } from '#design/scene';
import { isCanvasEntryName } from './canvasEntry';
import { checkFigKiwiStream } from './checkFigKiwiStream';
import { isFigKiwi } from './figKiwiStream';
import { inflateBounded } from './inflateBounded';
import { missingDocument, readZipEntries, type ZipEntry } from './readZipEntries';

/**
 * Throws what is wrong with a .fig file, or which limit it breaks, before anything of it is read: a small file can claim to hold more than
 * any memory. It also tells whether a finished file will open again. Gives the unpacked message, which `openFigArchive` then needn't unpack.
 */
export function checkFigFile(bytes: Uint8Array): Uint8Array {
  if (bytes.length === 0 || bytes.length > designLimits.fileBytes) throw new Error('Выберите .fig размером до 16 МБ.');
  return checkFigKiwiStream(isFigKiwi(bytes) ? bytes : checkedDocument(bytes));
}

/** The document of an archive, all of whose entries are sound. */
function checkedDocument(bytes: Uint8Array): Uint8Array {
  let document: Uint8Array | undefined;
  for (const entry of readZipEntries(bytes)) {
    const isDocument = isCanvasEntryName(entry.name);
    const content = checkedContent(entry, isDocument);
    if (!isDocument) continue;
    if (document) throw new Error('В .fig найдено несколько документов canvas.');
    document = content;
  }
  if (!document) throw new Error(missingDocument);
  return document;
}

function checkedContent({ isDeflated, size, packed }: ZipEntry, isDocument: boolean): Uint8Array {
  if (!isDeflated) {
    if (packed.length !== size) throw new Error('Некорректный размер ресурса .fig.');
    return packed;
  }
  const content = inflateBounded(packed, size, isDocument);
  if (isDocument && content.length !== size) throw new Error('Некорректный размер canvas.fig.');
  return content;
}
