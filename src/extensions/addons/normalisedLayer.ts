import { createProject, type Layer, parseProjectFile, type Track } from '#animation/document';

/**
 * A layer as a project's file may have it, in a composition of this many seconds. Its ids follow from their places,
 * so that the same layer is always the same text. Files may carry more in vertices and keys than projects know; that stays behind,
 * since plugins, the assistant and the community refuse a project with it.
 */
export function normalisedLayer(layer: object, id: string, duration: number): Layer {
  const file = { ...createProject('Plugin shape'), duration, layers: [layer] };
  const [read] = parseProjectFile(JSON.stringify(file)).layers;
  const effects = read.effects?.map((effect, k) => ({
    ...effect,
    id: `effect-${k}`,
    tracks: withPlacesAsIds(effect.tracks),
  }));
  return { ...read, ...outlineOf(read), id, tracks: withPlacesAsIds(read.tracks), ...(effects && { effects }) };
}

const outlineFields = [
  ...['points', 'x', 'y', 'inX', 'inY', 'outX', 'outY', 'subpaths', 'closed'],
  ...['clips', 'width', 'height', 'shapes', 'contours', 'fillRule'],
];

function outlineOf({ points, subpaths, clips }: Layer): Pick<Layer, 'points' | 'subpaths' | 'clips'> {
  return JSON.parse(JSON.stringify({ points, subpaths, clips }, outlineFields));
}

function withPlacesAsIds<Tracks extends Layer['tracks'] | Readonly<Record<string, Track>>>(tracks: Tracks): Tracks {
  const named = Object.entries(tracks).map(([name, track]: [string, Track]) => [
    name,
    track.map(({ time, value, easing, bezier }, k) => ({
      ...{ id: `${name}-${k}`, time, value, easing },
      ...(bezier && { bezier }),
    })),
  ]);
  return Object.fromEntries(named);
}
