import type { SceneGraph } from '#design/scene';

/** The pictures that these layers show, by hash, as far as they are too large for an animation: drawn anew and smaller. */
export async function shrinkPictures(graph: SceneGraph, layerIds: readonly string[]): Promise<Map<string, Uint8Array>> {
  const shown = layerIds.flatMap((id) => shownPictures(graph, id));
  const hashes = new Set(shown);
  // Each layer of the animation has its own copy.
  const mostBytes = Math.min(mostBytesOfAll / hashes.size, mostBytesOfCopies / shown.length);
  const shrunk = new Map<string, Uint8Array>();
  for (const hash of hashes) {
    const bytes = graph.images.get(hash);
    const smaller = bytes && bytes.length > mostBytes && (await shrinkPicture(bytes, mostBytes));
    if (smaller) shrunk.set(hash, smaller);
  }
  return shrunk;
}

/** Written as text, they leave room for the rest of the drawing. */
const mostBytesOfAll = 1_200_000;
const mostBytesOfCopies = 4_500_000;

function shownPictures(graph: SceneGraph, id: string): string[] {
  const node = graph.getNode(id);
  if (!node?.visible) return [];
  const own = node.fills.flatMap(({ visible, imageHash }) => (visible && imageHash ? [imageHash] : []));
  return [...own, ...node.childIds.flatMap((child) => shownPictures(graph, child))];
}

/** Nothing for what no browser can read. */
async function shrinkPicture(bytes: Uint8Array, mostBytes: number): Promise<Uint8Array | undefined> {
  const picture = await createImageBitmap(new Blob([bytes.slice()])).catch(() => undefined);
  if (!picture) return undefined;
  const { width, height } = picture;
  try {
    for (let side = 2048; side > 32; side /= 1.5) {
      const scale = Math.min(1, side / Math.max(width, height));
      const canvas = new OffscreenCanvas(Math.ceil(width * scale), Math.ceil(height * scale));
      canvas.getContext('2d')?.drawImage(picture, 0, 0, canvas.width, canvas.height);
      const file = await canvas.convertToBlob({ type: 'image/webp', quality: 0.85 });
      if (file.size <= mostBytes) return new Uint8Array(await file.arrayBuffer());
    }
  } finally {
    picture.close();
  }
  return undefined;
}
