import type { ReadingOptions } from '../assembly/ReaderState';
import { checkFigKiwiStream } from '../container/checkFigKiwiStream';
import { decodeFigDocument } from '../container/decodeFigDocument';
import { collectBlobPictures } from '../images/collectBlobPictures';
import { type ClipboardMeta, readClipboardPage } from './clipboardPage';
import { type FigFragment, readFigFragment } from './readFigFragment';

/** What another design program put on the clipboard, as a design of its own; null where there is none. */
export function decodeFigClipboard(html: string): (FigFragment & { meta: ClipboardMeta }) | null {
  const page = readClipboardPage(html);
  if (!page) return null;
  const { nodeChanges, blobs } = decodeFigDocument(page.design, undefined, checkFigKiwiStream(page.design));
  const images = new Map<string, Uint8Array>();
  for (const record of nodeChanges) collectBlobPictures(record, blobs, images);
  const fragment = readFigFragment(nodeChanges, blobs, { missingComponent: 'detach-empty', images, ...leniency });
  return { ...fragment, meta: page.meta };
}

/** Instances speak of layers that their components have lost. That ends no import of a file, and no paste either. */
const leniency: ReadingOptions = {
  onUnresolvedProperty() {},
  onUnresolvedAssignment() {},
  onUnresolvedBinding() {},
  onMissingSlotContent() {},
  onUnsupportedResource() {},
};
