import type { EditorState } from '#design/editor';

/** Narrow windows have no room for rulers. */
export function showsRulers({ showRulers }: Pick<EditorState, 'showRulers'>): boolean {
  return showRulers && !(globalThis.innerWidth < 768);
}
