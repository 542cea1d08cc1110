import type { Studio } from './Studio';

/** An event of the window. Those of the host shell carry a detail, which nobody has checked yet. */
export type WindowEvent = Event & { readonly detail?: unknown };

/** Listens to the window's events by their names; the result ends that. */
export function listen({ services }: Studio, reactions: Record<string, (event: WindowEvent) => unknown>): () => void {
  const { events } = services.surroundings;
  for (const [type, react] of Object.entries(reactions)) events.addEventListener(type, react);
  return () => {
    for (const [type, react] of Object.entries(reactions)) events.removeEventListener(type, react);
  };
}

/** The fields of an event's detail; none when it carries something else. */
export function detailOf({ detail }: WindowEvent): Record<string, unknown> {
  return typeof detail === 'object' && detail !== null ? { ...detail } : {};
}
