import type { Editor } from '#design/editor';
import { layerAddress, layersAt } from '#design/formats';

/** What is selected in the open design, and the tool with which the next press will draw. The answer chooses the same where the design was read anew. */
export function keepChoices({ graph, state }: Editor): (next: Editor) => void {
  const { activeTool, currentPageId, enteredContainerId, selectedIds } = state;
  const selected = graph.getNodes(selectedIds).map((layer) => layerAddress(graph, layer));
  const entered = graph
    .getNodes(enteredContainerId ? [enteredContainerId] : [])
    .map((layer) => layerAddress(graph, layer));
  // There the tool for frames comes by itself.
  const isEmpty = !graph.getChildren(currentPageId).length;
  return (next) => {
    next.select(layersAt(next.graph, selected).map(({ id }) => id));
    const [container] = layersAt(next.graph, entered);
    if (container) next.store.setState({ enteredContainerId: container.id });
    if (!isEmpty && activeTool !== 'SELECT') next.setTool(activeTool);
  };
}
