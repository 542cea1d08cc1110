import { cloneSceneGraph, type SceneGraph } from '#design/scene';
import { type FigArchiveSource, getFigArchiveSource, requestOriginalArchive } from '../archive/importBindings';
import { hashImageBytes } from '../images/imageBytes';
import { hasPendingFigPages, populateAllFigPages, populateInternalFigPages } from '../pages/FigPages';
import { patchFigArchive } from '../patch/patchFigArchive';
import { type FigExportOptions, rebuildFigFile } from '../writing/document/rebuildFigFile';

/**
 * A design as a .fig file: the bytes that it was opened from if they still say the same, else those with the changes written into them, and where
 * neither is at hand a new file.
 */
export async function exportFigFile(graph: SceneGraph, options: FigExportOptions = {}): Promise<Uint8Array> {
  const hasSameImages = await archiveImagesUnchanged(graph);
  const original = hasSameImages ? await requestOriginalArchive(graph) : null;
  if (original) return original.slice();
  const patched = hasSameImages ? await patchFigArchive(graph, options) : undefined;
  if (patched) return patched;
  populateInternalFigPages(graph);
  if (!hasPendingFigPages(graph)) return rebuildFigFile(graph, options);
  // Pages that nobody has opened come into the file, not into the editor.
  const whole = cloneSceneGraph(graph);
  populateAllFigPages(graph, whole);
  return rebuildFigFile(whole, options);
}

const unchangedImages = new WeakMap<FigArchiveSource, boolean>();

async function archiveImagesUnchanged(graph: SceneGraph): Promise<boolean> {
  const source = getFigArchiveSource(graph);
  if (!source) return true;
  const known = unchangedImages.get(source);
  if (known !== undefined) return known;
  const { imageHashes } = await source.info();
  const isSame = imageHashes.every((hash) => {
    const bytes = graph.images.get(hash);
    return !bytes || hashImageBytes(bytes) === hash;
  });
  unchangedImages.set(source, isSame);
  return isSame;
}
