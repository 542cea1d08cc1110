import { type DesignNode, HIT_TEST_TOLERANCE } from '#design/scene';
import type { EditorContext } from '../core/EditorContext';
import { hasAncestorIn } from '../structure/containers';

export type Selection = ReturnType<typeof createSelection>;

/** The ways in which layers become selected, and the container whose children are edited directly. */
export function createSelection(context: EditorContext) {
  const { selectedNodes, store, setSelectedIds } = context;

  /** Layers within others of the list are selected with them. With `isAdded` each is put to the selection, or taken out of it. */
  function select(ids: readonly string[], isAdded = false): void {
    const { graph, state } = context;
    const all = new Set(ids);
    if (!isAdded) setSelectedIds(new Set(ids.filter((id) => !hasAncestorIn(graph, all, id))));
    if (!isAdded) return;
    const selected = new Set(state.selectedIds);
    for (const id of ids) {
      if (selected.delete(id)) continue;
      for (const other of selected)
        if (graph.isDescendant(id, other) || graph.isDescendant(other, id)) selected.delete(other);
      selected.add(id);
    }
    setSelectedIds(selected);
  }

  /** Each layer's sibling so many places further up, in a circle. */
  function selectSibling(step: 1 | -1): void {
    const ids = selectedNodes().map(({ id, parentId }) => {
      const siblings = (parentId && context.graph.getNode(parentId)?.childIds) || [];
      const index = siblings.indexOf(id);
      return index < 0 ? id : siblings[(index - step + siblings.length) % siblings.length];
    });
    if (ids.length) select(ids);
  }

  function validateEnteredContainer(): void {
    const { enteredContainerId } = context.state;
    if (enteredContainerId && !context.graph.getNode(enteredContainerId)) store.setState({ enteredContainerId: null });
  }

  // Whoever selects something elsewhere, as in the list of layers, has left it.
  context.events.on('selection:changed', (ids) => {
    const { graph, state } = context;
    const { enteredContainerId } = state;
    if (enteredContainerId && ids.some((id) => !graph.isDescendant(id, enteredContainerId)))
      store.setState({ enteredContainerId: null });
  });

  /** Where a press on the canvas looks for layers. */
  function scopeId(): string {
    validateEnteredContainer();
    return context.state.enteredContainerId ?? context.state.currentPageId;
  }

  /** `reach` is how far the point may miss a layer, in screen pixels. */
  function hitTestAtPoint(x: number, y: number, isDeep = false, reach = HIT_TEST_TOLERANCE): DesignNode | null {
    const { graph, state, renderer } = context;
    if (!renderer) return null;
    const tolerance = reach / state.zoom;
    return isDeep
      ? graph.hitTestDeep(x, y, scopeId(), tolerance)
      : graph.hitTestSelectable(x, y, scopeId(), state.selectedIds, tolerance);
  }

  return {
    select,
    clearSelection: () => setSelectedIds(new Set()),
    setAddsToSelection: (addsToSelection: boolean) => store.setState({ addsToSelection }),
    selectAll: () => select(context.graph.getNode(context.state.currentPageId)?.childIds ?? []),
    selectInverse(): void {
      const { graph, state } = context;
      select((graph.getNode(state.currentPageId)?.childIds ?? []).filter((id) => !state.selectedIds.has(id)));
    },
    selectChildren(): void {
      const ids = selectedNodes().flatMap(({ childIds }) => childIds);
      if (ids.length) select(ids);
    },
    selectParent(): void {
      const nodes = selectedNodes();
      const ids = nodes.map((node) => {
        const parent = context.graph.parentOf(node);
        return parent && parent.type !== 'CANVAS' ? parent.id : node.id;
      });
      if (ids.some((id, k) => id !== nodes[k].id)) select(ids);
    },
    selectNextSibling: () => selectSibling(1),
    selectPreviousSibling: () => selectSibling(-1),

    validateEnteredContainer,
    enterContainer: (enteredContainerId: string) => store.setState({ enteredContainerId }),
    exitContainer(): void {
      validateEnteredContainer();
      const { graph, state } = context;
      const left = state.enteredContainerId;
      if (!left) return;
      const parentId = graph.getNode(left)?.parentId;
      const isAtTop = !parentId || parentId === state.currentPageId || !graph.getNode(parentId);
      store.setState({ enteredContainerId: isAtTop ? null : parentId });
      setSelectedIds(new Set([left]));
    },

    /** Records that the graph goes on changing are not for keeping. */
    getSelectedNodes: () => selectedNodes().map((node) => ({ ...node })),
    getSelectedNode(): DesignNode | undefined {
      const [node, ...others] = selectedNodes();
      return node && !others.length && context.state.selectedIds.size === 1 ? { ...node } : undefined;
    },
    getLayerTree: () => context.graph.flattenTree(context.state.currentPageId),
    hitTestAtPoint,
    /** What is selected already stays, with all that is selected beside it. */
    selectAtPoint(x: number, y: number): void {
      const hit = hitTestAtPoint(x, y) ?? context.graph.hitTestOpenContainer(x, y, scopeId());
      if (!hit) setSelectedIds(new Set());
      else if (!context.state.selectedIds.has(hit.id)) setSelectedIds(new Set([hit.id]));
    },
  };
}
