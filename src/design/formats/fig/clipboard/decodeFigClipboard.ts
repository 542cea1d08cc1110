import { checkFigKiwiStream } from '../container/checkFigKiwiStream';
import { decodeFigDocument } from '../container/decodeFigDocument';
import { collectBlobPictures } from '../images/collectBlobPictures';
import { type ClipboardMeta, readClipboardPage } from './clipboardPage';
import { showPageModes } from './pageModes';
import { type FigFragment, leniency, readFigFragment } from './readFigFragment';

/** What another design program put on the clipboard, as a design of its own; null where there is none. */
export function decodeFigClipboard(html: string): (FigFragment & { meta: ClipboardMeta }) | null {
  const page = readClipboardPage(html);
  if (!page) return null;
  const document = documentIn(page.design);
  if (!document) return null;
  const { nodeChanges, blobs } = document;
  const images = new Map<string, Uint8Array>();
  for (const record of nodeChanges) collectBlobPictures(record, blobs, images);
  const fragment = readFigFragment(nodeChanges, blobs, { missingComponent: 'detach-empty', images, ...leniency });
  showPageModes(fragment.graph);
  return { ...fragment, meta: page.meta };
}

/** Where it can't be read, the rest of what was copied may still be of use, such as a text. */
function documentIn(design: Uint8Array) {
  try {
    return decodeFigDocument(design, undefined, checkFigKiwiStream(design));
  } catch (failure) {
    console.warn('A copied design cannot be read:', failure);
    return null;
  }
}
