import type { DesignNode, NodeChanges, SceneGraph } from '#design/scene';
import { flowChildren } from '../boxes/flowChildren';
import { leavesContent, movesOthers } from '../movesOthers';
import { framesAround } from './framesAround';
import { sizeTolerance } from './sizeTolerance';

/** By what the studio knows whether a frame lies as its design file says. Both have ids of frames. */
interface LayoutTrust {
  /** In these all lies just where the studio itself puts it, so it lays them out by itself for good. */
  readonly free: Set<string>;
  /** In these something has changed, or they got another size. Undo takes them out again. */
  readonly changed: Set<string>;
}

const trusts = new WeakMap<SceneGraph, LayoutTrust>();

function trustOf(graph: SceneGraph): LayoutTrust {
  const known = trusts.get(graph);
  if (known) return known;
  const trust: LayoutTrust = { free: new Set(), changed: new Set() };
  trusts.set(graph, trust);
  /** Each frame follows from all that flows in it. What is being copied lies as it did, and what only gets another place itself. */
  const note = (layer: DesignNode, changes?: NodeChanges) => {
    const isSettled = graph.isApplyingImportedState || graph.isApplyingLayout || graph.isBeingCopied(layer);
    if (isSettled || (changes && !movesOthers(graph, layer, changes))) return;
    for (const frame of framesAround(graph, layer, changes))
      if (frame !== layer || !changes || !leavesContent(changes)) trust.changed.add(frame.id);
  };
  graph.observeNodeChanges({
    before: (layer, _, changes) => note(layer, changes),
    created(layer) {
      if (!graph.isBeingCopied(layer) || !hasLeftFile(graph, layer)) return;
      for (const frame of framesAround(graph, layer)) trust.changed.add(frame.id);
    },
  });
  graph.previewObservers.unshift(note);
  return trust;
}

/** Whether a copied frame was no longer as its file says, which then holds for the copy as little. The copy itself may lie elsewhere. */
function hasLeftFile(graph: SceneGraph, copy: DesignNode): boolean {
  const { type, derivedLayout } = copy;
  if (!derivedLayout || type === 'TEXT') return false;
  const isInCopy = graph.isBeingCopied(graph.parentOf(copy));
  const sides = isInCopy ? (['x', 'y', 'width', 'height'] as const) : (['width', 'height'] as const);
  return sides.some((side) => Math.abs((derivedLayout[side] ?? copy[side]) - copy[side]) > sizeTolerance);
}

/** Whether the sizes and places that the design file gives for the frame and its children still hold. */
export function trustsDerivedLayout(graph: SceneGraph, { id }: DesignNode): boolean {
  const { free, changed } = trustOf(graph);
  return !free.has(id) && !changed.has(id);
}

/** Whether the studio lays out a frame by itself, whatever its design file says of it. */
export function isFree(graph: SceneGraph, { id }: DesignNode): boolean {
  return trustOf(graph).free.has(id);
}

export function setFree(graph: SceneGraph, frames: Iterable<DesignNode>): void {
  for (const { id } of frames) trustOf(graph).free.add(id);
}

export function unsetFree(graph: SceneGraph, frames: Iterable<DesignNode>): void {
  for (const { id } of frames) trustOf(graph).free.delete(id);
}

/** Whether a design file says anything of how the frame is laid out. */
export function isInFile(graph: SceneGraph, frame: DesignNode): boolean {
  const isSized = ({ derivedLayout }: DesignNode) => derivedLayout !== null;
  return frame.source.format === 'fig' || isSized(frame) || flowChildren(graph, frame).some(isSized);
}

/** Whether an instance out of a design file, and all that flows in it, still is as the file has laid it out, wherever it lies by now. */
export function isLaidOutByFile(graph: SceneGraph, instance: DesignNode): boolean {
  if (instance.type !== 'INSTANCE' || instance.source.format !== 'fig') return false;
  return instance.layoutMode === 'NONE' || trustsDerivedLayout(graph, instance);
}

/** For a frame in which something changes: what its file says of it is over. */
export function distrustDerivedLayout(graph: SceneGraph, frameId: string): void {
  trustOf(graph).changed.add(frameId);
}

/**
 * Watches for which frames that ends, until the returned function is called. What that returns says whether it has ended for them: whoever takes back
 * what was done gives them back what their file says. In a `later` design, whose file was written since, either way is a change.
 */
export function recordLostTrust(graph: SceneGraph): () => (isLost: boolean, later?: SceneGraph) => void {
  const before = new Set(trustOf(graph).changed);
  return () => {
    const lost = [...trustOf(graph).changed].filter((id) => !before.has(id));
    return (isLost, later = graph) => {
      const { changed } = trustOf(later);
      for (const id of lost) {
        if (isLost || later !== graph) changed.add(id);
        else changed.delete(id);
      }
    };
  };
}

/** Has a copy of the design trust the same frames. */
export function shareLayoutTrust(graph: SceneGraph, copy: SceneGraph): void {
  const { free, changed } = trustOf(graph);
  for (const id of free) trustOf(copy).free.add(id);
  for (const id of changed) trustOf(copy).changed.add(id);
}
