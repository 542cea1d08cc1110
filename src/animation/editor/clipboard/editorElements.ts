/** The editor's screen, while it is in the page. */
export function editorRoot(): HTMLElement | null {
  return document.querySelector('[data-workspace-layout]');
}

/** The area around the composition, which takes the focus for copying and pasting. */
export function canvasArea(): HTMLElement | null {
  return document.querySelector('[data-workspace-layout] [data-edits="canvas"]');
}
