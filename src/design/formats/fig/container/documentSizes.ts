import type { SceneGraph } from '#design/scene';
import { isFigKiwi } from './figKiwiStream';
import { imageFolder } from './openFigArchive';
import { readZipEntries } from './readZipEntries';

/** What the file of an open design holds beside its pictures, in bytes, as it was last read or written. A new design has next to nothing. */
export function knownDocumentSize(graph: SceneGraph): number {
  return sizes.get(graph) ?? 0;
}

const sizes = new WeakMap<SceneGraph, number>();

export function noteDocumentSize(graph: SceneGraph, file: Uint8Array): void {
  if (isFigKiwi(file)) return;
  const others = [...readZipEntries(file)].filter(({ name }) => !name.startsWith(imageFolder));
  sizes.set(
    graph,
    others.reduce((sum, { packed }) => sum + packed.length, 0),
  );
}
