import { type AnimationProject, type Layer, timeOfLayers, withProperty } from '#animation/document';
import { propertyLabel } from '#animation/timeline';
import { sameJson } from '#basics';
import { compositionAt } from '#collaboration/document';
import { translate } from '#platform';
import type { OpenedVariant } from '../panel/CollaborationRecords';

/** The variant's layer in its composition, alone there, and with all of its time if the composition has become shorter since. */
export function variantToEdit({ name, scope, savedLayer }: OpenedVariant, project: AnimationProject): AnimationProject {
  const home = compositionAt(project, scope.compositionId) ?? project;
  const layers = [savedLayer];
  return { ...home, title: name, duration: Math.max(home.duration, timeOfLayers(layers)), layers };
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
