import type { Editor } from '../Editor';

/** Whoever opens a panel wants to see it: an enlarged canvas gives its room back. The result ends that. */
export function showOpenedPanels({ store }: Editor): () => void {
  return store.subscribe(({ expanded, activePanel }, before) => {
    if (expanded && activePanel !== before.activePanel) store.setState({ expanded: false });
  });
}
