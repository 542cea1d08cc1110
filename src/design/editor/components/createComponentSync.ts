import type { SceneGraph } from '#design/scene';
import { computeAllLayouts } from '#design/text';
import type { EditorContext } from '../core/EditorContext';

/** Has instances follow their components. What changes at once is taken over at once, as soon as the commands have run. */
export function createComponentSync(context: EditorContext): (nodeId: string) => void {
  let pending: Set<string> | undefined;
  let isSyncing = false;

  function sync(): void {
    const ids = pending ?? [];
    pending = undefined;
    isSyncing = true;
    try {
      syncComponentsOf(context, ids);
    } finally {
      isSyncing = false;
    }
  }

  return (nodeId) => {
    const { graph } = context;
    if (isSyncing || graph.isApplyingImportedState || graph.isApplyingLayout) return;
    if (!pending) {
      pending = new Set();
      queueMicrotask(sync);
    }
    pending.add(nodeId);
  };
}

function syncComponentsOf({ graph, requestRender }: EditorContext, nodeIds: Iterable<string>): void {
  const ids = [...nodeIds];
  const changed = new Set(ids.flatMap((id) => componentAround(graph, id) ?? []));
  if (!changed.size) return;
  graph.syncInstancesTogether(innermostFirst(graph, changed));
  const instances = [...changed].flatMap((id) => graph.getInstances(id).map((instance) => instance.id));
  const pages = new Set([...ids, ...changed, ...instances].flatMap((id) => graph.pageOf(id) ?? []));
  for (const id of pages.size ? pages : [graph.rootId]) computeAllLayouts(graph, id);
  requestRender();
}

function componentAround(graph: SceneGraph, id: string | null): string | undefined {
  return id ? graph.closest(id, ({ type }) => type === 'COMPONENT')?.id : undefined;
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
      const holder = componentAround(graph, parentId);
      if (holder) visit(holder);
    }
    open.delete(id);
    order.push(id);
  }
  for (const id of ids) visit(id);
  return order.reverse();
}
