/*
 * Forwards the node events of the scene graph as editor events, then schedules component sync and
 * a render for the node concerned. Handlers emit before they schedule, so listeners hear of a
 * change first. The graph is taken from the context at the time of use, so once another graph is
 * in place `subscribe` has to run again to hear it.
 */
import { settleBoxes } from '#design/scene';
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
    // During a layout or import the first call queues a microtask and further calls stop here
    // until it has run, so a synchronous burst of changes costs one render request.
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

  return {
    subscribe() {
      // Without this, a second call would leave the former listener attached and its events would
      // still be passed on.
      end();
      settleBoxes(context.graph);
      end = context.graph.onNodeEvents({
        updated(id, changes) {
          events.emit('node:updated', id, changes);
          followNode(id);
          if ('componentId' in changes) componentSync.scheduleInstance(id);
        },
        // A preview is only announced: it schedules no sync and requests no render here.
        previewUpdated: (id, changes) => events.emit('node:previewUpdated', id, changes),
        created(node) {
          events.emit('node:created', node);
          followNode(node.id);
        },
        deleted(id, parentId) {
          events.emit('node:deleted', id, parentId);
          followNode(id);
          if (parentId) componentSync.schedule(parentId);
        },
        reparented(id, oldParentId, newParentId) {
          events.emit('node:reparented', id, oldParentId, newParentId);
          followNode(id);
          if (oldParentId) componentSync.schedule(oldParentId);
        },
        reordered(id, parentId, index, oldParentId) {
          events.emit('node:reordered', id, parentId, index, oldParentId);
          followNode(id);
          // Within one parent both ids are equal, and no other container lost a child.
          if (oldParentId && oldParentId !== parentId) componentSync.schedule(oldParentId);
        },
      });
    },
    end: () => end(),
  };
}
