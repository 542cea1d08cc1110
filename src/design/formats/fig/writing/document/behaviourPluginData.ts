/*
 * Builds new plugin data for each node whose entries hold a behaviour, with property ids replaced
 * by the text of their guids. It reads propertyIdToGuid, so the properties must have their guids
 * by then; prepareFigWrite sees to that order and puts the result into the context as
 * pluginDataOverrides.
 */
import {
  type ComponentBehaviour,
  NodeMetadataKeys,
  type PluginDataEntry,
  readEngineMetadata,
  writeEngineMetadata,
} from '#design/scene';
import { guidToString } from '../../identifiers/figGuid';
import type { FigWriteContext } from '../FigWriteContext';

/** The plugin data of components whose behaviour names properties, with the names that these have in the file. */
export function behaviourPluginDataOverrides({
  graph,
  propertyIdToGuid,
}: FigWriteContext): ReadonlyMap<string, readonly PluginDataEntry[]> {
  const nameOf = (id: string) => {
    const guid = propertyIdToGuid.get(id);
    // An id that got no guid stays as it is.
    return guid ? guidToString(guid) : id;
  };
  const overrides = new Map<string, readonly PluginDataEntry[]>();
  for (const { id, pluginData } of graph.getAllNodes()) {
    const behaviour = readEngineMetadata(pluginData, NodeMetadataKeys.behaviour);
    if (behaviour)
      overrides.set(id, writeEngineMetadata(pluginData, NodeMetadataKeys.behaviour, renamed(behaviour, nameOf)));
  }
  return overrides;
}

function renamed(behaviour: ComponentBehaviour, nameOf: (id: string) => string): ComponentBehaviour {
  // Booleans and texts hold objects with a propertyId, while parts map a name straight to an id
  // and states are one optional object. Names and all other fields are kept.
  const renameEach = <Part extends { propertyId: string }>(parts: Record<string, Part>): Record<string, Part> =>
    Object.fromEntries(
      Object.entries(parts).map(([name, part]) => [name, { ...part, propertyId: nameOf(part.propertyId) }]),
    );
  const { booleans, texts, parts, states } = behaviour;
  return {
    ...behaviour,
    booleans: renameEach(booleans),
    texts: renameEach(texts),
    parts: Object.fromEntries(Object.entries(parts).map(([name, id]) => [name, nameOf(id)])),
    ...(states && { states: { ...states, propertyId: nameOf(states.propertyId) } }),
  };
}
