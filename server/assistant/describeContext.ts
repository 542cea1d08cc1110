import type { z } from 'zod';
import type { aiContextSchema } from '#extensions/assistant';
import { withoutId } from './readPlan';

type Context = z.infer<typeof aiContextSchema>;
type Tracks = Context['document']['layers'][number]['effects'][number]['tracks'];

/** What a model reads of the open composition. It learns no ids of keys: no plan can name one, and they would be half of the text. */
export function describeContext({ document, ...context }: Context): string {
  const layers = document.layers.map(({ tracks, effects, ...layer }) => ({
    ...layer,
    tracks: withoutKeyIds(tracks),
    effects: effects.map((effect) => ({ ...effect, tracks: withoutKeyIds(effect.tracks) })),
  }));
  return JSON.stringify({ ...context, document: { ...document, layers } });
}

function withoutKeyIds(tracks: Partial<Tracks>): object {
  return Object.fromEntries(Object.entries(tracks).map(([name, keys = []]) => [name, keys.map(withoutId)]));
}
