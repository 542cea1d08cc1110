import type { Editor } from '../Editor';

/** Whoever opens a panel wants to see it: an enlarged canvas gives its room back. The result ends that. */
export function showOpenedPanels({ store }: Editor): () => void {
  return store.subscribe(({ expanded, activePanel, effectsOpen }, before) => {
    const isOpened = activePanel !== before.activePanel || effectsOpen !== before.effectsOpen;
    if (expanded && isOpened) store.setState({ expanded: false });
  });
}
