import type { SceneGraph } from '#design/scene';
import { computeAllLayouts, fitChangedTexts } from '#design/text';
import type { EditorContext } from '../core/EditorContext';

export interface ComponentSync {
  /** Something changed at this node, or left it. */
  schedule(nodeId: string): void;
  /** Doesn't wait until the commands have run. */
  flush(): void;
}

/** Has instances follow their components. What changes at once is taken over at once, as soon as the commands have run. */
export function createComponentSync(context: Pick<EditorContext, 'graph' | 'requestRender'>): ComponentSync {
  let pending: Set<string> | undefined;
  let isSyncing = false;

  function flush(): void {
    if (!pending || isSyncing) return;
    const ids = pending;
    pending = undefined;
    isSyncing = true;
    try {
      syncComponentsOf(context, ids);
    } finally {
      isSyncing = false;
    }
  }

  return {
    schedule(nodeId) {
      const { graph } = context;
      if (isSyncing || graph.isApplyingImportedState || graph.isApplyingLayout) return;
      if (!pending) {
        pending = new Set();
        queueMicrotask(flush);
      }
      pending.add(nodeId);
    },
    flush,
  };
}

function syncComponentsOf(
  { graph, requestRender }: Pick<EditorContext, 'graph' | 'requestRender'>,
  nodeIds: Iterable<string>,
): void {
  const ids = [...nodeIds];
  const changed = new Set(ids.flatMap((id) => componentsAround(graph, id)));
  if (!changed.size) return;
  const order = innermostFirst(graph, changed);
  fitChangedTexts(graph, () => graph.syncInstancesTogether(order));
  // Instances within others can lie on yet other pages.
  const instances = order.flatMap((id) => graph.getInstances(id).map((instance) => instance.id));
  const pages = new Set([...ids, ...order, ...instances].flatMap((id) => graph.pageOf(id) ?? []));
  for (const id of pages.size ? pages : [graph.rootId]) computeAllLayouts(graph, id);
  requestRender();
}

/** The nearest first. */
function componentsAround(graph: SceneGraph, id: string | null): string[] {
  const component = id ? graph.closest(id, ({ type }) => type === 'COMPONENT') : undefined;
  return component ? [component.id, ...componentsAround(graph, component.parentId)] : [];
}

/** A component comes before all that hold an instance of it. */
function innermostFirst(graph: SceneGraph, ids: Iterable<string>): string[] {
  const order: string[] = [];
  const open = new Set<string>();
  function visit(id: string): void {
    if (order.includes(id)) return;
    if (open.has(id)) throw new Error('Cyclic component synchronization dependency');
    open.add(id);
    for (const { parentId } of graph.getInstances(id)) {
      for (const holder of componentsAround(graph, parentId)) visit(holder);
    }
    open.delete(id);
    order.push(id);
  }
  for (const id of ids) visit(id);
  return order.reverse();
}
