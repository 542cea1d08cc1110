import { createStore } from 'zustand/vanilla';
import { createPlotGestures } from './createPlotGestures';
import { createTrackEdits } from './createTrackEdits';
import type { GraphCore } from './GraphCore';
import type { GraphOwner, GraphState } from './GraphState';
import { graphSceneOf } from './graphSceneOf';

export type GraphEditor = ReturnType<typeof createGraphEditor>;

/** The headless half of a graph: what its buttons, keys and pointers do to a track that somebody else keeps. */
export function createGraphEditor({ shown, time, ...operations }: GraphOwner) {
  /** Nobody edits a graph that isn't there yet, or is gone. */
  let isOpen = false;
  const store = createStore<GraphState>(() => ({ view: 'curve', keepsSmooth: false, window: null, edit: null }));
  const core: GraphCore = {
    store,
    get input() {
      const now = shown.getState();
      return { ...operations, ...now, disabled: now.disabled || !isOpen, time: time.now() };
    },
    scene: () => graphSceneOf(core.input, store.getState()),
  };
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
    scene: core.scene,

    /** Lets people edit, for as long as the owner does. The result ends that, and takes back what is in somebody's hand. */
    start(): () => void {
      isOpen = true;
      const stop = shown.subscribe(({ disabled }) => disabled && cancelGestures());
      return () => {
        stop();
        cancelGestures();
        isOpen = false;
      };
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
