import { EffectCatalog } from '../effects/EffectCatalog';
import { type AnimationProject, animatableProperties, type Layer } from '../project/AnimationProject';
import { layerFields } from '../project/layerFields';
import { listAllLayers } from '../project/projectLayers';

/** Whether this studio has a name for all that the layers of a project say. Others may come from a newer one, and may not show. */
export function isKnownThroughout(project: AnimationProject): boolean {
  return listAllLayers(project).every((layer) => {
    if (!knownLayers.has(layer) && isKnown(layer)) knownLayers.add(layer);
    return knownLayers.has(layer);
  });
}

/** A layer never changes in place, so it has to be looked through only once. */
const knownLayers = new WeakSet<Layer>();

function isKnown(layer: Layer): boolean {
  return (
    hasOnly(layer, fields) &&
    hasOnly(layer.tracks, properties) &&
    (layer.effects ?? []).every(({ type, params }) => hasOnly(params, parametersByType.get(type)))
  );
}

function hasOnly(record: object, names: ReadonlySet<string> | undefined): boolean {
  return names !== undefined && Object.keys(record).every((name) => names.has(name));
}

const fields = new Set<string>(layerFields);
const properties = new Set<string>(animatableProperties);
const parametersByType = new Map(
  EffectCatalog.map(({ type, parameters }) => [type, new Set(parameters.map(({ key }) => key))]),
);
