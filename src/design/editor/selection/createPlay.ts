/*
 * Switches the design between editing and running by setting `play` in the state to an object or
 * to null, and raises its `revision` for a restart, which a replaced graph also causes.
 */
import type { EditorContext } from '../core/EditorContext';

/** Runs the design in place of its editing. */
export function createPlay(context: EditorContext) {
  const { store, events, requestRepaint } = context;

  function startPlay(): void {
    // Starting again while it runs would put the revision back to 0.
    if (context.state.play) return;
    store.setState({ play: { revision: 0 }, hoveredNodeId: null });
    requestRepaint();
  }

  function stopPlay(): void {
    if (!context.state.play) return;
    store.setState({ play: null });
    requestRepaint();
  }

  function resetPlay(): void {
    const { play } = context.state;
    if (play) store.setState({ play: { revision: play.revision + 1 } });
  }
  events.on('graph:replaced', resetPlay);

  return { startPlay, stopPlay, togglePlay: () => (context.state.play ? stopPlay() : startPlay()), resetPlay };
}
