import { imagesOf } from '#design/scene';
import type { EditorContext } from '../core/EditorContext';
import { storeIfFits } from '../guards/storeIfFits';

/** Gives the bytes of pictures of a design in Figma, by their hashes, as far as it has them. */
export type ImageResolver = (fileKey: string, hashes: readonly string[]) => Promise<ReadonlyMap<string, Uint8Array>>;

/** Other programs copy layers without their pictures. Tells how many couldn't be had. */
export async function fetchMissingImages(
  { graph, events, requestRender, resolveFigmaClipboardImages }: EditorContext,
  ids: readonly string[],
  fileKey: string,
): Promise<void> {
  const nodes = graph.getNodes(ids.flatMap((id) => [id, ...graph.flattenTree(id).map(({ node }) => node.id)]));
  const used = new Set(nodes.flatMap(imagesOf));
  const missing = () => [...used].filter((hash) => !graph.images.has(hash));
  const wanted = missing();
  if (!wanted.length) return;
  if (resolveFigmaClipboardImages) {
    try {
      for (const [hash, bytes] of await resolveFigmaClipboardImages(fileKey, wanted))
        if (!storeIfFits(graph, hash, bytes)) console.warn('The design has no room for a picture of the clipboard');
      requestRender();
    } catch (failure) {
      console.warn('Failed to fetch Figma clipboard images', failure);
    }
  }
  const { length } = missing();
  const fetchAttempted = resolveFigmaClipboardImages !== undefined;
  if (length) events.emit('clipboard:images-missing', { total: wanted.length, missing: length, fetchAttempted });
}
