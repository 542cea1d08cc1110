/*
 * Gives each shader of a node a new random image id and carries it through the image bytes, the
 * paints and the entries, so that drawing one node no longer changes the picture of another.
 */
import type { SceneGraph } from '../document/SceneGraph';
import { randomHex } from '../identifiers/randomValues';
import type { DesignNode } from '../nodes/DesignNode';
import type { Paint } from '../paints/Paint';
import { getShaderEntries, setShaderEntries } from './shaders';

/** Gives a copied node images of its own for its shaders, since each is drawn in the size of its node. */
export function separateShaders(graph: SceneGraph, node: DesignNode): void {
  const entries = getShaderEntries(node).map((entry) => ({ ...entry, old: entry.image, image: randomHex(20) }));
  if (!entries.length) return;
  for (const { old, image } of entries) {
    // A shader that hasn't been drawn yet has no bytes to copy.
    const bytes = graph.images.get(old);
    if (bytes) graph.images.set(image, bytes);
  }
  const separate = <Kind extends Paint>(paint: Kind): Kind => {
    const entry = paint.type === 'IMAGE' && entries.find(({ old }) => old === paint.imageHash);
    return entry ? { ...paint, imageHash: entry.image } : paint;
  };
  const [fills, strokes] = [node.fills.map(separate), node.strokes.map(separate)];
  const shaders = entries.map(({ old: _, ...entry }) => entry);
  // The old entries go here, since no paint names their images any more.
  graph.updateNode(node.id, { fills, strokes, pluginData: setShaderEntries(node, [...fills, ...strokes], shaders) });
}
