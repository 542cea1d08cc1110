import {
  type CompositionFrame,
  createProject,
  inStrictForm,
  insertLibraryShape,
  type Layer,
  placedLayerCopy,
  timeOfLayers,
} from '#animation/document';
import { cutName, generateId } from '#basics';
import { translate } from '#platform';
import { type AddonPack, type AddonShape, parseAddonPack } from './AddonPack';

/** A new layer of a packed shape in the middle of the composition, its animation as long as that. It is not added to the composition. */
export function addonShapeLayer(shape: AddonShape, view: CompositionFrame): Layer {
  if (shape.shapeId !== undefined) return { ...insertLibraryShape(shape.shapeId, view), name: shape.name };
  if (!shape.layer) throw new Error('В дополнении отсутствует фигура.');
  const { layer } = shape;
  const factor = view.duration / (shape.duration ?? timeOfLayers([layer]));
  const [byX, byY] = [view.width / 2 - layer.x, view.height / 2 - layer.y];
  const placed = placedLayerCopy(layer, view, byX, byY, (time) => time * factor);
  return { ...placed, name: shape.name, visible: true, locked: false };
}

/** Stands for the user's name in packs that are made here, and is translated where it shows. */
export const userAuthor = 'Вы';

/** A pack with one layer, as it can be saved and published. */
export function createUserAddon(layer: Layer, view: Pick<CompositionFrame, 'duration'>): AddonPack {
  const name = cutName(layer.name.trim(), 80) || 'Моё дополнение';
  // Only in the composition that it comes from did the layer have to be gone at exactly its end.
  const { exclusiveEnd: _, ...packed } = inStrictForm({ ...createProject(), layers: [layer] }).layers[0];
  const pack = {
    schemaVersion: 1,
    metadata: {
      id: `user-${generateId()}`,
      name,
      description: translate('Фигура «{name}» с редактируемыми параметрами и анимацией.', { name }),
      author: userAuthor,
      version: '1.0.0',
    },
    shapes: [{ id: 'shape', name, layer: packed, duration: view.duration }],
    effectPresets: layer.effects?.length
      ? [{ id: 'effects', name: cutName(`${name} · эффекты`, 80), effects: layer.effects }]
      : [],
    motionPresets: [],
  };
  return parseAddonPack(JSON.stringify(pack));
}
