import { longestPictureSide } from '#animation/document';
import { checkCanvasReading, writeCanvas } from '#basics';
import { findPictureSize, isFullyShown } from '#design/formats';
import { imagesOf, type Paint, type SceneGraph } from '#design/scene';

/** The pictures that these layers show, by hash, as far as an animation can't hold them: drawn anew, and smaller where they are too large. */
export async function shrinkPictures(graph: SceneGraph, layerIds: readonly string[]): Promise<Map<string, Uint8Array>> {
  const shown = layerIds.flatMap((id) => shownPictures(graph, id));
  const hashes = new Set(shown);
  // Each layer of the animation has its own copy.
  const mostBytes = Math.min(mostBytesOfAll / hashes.size, mostBytesOfCopies / shown.length);
  const shrunk = new Map<string, Uint8Array>();
  for (const hash of hashes) {
    const bytes = graph.images.get(hash);
    if (bytes && !fitsAnimation(bytes, mostBytes)) shrunk.set(hash, await shrinkPicture(bytes, mostBytes));
  }
  return shrunk;
}

/** Written as text, they leave room for the rest of the drawing. */
const mostBytesOfAll = 1_200_000;
const mostBytesOfCopies = 4_500_000;

function shownPictures(graph: SceneGraph, id: string): string[] {
  const node = graph.getNode(id);
  if (!node?.visible) return [];
  const [fills, strokes] = [node.fills.filter(isShown), node.strokes.filter(isShown)];
  const inner = node.childIds.flatMap((child) => shownPictures(graph, child));
  return [...imagesOf({ ...node, fills, strokes }), ...inner];
}

function isShown({ visible }: Paint): boolean {
  return visible;
}

function fitsAnimation(bytes: Uint8Array, mostBytes: number): boolean {
  const { width = 0, height = 0 } = findPictureSize(bytes) ?? {};
  return isFullyShown(bytes) && bytes.length <= mostBytes && Math.max(width, height) <= longestPictureSide;
}

/** What the design can't show either becomes an empty picture. */
async function shrinkPicture(bytes: Uint8Array, mostBytes: number): Promise<Uint8Array> {
  checkCanvasReading('offscreen');
  const picture = findPictureSize(bytes) && (await createImageBitmap(new Blob([bytes.slice()])).catch(() => undefined));
  if (!picture) return emptyPicture();
  const { width, height } = picture;
  try {
    let side = Math.min(longestPictureSide, Math.max(width, height));
    do {
      const scale = side / Math.max(width, height);
      const canvas = new OffscreenCanvas(Math.ceil(width * scale), Math.ceil(height * scale));
      canvas.getContext('2d')?.drawImage(picture, 0, 0, canvas.width, canvas.height);
      const file = await writeCanvas(canvas, 'image/webp', 0.85);
      if (file.size <= mostBytes) return new Uint8Array(await file.arrayBuffer());
      // Bytes shrink about as the area does, or a little less.
      side *= Math.min(0.9, 0.95 * Math.sqrt(mostBytes / file.size));
    } while (side > 32);
  } finally {
    picture.close();
  }
  return emptyPicture();
}

async function emptyPicture(): Promise<Uint8Array> {
  const canvas = new OffscreenCanvas(1, 1);
  canvas.getContext('2d');
  return new Uint8Array(await (await canvas.convertToBlob()).arrayBuffer());
}
