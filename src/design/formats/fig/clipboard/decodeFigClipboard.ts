import { checkFigKiwiStream } from '../container/checkFigKiwiStream';
import { decodeFigDocument } from '../container/decodeFigDocument';
import { collectBlobPictures } from '../images/collectBlobPictures';
import { type ClipboardMeta, readClipboardPage } from './clipboardPage';
import { type FigFragment, leniency, readFigFragment } from './readFigFragment';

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
