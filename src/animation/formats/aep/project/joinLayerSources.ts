/*
 * Looks up the item behind each layer by its identifier and fills in what the layer itself leaves
 * open. This needs the complete lists of compositions and footage, as a layer may show a
 * composition that comes later in the file. The input isn't changed.
 */
import { failAep } from '../container/failAep';
import type { AepCompositionData, AepFootageData, AepLayerData } from './AepProjectData';
import { inSourcePixels } from './inSourcePixels';

/** Gives each layer what it takes from the item that it shows: its type, its name and the size that its points are shares of. */
export function joinLayerSources(
  compositions: readonly AepCompositionData[],
  footage: readonly AepFootageData[],
): AepCompositionData[] {
  const compositionsById = new Map(compositions.map((composition) => [composition.id, composition]));
  const footageById = new Map(footage.map((item) => [item.id, item]));

  function joinLayer(layer: AepLayerData, around: AepCompositionData): AepLayerData {
    const composition = compositionsById.get(layer.sourceId);
    const item = footageById.get(layer.sourceId);
    // A composition goes before footage with the same identifier. Without either, the type stays
    // unknown and the name becomes, for example, "Layer 7".
    const source = composition ?? item;
    const sourceType = composition ? 'composition' : item && (item.type === 'solid' ? 'solid' : 'footage');
    return {
      ...layer,
      type: layer.type === 'unknown' ? (sourceType ?? 'unknown') : layer.type,
      name: layer.name || source?.name || `Layer ${layer.id}`,
      properties: layer.properties.map((property) => inSourcePixels(property, source, around)),
    };
  }

  return compositions.map((composition) => {
    const { layers } = composition;
    // Parents and mattes refer to layers by identifier, so two layers sharing one would make these
    // references ambiguous.
    if (new Set(layers.map(({ id }) => id)).size < layers.length) failAep('Duplicate layer identifiers.');
    return { ...composition, layers: layers.map((layer) => joinLayer(layer, composition)) };
  });
}
