import { assertEditable, canLayOut, type DesignNode, type NodeChanges } from '#design/scene';
import type { EditorContext } from '../core/EditorContext';
import { isOutsideLockedPart } from '../guards/ensureInstancePartsEditable';
import { createGraphPreview } from './createGraphPreview';
import type { NodeUpdates } from './createNodeUpdates';
import { layoutModeChanges } from './layoutModeChanges';

/** A change that somebody is still making, as with a slider. */
export interface NodePreview {
  readonly closed: boolean;
  update(id: string, changes: NodeChanges): void;
  commit(): void;
  /** Everything is as before. */
  cancel(): void;
}

interface PreviewContext {
  readonly context: EditorContext;
  readonly updates: Pick<NodeUpdates, 'updateNode' | 'updateNodeWithUndo'>;
  beginInteractiveEdit(): () => void;
}

/** Changes that show at once and become one step at their end; one at a time. */
export function createNodePreviews({ context, updates, beginInteractiveEdit }: PreviewContext) {
  const { events, recordStep, requestRender, requestRepaint } = context;
  let open: NodePreview | undefined;

  function beginNodePreview(label = 'Update'): NodePreview {
    open?.cancel();
    const { graph } = context;
    /** All that the user asked for. */
    const asked = new Map<string, NodeChanges>();
    const shown = createGraphPreview(graph);
    let endEdit: (() => void) | undefined;
    let closed = false;

    function close(): void {
      closed = true;
      for (const end of endings) end();
      endEdit?.();
      open = undefined;
      if (shown.revert()) requestRender();
    }

    const preview: NodePreview = {
      get closed() {
        return closed;
      },
      update(id, changes) {
        if (closed || context.graph !== graph || !graph.getNode(id)) return;
        endEdit ??= beginInteractiveEdit();
        try {
          assertEditable(graph, id);
          asked.set(id, { ...asked.get(id), ...changes });
          shown.run(() => updates.updateNode(id, changes));
          requestRepaint();
        } catch (failure) {
          preview.cancel();
          throw failure;
        }
      },
      commit() {
        if (closed) return;
        close();
        recordStep(label, () => {
          for (const [id, changes] of asked) updates.updateNodeWithUndo(id, changes);
        });
      },
      cancel() {
        if (!closed) close();
      },
    };
    const endings = [
      ...(['selection:changed', 'page:changed', 'graph:replaced'] as const).map((event) =>
        events.on(event, preview.cancel),
      ),
      events.on('node:deleted', (id) => {
        if (asked.has(id)) preview.cancel();
      }),
    ];
    open = preview;
    return preview;
  }

  return {
    beginNodePreview,
    cancelNodePreviews: () => open?.cancel(),

    setLayoutMode(id: string, mode: DesignNode['layoutMode']): void {
      const { graph } = context;
      const node = graph.getNode(id);
      if (!node || node.layoutMode === mode || (!canLayOut(node) && mode !== 'NONE')) return;
      // Files don't keep what an instance's layers are laid out by.
      if (node.parentId && !isOutsideLockedPart(context, node.parentId)) return;
      const changes = layoutModeChanges(node, graph.getChildren(id), mode);
      updates.updateNodeWithUndo(id, changes, mode === 'NONE' ? 'Remove auto layout' : 'Add auto layout');
    },

    /** Takes layers out of their frame's auto layout, where they stay, or back into it. */
    setLayoutPositioning(ids: readonly string[], layoutPositioning: DesignNode['layoutPositioning']): void {
      const { graph } = context;
      const isAbsolute = layoutPositioning === 'ABSOLUTE';
      // All places are read before the first layer leaves, as the others close up.
      const changes = graph
        .getNodes(ids)
        .filter((node) => (graph.parentOf(node)?.layoutMode ?? 'NONE') !== 'NONE')
        .filter((node) => node.layoutPositioning !== layoutPositioning)
        .map(({ id, x, y }) => [id, { layoutPositioning, ...(isAbsolute && { x, y }) }] as const);
      recordStep(isAbsolute ? 'Ignore auto layout' : 'Use auto layout', () => {
        for (const [id, change] of changes) updates.updateNodeWithUndo(id, change);
      });
    },
  };
}
