import type { Editor } from './Editor';

/** Tells the window what the panels and the host shell listen for. */
export function fireEditorEvent({ services }: Editor, type: string, detail?: object): void {
  services.events.dispatchEvent(new CustomEvent(type, { detail }));
}
