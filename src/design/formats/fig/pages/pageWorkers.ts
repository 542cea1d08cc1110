/*
 * Keeps one background page loader per design in a weak map, so that the entry doesn't keep the
 * design alive.
 */
import type { SceneGraph } from '#design/scene';

/** Loads pages in the background. */
export interface FigPageWorker {
  /** Gives null where it couldn't. */
  populate(pageId: string, signal?: AbortSignal): Promise<unknown>;
  terminate(): void;
}

const workerOf = new WeakMap<SceneGraph, FigPageWorker>();

export function bindFigPageWorker(graph: SceneGraph, worker: FigPageWorker): void {
  workerOf.set(graph, worker);
}

export function getFigPageWorker(graph: SceneGraph): FigPageWorker | null {
  return workerOf.get(graph) ?? null;
}

export function hasFigPageWorker(graph: SceneGraph): boolean {
  return workerOf.has(graph);
}

export function releaseFigPageWorker(graph: SceneGraph): void {
  // Also fine for a design that has no worker, or whose worker was released before: then nothing
  // happens.
  workerOf.get(graph)?.terminate();
  workerOf.delete(graph);
}
