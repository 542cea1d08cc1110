import { isDeepEqual } from '#basics';
import type { Editor } from '#design/editor';

/** A design with all steps that can be taken back or done again. */
export interface OpenDesign {
  readonly editor: Editor;
  /** As it was last read or saved. */
  readonly file: Uint8Array;
  /** What its editor knows of the canvas. */
  readonly place: BoardPlace;
}

export interface BoardPlace {
  board: HTMLCanvasElement | undefined;
  /** Half of it, by a panel. */
  isCovered: boolean;
}

/** The one from which somebody went on to its animation, for as long as the page lives or another one is opened. */
let left: { readonly id: string; readonly design: OpenDesign } | undefined;

export function leaveDesign(id: string, design: OpenDesign): void {
  takeDesignLeft('');
  left = { id, design };
}

/** Whether it goes on as it was, without being read. */
export function isLeftOpen(id: string, file: Uint8Array): boolean {
  return left?.id === id && isDeepEqual(left.design.file, file);
}

export function takeDesignLeft(id: string): OpenDesign | undefined {
  const known = left;
  left = undefined;
  if (known && known.id !== id) release(known.design.editor);
  return known?.id === id ? known.design : undefined;
}

export function release(editor: Editor): void {
  editor.releaseGraphResources();
  editor.dispose();
}
