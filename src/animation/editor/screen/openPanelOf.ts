import type { EditorPanel, EditorState } from '../EditorState';

/** The panel that has the room below the canvas when there is only room for one. */
export function openPanelOf({
  effectsOpen,
  activePanel,
}: Pick<EditorState, 'effectsOpen' | 'activePanel'>): EditorPanel | 'effects' {
  return effectsOpen ? 'effects' : (activePanel ?? 'timeline');
}
