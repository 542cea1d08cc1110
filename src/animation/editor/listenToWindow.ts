import type { Editor } from './Editor';

/** Reacts to the window's events by their names; with `isFirst` before everybody else. The result ends that. */
export function listenToWindow(
  { services }: Editor,
  reactions: Record<string, (event: Event) => unknown>,
  isFirst = false,
): () => void {
  const { events } = services;
  // Node knows only this form when it removes a listener.
  const options = { capture: isFirst };
  for (const [type, react] of Object.entries(reactions)) events.addEventListener(type, react, options);
  return () => {
    for (const [type, react] of Object.entries(reactions)) events.removeEventListener(type, react, options);
  };
}
