import { checkPictures } from '#design/formats';
import type { SceneGraph } from '#design/scene';

/** Keeps the picture of a paint that is there already, unless the design would be too large with it. Answers whether it does. */
export function storeIfFits(graph: SceneGraph, hash: string, bytes: Uint8Array): boolean {
  const before = graph.images.get(hash);
  graph.images.set(hash, bytes);
  try {
    checkPictures(graph);
    return true;
  } catch {
    if (before) graph.images.set(hash, before);
    else graph.images.delete(hash);
    return false;
  }
}
