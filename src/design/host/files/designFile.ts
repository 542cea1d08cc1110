import type { Editor } from '#design/editor';
import {
  computeContentBounds,
  type DesignEdits,
  designEditsSince,
  findFigThumbnailPageId,
  serializeDesign,
  serializeDesignSync,
  withPlainPictures,
  writeDesignFile,
} from '#design/formats';
import { exportTextShaping, renderFigThumbnail, textShaping } from '#design/render';
import type { Bounds } from '#design/scene';
import { failureMessage } from '#platform';
import { loadFontsWithin } from './loadFontsOf';

/** The open design as its library keeps it. Texts bring their letters, for where a font isn't. */
export async function savedDesign({ graph }: Editor): Promise<Uint8Array> {
  return serializeDesign(graph, { runtime: await exportTextShaping(graph) });
}

/** The same for a page that ends and can't wait. */
export function savedDesignAtOnce({ graph, renderer }: Editor): Uint8Array {
  return serializeDesignSync(graph, { runtime: textShaping(graph, renderer?.drawing ?? null) });
}

/** What was done to the open design since this file of it, as far as that can be told. */
export function editsSinceFile({ graph, renderer }: Editor, file: Uint8Array): DesignEdits | undefined {
  try {
    return designEditsSince(file, graph, { runtime: textShaping(graph, renderer?.drawing ?? null) });
  } catch (failure) {
    // The page ends, and can still leave the whole design.
    console.warn('The edits can’t be told from the rest:', failure);
    return undefined;
  }
}

/** The open design as a file for other programs, with a picture of itself, and why the studio can't open that where it is too large. */
export async function designFile(editor: Editor): Promise<{ file: Blob; fault?: string }> {
  const { graph } = editor;
  const picture = await pictureOfPage(editor, findFigThumbnailPageId(graph.getPages()));
  const runtime = await exportTextShaping(graph);
  const options = { runtime, ...(picture && { thumbnailPNG: picture }) };
  const asFile = (bytes: Uint8Array) =>
    new Blob([withPlainPictures(bytes).slice()], { type: 'application/octet-stream' });
  try {
    return { file: asFile(await serializeDesign(graph, options)) };
  } catch (failure) {
    // Nobody's work is lost for being too much.
    return { file: asFile(writeDesignFile(graph, options)), fault: failureMessage(failure) };
  }
}

/** What lists show of the open design: its cover, or else its first page. */
export async function designPicture(editor: Editor): Promise<Uint8Array | undefined> {
  return pictureOfPage(editor, picturedPageId(editor));
}

/** What that shows of the current page; null when it shows another one. */
export function picturedBounds(editor: Editor): Bounds | null {
  const { graph, state } = editor;
  const isPictured = picturedPageId(editor) === state.currentPageId;
  return isPictured ? computeContentBounds(graph, graph.getNode(state.currentPageId)?.childIds ?? []) : null;
}

function picturedPageId({ graph }: Editor): string | undefined {
  const pages = graph.getPages();
  return findFigThumbnailPageId(pages) ?? pages[0]?.id;
}

/** With the fonts of all its texts, which nobody may have seen yet, unless they take long: a small picture can do without. */
async function pictureOfPage(editor: Editor, pageId: string | undefined): Promise<Uint8Array | undefined> {
  if (pageId) await loadFontsWithin(5000, editor, [pageId]);
  return renderFigThumbnail(editor.renderer ?? null, editor.graph, pageId);
}
