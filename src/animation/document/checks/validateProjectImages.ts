import { utf8Length } from '#basics';
import type { AnimationProject, CompositionFrame, Layer } from '../project/AnimationProject';
import { listAllLayers } from '../project/projectLayers';
import { projectLimits } from './projectLimits';
import { validateProjectMedia } from './validateProjectMedia';

/** Checks a project's pictures and, when it has any, that its whole text still fits into a project file. */
export function validateProjectImages(project: AnimationProject): void {
  validateProjectMedia(project);
  const layers = listAllLayers(project);
  if (!layers.some((layer) => layer.image)) return;
  const frames = JSON.stringify({ ...withoutLayers(project), compositions: project.compositions?.map(withoutLayers) });
  const size = layers.reduce((sum, layer) => sum + layerSize(layer) - 1, utf8Length(frames));
  if (size > projectLimits.bytes)
    throw new Error('Проект с изображениями превышает 8 МБ. Уменьшите размер или количество изображений.');
}

/** The composition with one character of JSON in the place of each layer. */
function withoutLayers(composition: CompositionFrame): object {
  return { ...composition, layers: composition.layers.map(() => 0) };
}

/** Bytes of the layer as compact JSON, written only once for each layer. Its picture, checked before, has one byte to a character. */
function layerSize(layer: Layer): number {
  const known = layerSizes.get(layer);
  if (known !== undefined) return known;
  const { image } = layer;
  const text = JSON.stringify(image ? { ...layer, image: { ...image, source: '' } } : layer);
  const size = utf8Length(text) + (image?.source.length ?? 0);
  layerSizes.set(layer, size);
  return size;
}

const layerSizes = new WeakMap<Layer, number>();
