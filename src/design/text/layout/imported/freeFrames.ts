import type { DesignNode, SceneGraph } from '#design/scene';

/** Whether the studio lays out a frame by itself, whatever its design file says of it. */
export function isFree(graph: SceneGraph, { id }: DesignNode): boolean {
  return freeFrames.get(graph)?.has(id) ?? false;
}

export function setFree(graph: SceneGraph, frames: Iterable<DesignNode>): void {
  const free = freeFrames.get(graph) ?? new Set();
  freeFrames.set(graph, free);
  for (const { id } of frames) free.add(id);
}

export function unsetFree(graph: SceneGraph, frames: Iterable<DesignNode>): void {
  for (const { id } of frames) freeFrames.get(graph)?.delete(id);
}

/** For a copy of the whole design. */
export function shareFreeFrames(graph: SceneGraph, copy: SceneGraph): void {
  freeFrames.set(copy, new Set(freeFrames.get(graph)));
}

const freeFrames = new WeakMap<SceneGraph, Set<string>>();
