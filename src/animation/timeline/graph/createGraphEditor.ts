import { createStore } from 'zustand/vanilla';
import { createPlotGestures } from './createPlotGestures';
import { createTrackEdits } from './createTrackEdits';
import type { GraphCore } from './GraphCore';
import type { GraphInput, GraphState } from './GraphState';
import { graphSceneOf } from './graphSceneOf';

export type GraphEditor = ReturnType<typeof createGraphEditor>;

/** The headless half of a graph: what its buttons, keys and pointers do to a track that somebody else keeps. */
export function createGraphEditor(input: GraphInput) {
  const store = createStore<GraphState>(() => ({ view: 'curve', isSmoothing: false, window: null, edit: null }));
  const core: GraphCore = { store, input, scene: () => graphSceneOf(core.input, store.getState()) };
  const edits = createTrackEdits(core);
  const gestures = createPlotGestures(core, edits);

  /** Ends whatever is in somebody's hand, and takes back what it did. Tells whether there was anything. */
  function cancelGestures(): boolean {
    const hasDropped = gestures.drop();
    return edits.close(false) || hasDropped;
  }

  return {
    store,
    edits,
    gestures,
    cancelGestures,

    /** Must get every new value of the owner. */
    follow(next: GraphInput) {
      const { disabled } = core.input;
      core.input = next;
      if (next.disabled && !disabled) cancelGestures();
      edits.follow();
    },

    /** Ends all editing, until the owner gives values again. */
    disable() {
      this.follow({ ...core.input, disabled: true });
    },

    showView(view: GraphState['view']) {
      cancelGestures();
      store.setState({ view });
    },

    /** Goes to the next segment or back to the last, with the playhead in its middle. */
    stepSegment(step: 1 | -1) {
      cancelGestures();
      const { keys, segment } = core.scene();
      const [first, second] = [keys[segment + step], keys[segment + step + 1]];
      if (!first || !second) return;
      core.input.onSelect(first.id);
      core.input.onTime((first.time + second.time) / 2);
    },
  };
}
