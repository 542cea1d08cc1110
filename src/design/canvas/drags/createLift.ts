import type { Editor, OpenStep } from '#design/editor';
import type { DesignNode } from '#design/scene';

/** Lays layers on top of the page while they are over other containers than their own, where no frame cuts or covers them. */
export function createLift(editor: Editor) {
  const { graph } = editor;
  let step: OpenStep | null = null;
  return {
    raise(nodes: Iterable<DesignNode>): void {
      if (step) return;
      step = editor.beginStep();
      const { currentPageId } = editor.state;
      // The rows that they come from stay as they are for as long.
      for (const { id } of nodes) {
        graph.reparentNode(id, currentPageId);
        graph.insertChildAt(id, currentPageId, Number.POSITIVE_INFINITY);
      }
    },
    putBack(): void {
      step?.cancel();
      step = null;
    },
  };
}
