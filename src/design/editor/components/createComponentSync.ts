import { type DesignNode, instancesAround, type SceneGraph } from '#design/scene';
import { fitChangedTexts, withLayout } from '#design/text';
import type { EditorContext } from '../core/EditorContext';

export interface ComponentSync {
  /** Something changed at this node, or left it. */
  schedule(nodeId: string): void;
  /** This layer came to follow another component than before. */
  scheduleInstance(nodeId: string): void;
  /** Doesn't wait until the commands have run. */
  flush(): void;
  /** Once more for the components and instances in which these layers lie. */
  syncAround(layers: Iterable<DesignNode>): void;
}

/** Has instances follow their components. What changes at once is taken over at once, as soon as the commands have run. */
export function createComponentSync(context: Pick<EditorContext, 'graph' | 'requestRender'>): ComponentSync {
  let pending: PendingSync | undefined;
  let isSyncing = false;

  function flush(): void {
    if (!pending || isSyncing) return;
    const due = pending;
    pending = undefined;
    sync(due);
  }

  function sync(due: PendingSync): void {
    isSyncing = true;
    try {
      syncComponentsOf(context, due);
    } finally {
      isSyncing = false;
    }
  }

  function add(kind: keyof PendingSync, nodeId: string): void {
    const { graph } = context;
    if (isSyncing || graph.isApplyingImportedState || graph.isApplyingLayout) return;
    if (!pending) {
      pending = { changed: new Set(), relinked: new Set() };
      queueMicrotask(flush);
    }
    pending[kind].add(nodeId);
  }

  return {
    schedule: (nodeId) => add('changed', nodeId),
    scheduleInstance: (nodeId) => add('relinked', nodeId),
    flush,
    syncAround(layers) {
      const changed = new Set<string>();
      const relinked = new Set<string>();
      for (const layer of layers) {
        changed.add(layer.id);
        for (const { id } of instancesAround(context.graph, layer)) relinked.add(id);
      }
      sync({ changed, relinked });
    },
  };
}

interface PendingSync {
  readonly changed: Set<string>;
  readonly relinked: Set<string>;
}

function syncComponentsOf(
  { graph, requestRender }: Pick<EditorContext, 'graph' | 'requestRender'>,
  { changed, relinked }: PendingSync,
): void {
  const components = new Set([...changed, ...relinked].flatMap((id) => componentsAround(graph, id)));
  if (!components.size && !relinked.size) return;
  const order = innermostFirst(graph, components);
  withLayout(graph, () =>
    fitChangedTexts(graph, () => {
      for (const id of relinked) graph.syncInstance(id);
      graph.syncInstancesTogether(order);
    }),
  );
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
