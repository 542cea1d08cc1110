import { restValue } from '../keyframes/restValue';
import { trackEntries } from '../keyframes/trackEntries';
import { type AnimationProject, animatableProperties, type Layer } from '../project/AnimationProject';
import { forEachProperty } from '../project/forEachProperty';
import { listAllLayers, withEachLayer } from '../project/projectLayers';
import { storableValue } from './fileLayerRanges';

/** The project with every value held within what its file can have; mostly itself. With one beyond, nothing could read it any more. */
export function heldInRanges(project: AnimationProject): AnimationProject {
  if (listAllLayers(project).every(isHeld)) return project;
  return withEachLayer(project, (layer) => (isHeld(layer) ? layer : heldLayer(layer)));
}

/** A layer never changes in place, so it has to be looked through only once. */
function isHeld(layer: Layer): boolean {
  if (heldLayers.has(layer)) return true;
  const isWithin = animatableProperties.every((property) => {
    const isStorable = (value: number) => storableValue(property, value) === value;
    return (
      isStorable(restValue(layer, property)) && (layer.tracks[property] ?? []).every(({ value }) => isStorable(value))
    );
  });
  if (isWithin) heldLayers.add(layer);
  return isWithin;
}

const heldLayers = new WeakSet<Layer>();

function heldLayer(layer: Layer): Layer {
  const tracks = trackEntries(layer).map(([property, track]) => [
    property,
    track.map((key) => ({ ...key, value: storableValue(property, key.value) })),
  ]);
  return {
    ...layer,
    ...forEachProperty((property) => storableValue(property, restValue(layer, property))),
    tracks: Object.fromEntries(tracks),
  };
}
