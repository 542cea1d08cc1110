import type { EditorState } from '../../EditorState';

/** The tool that the dock, or the host shell's toolbar in its place, shows as the active one. */
export function activeToolOf({
  openSheet,
  activePanel,
  tool,
}: Pick<EditorState, 'openSheet' | 'activePanel' | 'tool'>): 'shapes' | 'effects' | 'pen' | 'movement' {
  if (openSheet === 'shapes') return 'shapes';
  if (activePanel === 'effects') return 'effects';
  return tool === 'pen' ? 'pen' : 'movement';
}
