import { createProject, inStrictForm, type Layer, readBack, type Track } from '#animation/document';

/**
 * A layer as a project's file may have it, in a composition of this many seconds. Its ids follow from their places,
 * so that the same layer is always the same text.
 */
export function normalisedLayer(layer: object, id: string, duration: number): Layer {
  const file = { ...createProject('Plugin shape'), duration, layers: [layer as Layer] };
  const [read] = inStrictForm(readBack(file)).layers;
  const effects = read.effects?.map((effect, k) => ({
    ...effect,
    id: `effect-${k}`,
    tracks: withPlacesAsIds(effect.tracks),
  }));
  return { ...read, id, tracks: withPlacesAsIds(read.tracks), ...(effects && { effects }) };
}

function withPlacesAsIds<Tracks extends Layer['tracks'] | Readonly<Record<string, Track>>>(tracks: Tracks): Tracks {
  const named = Object.entries(tracks).map(([name, track]: [string, Track]) => [
    name,
    track.map((key, k) => ({ ...key, id: `${name}-${k}` })),
  ]);
  return Object.fromEntries(named);
}
