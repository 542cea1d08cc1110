import { isDeepEqual } from '#basics';
import { type DesignNode, fieldsWith, type NodeChanges, type SceneGraph } from '#design/scene';
import { directionAround } from './boxes/resolveLayoutDirection';
import { innerEdges } from './boxes/sides';
import { movesOthers } from './movesOthers';
import { layOutNodes } from './results/computeLayout';
import { freeLayoutAround } from './results/freeLayoutAround';

/**
 * Does `work`, and then lays out what it touched, once. Within other such work, that does it. This is how everything gets laid out that somebody changes:
 * each step of the history, each preview of a drag and each letter that is typed is such work, so no command has to ask for it.
 * A watch that has begun before also knows what was touched until then, and goes on.
 */
export function withLayout<Result>(graph: SceneGraph, work: () => Result, earlier?: BoxWatch): Result {
  if (works.has(graph)) return work();
  const watch = earlier ?? watchBoxes(graph);
  works.set(graph, watch);
  try {
    const result = work();
    watch.layOut();
    return result;
  } finally {
    if (!earlier) watch.stop();
    works.delete(graph);
  }
}

/** What is going on in each design. */
const works = new WeakMap<SceneGraph, BoxWatch>();

export interface BoxWatch {
  /** Lays out what has to follow, and answers whether there was anything. */
  layOut(): boolean;
  stop(): void;
}

/** Notes from now on what changes that boxes in auto layouts follow from. Another name or colour moves nothing, nor does a value that was there before. */
export function watchBoxes(graph: SceneGraph): BoxWatch {
  const before = new Map<DesignNode, DesignNode>();
  const created = new Set<DesignNode>();
  const copies = new Set<DesignNode>();
  /** Places that follow from others, that a file says or undo brings back, and other work, which is laid out by itself. */
  const isSettled = () =>
    graph.isApplyingLayout || graph.isApplyingImportedState || (works.get(graph) ?? watch) !== watch;
  /** It isn't complete yet. */
  const isNew = (node: DesignNode) => created.has(node) || graph.isBeingCopied(node);
  const note = (node: DesignNode, changes?: NodeChanges) => {
    if (changes && !movesOthers(graph, node, changes)) return;
    if (!graph.isApplyingImportedState && !graph.isApplyingDerivedLayout && !isNew(node))
      freeLayoutAround(graph, node, changes);
    if (!isSettled() && !graph.isBeingCopied(node) && !before.has(node) && canMoveOthers(graph, node))
      before.set(node, { ...node, childIds: [...node.childIds] });
  };
  const stopObserving = graph.observeNodeChanges({
    before: (node, _, changes) => note(node, changes),
    created(node) {
      if (isSettled()) return;
      if (!graph.isBeingCopied(node)) created.add(node);
      else if (!graph.isBeingCopied(graph.parentOf(node))) copies.add(node);
    },
  });
  graph.previewObservers.unshift(note);
  const watch: BoxWatch = {
    layOut() {
      for (const node of [...created, ...copies]) freeLayoutAround(graph, node);
      const turned = [...copies].filter((node) => directionAround(graph, node) === 'RTL');
      const touched = [
        ...created,
        ...turned.flatMap((node) => withLayersBelow(graph, node)),
        ...[...before].flatMap(([node, old]) => layersToLayOut(graph, node, old)),
      ];
      before.clear();
      created.clear();
      copies.clear();
      layOutNodes(
        graph,
        touched.filter((node) => graph.getNode(node.id) === node),
      );
      return touched.length > 0;
    },
    stop() {
      stopObserving();
      graph.previewObservers.splice(graph.previewObservers.indexOf(note), 1);
    },
  };
  return watch;
}

/** Among thousands of shapes that lie freely none does. */
function canMoveOthers(graph: SceneGraph, { type, childIds, layoutMode, parentId }: DesignNode): boolean {
  if (type === 'CANVAS') return false;
  const parent = graph.getNode(parentId ?? '');
  return type === 'TEXT' || childIds.length > 0 || layoutMode !== 'NONE' || (parent?.layoutMode ?? 'NONE') !== 'NONE';
}

/** Where layout has to begin after a layer has changed. */
function layersToLayOut(graph: SceneGraph, node: DesignNode, old: DesignNode): readonly DesignNode[] {
  const isOther = (field: keyof DesignNode) => !isDeepEqual(old[field], node[field]);
  if (
    isOther('layoutDirection') ||
    (isOther('parentId') && directionAround(graph, node) !== directionAround(graph, old))
  )
    return withLayersBelow(graph, node);
  if (shapingFields.some(isOther) || !isDeepEqual(innerEdges(old), innerEdges(node))) return [node];
  // Its place alone says nothing about what lies in it.
  const parent = placingFields.some(isOther) ? graph.parentOf(node) : undefined;
  return parent && parent.layoutMode !== 'NONE' ? [parent] : [];
}

function withLayersBelow(graph: SceneGraph, node: DesignNode): readonly DesignNode[] {
  return [node, ...graph.flattenTree(node.id).map((each) => each.node)];
}

/** The letters of a text count by the size that they give it. */
const shapingFields = [
  ...fieldsWith('layout', 'size', 'flow'),
  ...fieldsWith('text', 'room'),
  'visible',
  'parentId',
  'childIds',
] as const;
const placingFields = fieldsWith('layout', 'place');
