import { settleBoxes } from '#design/scene';
import { distrustDerivedLayout } from '#design/text';
import type { EditorContext } from './EditorContext';

/** Passes on what happens to the document, and has layouts, instances and drawing follow. `subscribe` begins anew with the document of the moment. */
export function createGraphBridge(context: EditorContext): { subscribe(): void; end(): void } {
  const { events, componentSync } = context;
  let isRenderQueued = false;
  let end = () => {};

  /** A layout or an import changes hundreds of nodes, which show together. */
  function renderSoon(): void {
    const { graph, requestRender } = context;
    const isOneOfMany = graph.isApplyingLayout || graph.isApplyingImportedState;
    if (!isOneOfMany) requestRender();
    if (!isOneOfMany || isRenderQueued) return;
    isRenderQueued = true;
    queueMicrotask(() => {
      isRenderQueued = false;
      requestRender();
    });
  }

  function followNode(id: string): void {
    componentSync.schedule(id);
    renderSoon();
  }

  /** When a layer's children change, the layout that came with the file no longer counts. A copy is only getting its own. */
  function distrustLayouts(...parentIds: (string | null)[]): void {
    const { graph } = context;
    if (graph.isApplyingImportedState || graph.isApplyingLayout) return;
    for (const id of new Set(parentIds))
      if (id && !graph.isBeingCopied(graph.getNode(id))) distrustDerivedLayout(graph, id);
  }

  return {
    subscribe() {
      end();
      settleBoxes(context.graph);
      end = context.graph.onNodeEvents({
        updated(id, changes) {
          events.emit('node:updated', id, changes);
          followNode(id);
          if ('componentId' in changes) componentSync.scheduleInstance(id);
        },
        previewUpdated: (id, changes) => events.emit('node:previewUpdated', id, changes),
        created(node) {
          events.emit('node:created', node);
          followNode(node.id);
          distrustLayouts(node.parentId);
        },
        deleted(id, parentId) {
          events.emit('node:deleted', id, parentId);
          followNode(id);
          distrustLayouts(parentId);
          if (parentId) componentSync.schedule(parentId);
        },
        reparented(id, oldParentId, newParentId) {
          events.emit('node:reparented', id, oldParentId, newParentId);
          followNode(id);
          distrustLayouts(oldParentId, newParentId);
          if (oldParentId) componentSync.schedule(oldParentId);
        },
        reordered(id, parentId, index, oldParentId) {
          events.emit('node:reordered', id, parentId, index, oldParentId);
          followNode(id);
          distrustLayouts(parentId, oldParentId);
          if (oldParentId && oldParentId !== parentId) componentSync.schedule(oldParentId);
        },
      });
    },
    end: () => end(),
  };
}
