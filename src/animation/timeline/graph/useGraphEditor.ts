import { useEffect, useLayoutEffect, useState } from 'react';
import { useStore } from 'zustand';
import { listen } from '#platform';
import { createGraphEditor, type GraphEditor } from './createGraphEditor';
import type { GraphInput, GraphState } from './GraphState';

/** A component's own graph editor, which always knows the owner's latest values, and its state. */
export function useGraphEditor(input: GraphInput): [GraphEditor, GraphState] {
  const [graph] = useState(() => createGraphEditor(input));
  useLayoutEffect(() => graph.follow(input));
  useEffect(() => {
    const cancel = () => void graph.cancelGestures();
    return listen(window, { 'brindlarc-graph-cancel': cancel, blur: cancel });
  }, [graph]);
  // Nobody edits a graph that is gone; this also takes back what is in somebody's hand.
  useLayoutEffect(() => () => graph.disable(), [graph]);
  return [graph, useStore(graph.store)];
}
