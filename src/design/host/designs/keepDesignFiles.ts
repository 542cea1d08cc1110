/*
 * Turns chosen files into stored designs one after another: each is measured, read, checked, named
 * and saved with its picture, and joins the result only once it is stored. A failure becomes a
 * line of text, while an abort ends the whole run.
 */
import { failureMessage, isAbort, translate, withTexts } from '#platform';
import { maxDesignBytes } from './checkDesign';
import type { DesignDocument } from './DesignDocument';
import { saveWithPicture } from './designPictures';
import { saveImportedDesign } from './designStore';
import { designFromFile } from './newDesign';

export interface KeptDesigns {
  designs: DesignDocument[];
  /** Why some of the files aren't among them. */
  failures: string;
}

/** Makes a design of each .fig file. One that can't be read keeps no other from coming in. */
export async function keepDesignFiles(
  files: readonly File[],
  scope: string,
  signal?: AbortSignal,
): Promise<KeptDesigns> {
  const { readDesignAhead, readFigPicture, validateDesignBytes } = await withTexts(import('#design/formats'));
  // A single one opens.
  const check = files.length === 1 ? readDesignAhead : validateDesignBytes;
  const designs: DesignDocument[] = [];
  const failures: string[] = [];
  for (const file of files) {
    try {
      // Comes before the reading, so that a file which is too big is never loaded into memory.
      if (file.size > maxDesignBytes) throw new Error('Файл дизайна больше 16 МиБ.');
      const bytes = new Uint8Array(await file.arrayBuffer());
      await check(bytes, signal);
      signal?.throwIfAborted();
      const design = designFromFile(file.name, bytes);
      await saveWithPicture(design.id, scope, readFigPicture(bytes), () => saveImportedDesign(design, scope));
      designs.push(design);
    } catch (failure) {
      // Files stored before the abort stay on the device, though the caller gets no list of them.
      if (isAbort(failure)) throw failure;
      const reason = translate(failureMessage(failure));
      // The name tells several failures apart; a single file needs none.
      failures.push(files.length > 1 ? `${file.name}: ${reason}` : reason);
    }
  }
  return { designs, failures: failures.join('\n') };
}
