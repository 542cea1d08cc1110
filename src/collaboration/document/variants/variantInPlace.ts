import {
  type AnimatableProperty,
  type AnimationProject,
  type Layer,
  timeOfLayers,
  withDuration,
  withProperty,
} from '#animation/document';
import { compositionAt } from '../compositionAt';

/** What a variant is about: a layer, or one of its properties. */
export interface VariantScope {
  /** None is the main composition. */
  readonly compositionId?: string | null | undefined;
  readonly layerId: string;
  readonly property?: AnimatableProperty | undefined;
}

/** The variant's composition, in the shape of a project, with what was saved of its layer in the place of what that is now; nothing once the layer is gone. */
export function variantInPlace(
  project: AnimationProject,
  { compositionId, layerId, property }: VariantScope,
  saved: Layer,
): AnimationProject | undefined {
  const composition = compositionAt(project, compositionId);
  if (!composition?.layers.some(({ id }) => id === layerId)) return undefined;
  const fitting = withinTime(saved, composition);
  const inPlace = (layer: Layer) => (property ? withProperty(layer, property, fitting) : { ...fitting, id: layerId });
  return { ...composition, layers: composition.layers.map((layer) => (layer.id === layerId ? inPlace(layer) : layer)) };
}

/** The layer as it would be now had it been there when the composition became shorter. */
function withinTime(saved: Layer, composition: AnimationProject): Layer {
  const duration = timeOfLayers([saved]);
  if (duration <= composition.duration) return saved;
  const [fitting] = withDuration(
    { ...composition, duration, layers: [saved] },
    composition,
    composition,
    'stay',
  ).layers;
  return fitting;
}
