import type { AnimatableProperty, AnimationProject, Layer } from '#animation/document';
import { propertyLabel, sameJson, translate } from '#platform';
import { compositionAt } from '../comments/CommentView';
import type { OpenedVariant } from '../panel/CollaborationRecords';

/** The variant's composition as it would be with the variant in its layer's place. */
export function variantInPlace({ scope, savedLayer }: OpenedVariant, project: AnimationProject): AnimationProject {
  const composition = compositionAt(project, scope.compositionId);
  if (!composition?.layers.some(({ id }) => id === scope.layerId))
    throw new Error('Слой удалён. Вариант сохранён в истории.');
  const { property } = scope;
  const inPlace = (layer: Layer) =>
    property ? withProperty(layer, property, savedLayer) : { ...savedLayer, id: layer.id };
  return {
    ...composition,
    layers: composition.layers.map((layer) => (layer.id === scope.layerId ? inPlace(layer) : layer)),
  };
}

/** The variant's layer in its composition, alone there. */
export function variantToEdit({ name, scope, savedLayer }: OpenedVariant, project: AnimationProject): AnimationProject {
  return { ...(compositionAt(project, scope.compositionId) ?? project), title: name, layers: [savedLayer] };
}

/** The edited layer of a variant, which may differ from the opened one only in what the variant is about. */
export function editedLayer(
  { scope, savedLayer }: OpenedVariant,
  opened: AnimationProject,
  edited: AnimationProject,
): Layer {
  const layer = edited.layers.find(({ id }) => id === scope.layerId);
  const isSameFrame = fixedFields.every((field) => sameJson(edited[field], opened[field]));
  if (!layer || edited.layers.length !== 1 || !isSameFrame)
    throw new Error('В варианте редактируйте выбранный слой. Структуру композиций изменяйте в основном проекте.');
  const { property } = scope;
  if (property && !sameJson(withProperty(layer, property, savedLayer), withProperty(savedLayer, property, savedLayer)))
    throw new Error(
      translate(
        'В этом варианте сохраняется только свойство {property}. Отмените изменения других свойств перед сохранением.',
        { property: propertyLabel(property) },
      ),
    );
  return layer;
}

const fixedFields = ['id', 'title', 'width', 'height', 'fps', 'duration', 'background', 'compositions'] as const;

/** The layer with one property's value and keys taken from another one. */
function withProperty(layer: Layer, property: AnimatableProperty, source: Layer): Layer {
  const { [property]: _, ...tracks } = layer.tracks;
  const track = source.tracks[property];
  return { ...layer, [property]: source[property], tracks: { ...tracks, ...(track && { [property]: track }) } };
}
