import { checkFigKiwiStream } from '../container/checkFigKiwiStream';
import { decodeFigDocument } from '../container/decodeFigDocument';
import { type ClipboardMeta, readClipboardPage } from './clipboardPage';
import { type FigFragment, readFigFragment } from './readFigFragment';

/** What another design program put on the clipboard, as a design of its own; null where there is none. */
export function decodeFigClipboard(html: string): (FigFragment & { meta: ClipboardMeta }) | null {
  const page = readClipboardPage(html);
  if (!page) return null;
  const { nodeChanges, blobs } = decodeFigDocument(page.design, undefined, checkFigKiwiStream(page.design));
  return { ...readFigFragment(nodeChanges, blobs, { missingComponent: 'detach-empty' }), meta: page.meta };
}
