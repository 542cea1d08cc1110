import type { NodeChanges } from '#design/scene';
import { distrustDerivedLayout } from '#design/text';
import { createComponentSync } from '../components/createComponentSync';
import type { EditorContext } from './EditorContext';

/** Passes on what happens to the document, and has its pictures, layouts and instances follow. `subscribe` begins anew with the document of the moment. */
export function createGraphBridge(context: EditorContext): { subscribe(): void; end(): void } {
  const { events, renderers } = context;
  const scheduleComponentSync = createComponentSync(context);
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

  function forgetPictures(id: string, changes: NodeChanges, isPreview: boolean): void {
    const changed = Object.keys(changes);
    const hasNewPath = changed.some((field) => pathFields.has(field));
    const hasNewPicture = !isPreview || changed.some((field) => !placeFields.has(field));
    const hasNewStructure = changed.some((field) => structureFields.has(field));
    for (const renderer of renderers) {
      if (hasNewPath) renderer.invalidateVectorPath?.(id);
      if (hasNewPicture) renderer.invalidateNodePicture?.(id, changed);
      if (hasNewStructure) renderer.tiledScene?.invalidateStructure();
      else renderer.tiledScene?.invalidateNode(id, context.graph);
    }
  }

  /** The node came, went or moved. */
  function forgetStructure(id: string): void {
    for (const renderer of renderers) {
      renderer.invalidateNodePicture?.(id);
      renderer.tiledScene?.invalidateStructure();
    }
    scheduleComponentSync(id);
    renderSoon();
  }

  /** Their children changed, so the layout that came with the file no longer counts. */
  function distrustLayouts(...parentIds: (string | null)[]): void {
    const { graph } = context;
    if (graph.isApplyingImportedState || graph.isApplyingLayout) return;
    for (const id of new Set(parentIds)) if (id) distrustDerivedLayout(graph, id);
  }

  return {
    subscribe() {
      end();
      end = context.graph.onNodeEvents({
        updated(id, changes) {
          forgetPictures(id, changes, false);
          events.emit('node:updated', id, changes);
          scheduleComponentSync(id);
          renderSoon();
        },
        previewUpdated(id, changes) {
          forgetPictures(id, changes, true);
          events.emit('node:previewUpdated', id, changes);
        },
        created(node) {
          events.emit('node:created', node);
          forgetStructure(node.id);
          distrustLayouts(node.parentId);
        },
        deleted(id, parentId) {
          events.emit('node:deleted', id, parentId);
          forgetStructure(id);
          distrustLayouts(parentId);
          if (parentId) scheduleComponentSync(parentId);
        },
        reparented(id, oldParentId, newParentId) {
          events.emit('node:reparented', id, oldParentId, newParentId);
          forgetStructure(id);
          distrustLayouts(oldParentId, newParentId);
          if (oldParentId) scheduleComponentSync(oldParentId);
        },
        reordered(id, parentId, index, oldParentId) {
          events.emit('node:reordered', id, parentId, index, oldParentId);
          forgetStructure(id);
          distrustLayouts(parentId, oldParentId);
          if (oldParentId && oldParentId !== parentId) scheduleComponentSync(oldParentId);
        },
      });
    },
    end: () => end(),
  };
}

const pathFields = new Set(['vectorNetwork', 'fillGeometry', 'strokeGeometry']);
/** What a picture of the node alone doesn't show. */
const placeFields = new Set(['x', 'y', 'rotation', 'flipX', 'flipY', 'parentId']);
const structureFields = new Set(['type', 'visible', 'isMask', 'maskType']);
