import type { AnimationEditorState } from '../../AnimationEditorState';
import { canvasTools } from '../../canvas/tools/canvasTools';

/** The tool that the dock, or the host shell's toolbar in its place, shows as the active one; empty when it is none of theirs. */
export function activeToolOf(
  { openSheet, activePanel, tool, expanded }: AnimationEditorState,
  isTimelineShown = true,
): 'shapes' | 'effects' | 'pen' | 'movement' | '' {
  if (openSheet === 'shapes') return 'shapes';
  const panel = activePanel === 'effects' ? 'effects' : canvasTools[tool].dockItem;
  if (panel === 'movement' && !isTimelineShown) return '';
  // The enlarged canvas hides the panels, and their tools bring them back.
  return !panel || (expanded && panel !== 'pen') ? '' : panel;
}
