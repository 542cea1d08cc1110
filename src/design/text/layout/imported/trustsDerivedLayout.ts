import {
  type DesignNode,
  fieldsWith,
  GLYPH_AFFECTING_KEYS,
  LAYOUT_AFFECTING_KEYS,
  type SceneGraph,
  type Size,
} from '#design/scene';
import { flowChildren } from '../boxes/flowChildren';
import type { LayoutBox } from '../engine/LayoutBox';
import { isFree, shareFreeFrames } from './freeFrames';

/** Whether the sizes and places that the design file gives for the frame and its children still hold. */
export function trustsDerivedLayout(graph: SceneGraph, frame: DesignNode): boolean {
  const children = flowChildren(graph, frame);
  const memory = memoryOf(graph);
  const { distrusted, edited } = memory;
  if (isFree(graph, frame)) {
    edited.add(frame.id);
    return false;
  }
  if (!isInFile(graph, frame, children)) {
    // The file says nothing of it, but perhaps of what lies around.
    if (children.some((child) => hasLayoutEdit(child) || edited.has(child.id))) edited.add(frame.id);
    else edited.delete(frame.id);
    return true;
  }
  if (distrusted.has(frame.id)) return false;
  const isChanged = (node: DesignNode) => distrusted.has(node.id) || hasOtherChildren(memory, graph, node);
  if (hasOtherChildren(memory, graph, frame, children) || children.some(isChanged)) {
    distrusted.add(frame.id);
    return false;
  }
  const isTrusted =
    !isResized(memory, graph, frame) &&
    ![frame, ...children].some(hasLayoutEdit) &&
    !children.some(({ id }) => edited.has(id)) &&
    !hasLeftFlow(graph, frame);
  if (isTrusted) edited.delete(frame.id);
  else edited.add(frame.id);
  return isTrusted;
}

/** Whether a design file says anything of how the frame is laid out. */
export function isInFile(graph: SceneGraph, frame: DesignNode, children = flowChildren(graph, frame)): boolean {
  return frame.source.format === 'fig' || Boolean(frame.derivedLayout) || children.some((child) => child.derivedLayout);
}

/** Has each frame know of what was edited in those within it. `nodes` has children before their parents. */
export function noteEditsInside(graph: SceneGraph, nodes: readonly DesignNode[]): void {
  for (const node of nodes) if (node.layoutMode !== 'NONE') trustsDerivedLayout(graph, node);
}

/** Notes how large frames in which something is about to change are in their file. `frames` has inner ones first. */
export function noteTouched(graph: SceneGraph, frames: readonly DesignNode[]): void {
  noteEditsInside(graph, frames);
  for (const { id } of frames) memoryOf(graph).touched.add(id);
}

/** Whether an instance out of a design file, and all that flows in it, still is as the file has laid it out, wherever it lies by now. */
export function isLaidOutByFile(graph: SceneGraph, instance: DesignNode): boolean {
  if (instance.type !== 'INSTANCE' || instance.source.format !== 'fig') return false;
  if (instance.layoutMode === 'NONE') return true;
  const memory = memoryOf(graph);
  const children = flowChildren(graph, instance);
  if (
    isFree(graph, instance) ||
    memory.distrusted.has(instance.id) ||
    hasOtherChildren(memory, graph, instance, children)
  )
    return false;
  const isEdited = (child: DesignNode) => hasLayoutEdit(child) || memory.edited.has(child.id);
  const hasSizeEdit = instance.source.editedFields.some((field) => sizingFields.has(field));
  return !hasSizeEdit && !children.some(isEdited) && !hasLeftFlow(graph, instance);
}

const sizingFields: ReadonlySet<string> = new Set(fieldsWith('layout', 'size', 'flow'));

/** For a frame that got, lost or moved children: what its file says of it is over. */
export function distrustDerivedLayout(graph: SceneGraph, frameId: string): void {
  memoryOf(graph).distrusted.add(frameId);
}

/**
 * Watches for which frames that ends, until the returned function is called. What that returns says whether it has ended for them: whoever takes back
 * what was done gives them back what their file says.
 */
export function recordLostTrust(graph: SceneGraph): () => (isLost: boolean) => void {
  const { distrusted } = memoryOf(graph);
  const before = new Set(distrusted);
  return () => {
    const lost = [...distrusted].filter((id) => !before.has(id));
    return (isLost) => {
      for (const id of lost) {
        if (isLost) distrusted.add(id);
        else distrusted.delete(id);
      }
    };
  };
}

/** Has a copy of the design trust the same frames. */
export function shareLayoutTrust(graph: SceneGraph, copy: SceneGraph): void {
  const { firstChildren, firstSizes, touched, distrusted, edited } = memoryOf(graph);
  shareFreeFrames(graph, copy);
  memories.set(copy, {
    resized: new Set(),
    firstChildren: new Map(firstChildren),
    firstSizes: new Map(firstSizes),
    touched: new Set(touched),
    distrusted: new Set(distrusted),
    edited: new Set(edited),
  });
}

interface TrustMemory {
  /** By frame, the children that it had at first. */
  readonly firstChildren: Map<string, string>;
  /** By frame, how large it was at first. */
  readonly firstSizes: Map<string, Size>;
  /** The frames around which something has changed since. */
  readonly touched: Set<string>;
  /** The frames that get another size just now. */
  readonly resized: Set<string>;
  readonly distrusted: Set<string>;
  readonly edited: Set<string>;
}

const memories = new WeakMap<SceneGraph, TrustMemory>();

function memoryOf(graph: SceneGraph): TrustMemory {
  let memory = memories.get(graph);
  if (!memory) {
    memory = {
      firstChildren: new Map(),
      firstSizes: new Map(),
      touched: new Set(),
      resized: new Set(),
      distrusted: new Set(),
      edited: new Set(),
    };
    memories.set(graph, memory);
  }
  return memory;
}

function hasOtherChildren(
  { firstChildren }: TrustMemory,
  graph: SceneGraph,
  frame: DesignNode,
  children: readonly DesignNode[] = flowChildren(graph, frame),
): boolean {
  const ids = children.map(({ id }) => id).join();
  const first = firstChildren.get(frame.id);
  if (first === undefined) firstChildren.set(frame.id, ids);
  return first !== undefined && first !== ids;
}

/**
 * Notes which frames in a box get another size by it, for as long as layout goes on: their file gives no places for that. Answers whether it was
 * taken at its word for one of them.
 */
export function noteResized(graph: SceneGraph, { node: frame, children }: LayoutBox): boolean {
  if (graph.isApplyingDerivedLayout || !children.some(({ node }) => node.layoutMode !== 'NONE')) return false;
  const { resized } = memoryOf(graph);
  const keepsSizes = isInFile(graph, frame) && trustsDerivedLayout(graph, frame);
  let wasTrusted = false;
  for (const box of children) {
    const { node, result } = box;
    if (node.layoutMode === 'NONE') continue;
    const isOther = result && !keepsSizes && !resized.has(node.id) && isOtherSize(node, result);
    if (isOther && isInFile(graph, node)) {
      wasTrusted ||= trustsDerivedLayout(graph, node);
      resized.add(node.id);
    }
    if (noteResized(graph, box)) wasTrusted = true;
  }
  return wasTrusted;
}

export function duringLayout(graph: SceneGraph, run: () => void): void {
  try {
    run();
  } finally {
    memoryOf(graph).resized.clear();
  }
}

/** Whether the frame has, or is getting, another size than in its file. */
function isResized({ firstSizes, touched, resized }: TrustMemory, graph: SceneGraph, frame: DesignNode): boolean {
  const first = firstSizes.get(frame.id);
  if (!first || (graph.isApplyingDerivedLayout && !touched.has(frame.id))) {
    firstSizes.set(frame.id, { width: frame.width, height: frame.height });
    return false;
  }
  return resized.has(frame.id) || isOtherSize(first, frame);
}

function isOtherSize(a: Size, b: Size): boolean {
  return Math.abs(a.width - b.width) > noticeable || Math.abs(a.height - b.height) > noticeable;
}

/** Less is due to rounding. */
const noticeable = 0.5;

/** Whether the children have closed up around one that no longer takes part. */
function hasLeftFlow(graph: SceneGraph, { id }: DesignNode): boolean {
  return graph.getChildren(id).some(({ source }) => source.editedFields.includes('layoutPositioning'));
}

/** A text is as large as its letters, which also change with the component that it follows. */
function hasLayoutEdit({ type, source }: DesignNode): boolean {
  return source.editedFields.some(
    (field) =>
      LAYOUT_AFFECTING_KEYS.has(field) ||
      field === 'visible' ||
      field === 'derivedLayout' ||
      (type === 'TEXT' && GLYPH_AFFECTING_KEYS.has(field)),
  );
}
