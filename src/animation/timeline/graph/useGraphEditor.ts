import { useEffect, useLayoutEffect, useState } from 'react';
import { useStore } from 'zustand';
import { listen } from '#platform';
import { useTimeSource } from '../panel/useTimeSource';
import { createGraphEditor } from './createGraphEditor';
import type { GraphOwner } from './GraphState';

/** A component's own graph editor, with what there is to see. Time alone draws it again only when it comes to another segment. */
export function useGraphEditor(owner: GraphOwner) {
  const [graph] = useState(() => createGraphEditor(owner));
  useLayoutEffect(() => graph.start(), [graph]);
  useEffect(() => {
    const cancel = () => void graph.cancelGestures();
    return listen(window, { 'brindlarc-graph-cancel': cancel, blur: cancel });
  }, [graph]);
  const shown = useStore(owner.shown);
  const state = useStore(graph.store);
  useTimeSource(owner.time, () => graph.scene().segment);
  return { graph, shown, state, scene: graph.scene() };
}
