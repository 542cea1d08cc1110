import { type Layer, motionKind } from '#animation/document';

/** The layer without its ready motions. What is put somewhere has to stand there at rest, and not on the way of an entrance. */
export function atRest(layer: Layer): Layer {
  const tracks = Object.entries(layer.tracks).filter(([, track]) => !track.every(motionKind));
  return { ...layer, tracks: Object.fromEntries(tracks) };
}
