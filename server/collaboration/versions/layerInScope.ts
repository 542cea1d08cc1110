import {
  type AnimatableProperty,
  type AnimationProject,
  compositionAsProject,
  type Layer,
  storeCompositionView,
} from '#animation/document';

/** What a variant is about: a layer of one composition, or one of its properties. */
export interface VariantScope {
  /** None is the main composition. */
  compositionId?: string | null | undefined;
  layerId: string;
  property?: AnimatableProperty | undefined;
}

/** The composition of the scope in the shape of a project, if it still exists. */
export function compositionInScope(
  project: AnimationProject,
  { compositionId }: VariantScope,
): AnimationProject | undefined {
  const exists = !compositionId || project.compositions?.some(({ id }) => id === compositionId);
  return exists ? compositionAsProject(project, compositionId ?? null) : undefined;
}

export function layerInScope(project: AnimationProject, scope: VariantScope): Layer | undefined {
  return compositionInScope(project, scope)?.layers.find(({ id }) => id === scope.layerId);
}

/** The project with what was saved of a layer in the place of what the layer is now. */
export function withSavedLayer(project: AnimationProject, scope: VariantScope, saved: Layer): AnimationProject {
  const composition = compositionInScope(project, scope);
  if (!composition) return project;
  const layers = composition.layers.map((layer) => (layer.id === scope.layerId ? merged(layer, saved, scope) : layer));
  return storeCompositionView(project, { ...composition, layers }, scope.compositionId ?? null);
}

function merged(layer: Layer, saved: Layer, { property }: VariantScope): Layer {
  if (!property) return { ...saved, id: layer.id };
  const { [property]: _, ...tracks } = layer.tracks;
  const track = saved.tracks[property];
  return { ...layer, [property]: saved[property], tracks: { ...tracks, ...(track && { [property]: track }) } };
}
