import type { DesignNode, SceneGraph } from '#design/scene';
import { missingFonts } from '../../prepared/missingFonts';

/** Whether the studio lays out a frame by itself, whatever its design file says of it. */
export function isFree(graph: SceneGraph, { id }: DesignNode): boolean {
  return (
    freeFrames
      .get(graph)
      ?.get(id)
      ?.every((text) => !missingFonts(text).length) ?? false
  );
}

/** `unmeasured` are texts in these frames whose fonts may still come. Where one never does, what the file says counts after all. */
export function setFree(graph: SceneGraph, frames: Iterable<DesignNode>, unmeasured: readonly DesignNode[] = []): void {
  const free = freeFrames.get(graph) ?? new Map();
  freeFrames.set(graph, free);
  for (const { id } of frames) free.set(id, unmeasured);
}

export function unsetFree(graph: SceneGraph, frames: Iterable<DesignNode>): void {
  for (const { id } of frames) freeFrames.get(graph)?.delete(id);
}

/** For a copy of the whole design. */
export function shareFreeFrames(graph: SceneGraph, copy: SceneGraph): void {
  freeFrames.set(copy, new Map(freeFrames.get(graph)));
}

const freeFrames = new WeakMap<SceneGraph, Map<string, readonly DesignNode[]>>();
