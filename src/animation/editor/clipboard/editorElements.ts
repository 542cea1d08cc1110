import type { Editor } from '../Editor';

/** The editor's screen, while it is in the page. An embedded editor stands above another one. */
export function editorRoot({ state }: Editor): HTMLElement | null {
  return document.querySelector(`[data-workspace-layout]${state.isEmbedded ? '[data-embedded]' : ''}`);
}

/** The area around the composition, which takes the focus for copying and pasting. */
export function canvasArea(editor: Editor): HTMLElement | null {
  return editorRoot(editor)?.querySelector<HTMLElement>('[data-edits="canvas"]') ?? null;
}
