/*
 * Finds the layers to go to from the present selection and selects them through the functions it
 * is given. Frames are walked across the whole page by position, siblings by their order in the
 * parent, and two further methods go up to parents or down to children. Apart from the zooming
 * ones, the methods return false when nothing was found, and the selection then stays.
 */
import type { DesignNode } from '#design/scene';
import type { EditorContext } from '../core/EditorContext';

interface Neighbours {
  select(ids: readonly string[]): void;
  zoomToSelection(): void;
  startTextEditing(id: string): void;
  textEditor: { selectAll(): void };
}

/** Walks through the layers by keys. Each answers whether there was somewhere to go. */
export function createStepping(
  context: EditorContext,
  { select, zoomToSelection, startTextEditing, textEditor }: Neighbours,
) {
  const { selectedNodes } = context;
  const reachable = (nodes: readonly DesignNode[]) => nodes.filter(({ visible, locked }) => visible && !locked);

  function selectAll(nodes: readonly DesignNode[]): boolean {
    // Several selected siblings yield the same parent more than once; the set keeps one of each.
    if (nodes.length) select([...new Set(nodes)].map(({ id }) => id));
    return nodes.length > 0;
  }

  /** The frames of a page and of its sections. */
  function framesBelow(id: string): DesignNode[] {
    // Sections are searched at any depth, but a frame's own children are not. A hidden section
    // hides its frames from the walk too.
    return context.graph
      .getChildren(id)
      .filter(({ visible }) => visible)
      .flatMap((node) => (node.type === 'SECTION' ? framesBelow(node.id) : frameTypes.has(node.type) ? node : []));
  }

  function zoomToFrame(step: 1 | -1): void {
    const { graph, state } = context;
    const places = new Map(
      framesBelow(state.currentPageId).map((frame) => [frame, graph.getAbsolutePosition(frame.id)]),
    );
    // From left to right, and from top to bottom where the left edges are equal.
    const frames = [...places].sort(([, a], [, b]) => a.x - b.x || a.y - b.y).map(([frame]) => frame);
    const [first] = state.selectedIds;
    const current = first ? frames.findIndex(({ id }) => graph.closest(first, (node) => node.id === id)) : -1;
    // Without a current frame, forward gives -1 + 1 = 0, the first; backward starts from 0 and
    // gives -1, the last.
    const start = current < 0 && step < 0 ? 0 : current;
    // With three frames, 2 + 1 wraps to 0, and 0 - 1 is -1, which `at` reads as the last. With
    // none, the divisor 1 gives index 0, which finds nothing.
    const next = frames.at((start + step) % (frames.length || 1));
    if (!next) return;
    // Selected before zooming, which goes by the selection.
    select([next.id]);
    zoomToSelection();
  }

  return {
    zoomToNextFrame: () => zoomToFrame(1),
    zoomToPreviousFrame: () => zoomToFrame(-1),

    selectAdjacentSibling(step: 1 | -1): boolean {
      const { graph, state } = context;
      const [first] = selectedNodes();
      const siblings = reachable(graph.getChildren(first?.parentId ?? state.currentPageId));
      // A hidden or locked layer isn't among the reachable ones and gives -1; the step then goes
      // to the first sibling, whichever its direction.
      const index = first ? siblings.indexOf(first) : -1;
      const next =
        first && index < 0 ? siblings[0] : (siblings.at((index < 0 && step < 0 ? 0 : index) + step) ?? siblings[0]);
      return selectAll(next ? [next] : []);
    },
    selectParentLayers(): boolean {
      const { graph } = context;
      const parents = selectedNodes().flatMap((node) => graph.parentOf(node) ?? []);
      // The page and the root are no layers to select, so the way up ends below them.
      return selectAll(reachable(parents).filter(({ id, type }) => type !== 'CANVAS' && id !== graph.rootId));
    },
    enterSelectedLayers(): boolean {
      const nodes = selectedNodes();
      const [text] = nodes;
      // A single unlocked text has its content opened and selected instead; a locked one goes on
      // to the search for children.
      if (nodes.length === 1 && text.type === 'TEXT' && !text.locked) {
        startTextEditing(text.id);
        textEditor.selectAll();
        return true;
      }
      return selectAll(reachable(nodes.flatMap(({ id }) => context.graph.getChildren(id))));
    },
  };
}

const frameTypes: ReadonlySet<string> = new Set(['FRAME', 'COMPONENT', 'COMPONENT_SET', 'INSTANCE']);
