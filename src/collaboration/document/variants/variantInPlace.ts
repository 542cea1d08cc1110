import {
  type AnimatableProperty,
  type AnimationProject,
  compositionAsProject,
  type Layer,
  offsetLayers,
  storeCompositionView,
  timeOfLayers,
  withDuration,
  withProperty,
} from '#animation/document';
import { rootComposition } from '../CollaborationDocument';
import { shiftBetween } from '../changes/shiftBetween';
import { compositionAt } from '../compositionAt';
import { toCollaborationDocument } from '../toCollaborationDocument';

/** What a variant is about: a layer, or one of its properties. */
export interface VariantScope {
  /** None is the main composition. */
  readonly compositionId?: string | null | undefined;
  readonly layerId: string;
  readonly property?: AnimatableProperty | undefined;
}

/** The project with what was saved of the variant's layer in the place of what that is now; nothing once the layer is gone. */
export function variantInPlace(
  project: AnimationProject,
  scope: VariantScope,
  saved: Layer,
): AnimationProject | undefined {
  const { layerId, property } = scope;
  const home = variantHome(project, scope);
  const view = compositionAsProject(project, home);
  if (!view.layers.some(({ id }) => id === layerId)) return undefined;
  const fitting = withinTime(broughtTo(project, home, scope, saved), view);
  const inPlace = (layer: Layer) => (property ? withProperty(layer, property, fitting) : { ...fitting, id: layerId });
  const layers = view.layers.map((layer) => (layer.id === layerId ? inPlace(layer) : layer));
  return storeCompositionView(project, { ...view, layers }, home);
}

/** The composition in which the variant's layer lies, or lay before it was deleted. It may have been grouped since. Null is the main one. */
export function variantHome(project: AnimationProject, { compositionId, layerId }: VariantScope): string | null {
  const named = compositionId ?? null;
  const homes = [named, null, ...(project.compositions ?? []).map(({ id }) => id)];
  const found = homes.find((id) => compositionAt(project, id)?.layers.some((layer) => layer.id === layerId));
  return found === undefined ? named : found;
}

/** The layer where it stood on the stage when it was saved: in a group, places may count from another corner. */
function broughtTo(project: AnimationProject, home: string | null, { compositionId }: VariantScope, saved: Layer) {
  const named = compositionId ?? null;
  if (home === named || !compositionAt(project, named)) return saved;
  const document = toCollaborationDocument(project);
  const { x, y } = shiftBetween([document, named ?? rootComposition], [document, home ?? rootComposition]);
  const [brought] = offsetLayers([saved], [x, y]);
  return brought;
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
