import { type AnimationProject, type Layer, withEachLayer } from '#animation/document';
import type { PictureStore } from '../pictures/pictureStore';

/** The project with references in place of its pictures, and their hashes. */
export type EncodeProject = (
  roomId: string,
  project: AnimationProject,
) => { project: AnimationProject; hashes: string[] };

/** Layers that stay the same are looked through once. */
export function createProjectEncoder(pictures: PictureStore): EncodeProject {
  const encodedLayers = new WeakMap<Layer, { document: Layer; hashes: string[] }>();

  return (roomId, project) => {
    const hashes = new Set<string>();
    const encoded = (layer: Layer): Layer => {
      const known = encodedLayers.get(layer) ?? pictures.withReferences(roomId, layer);
      encodedLayers.set(layer, known);
      for (const hash of known.hashes) hashes.add(hash);
      return known.document;
    };
    const document = withEachLayer(project, encoded);
    return { project: document, hashes: [...hashes] };
  };
}
