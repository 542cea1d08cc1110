import type { AnimationProject } from '../project/AnimationProject';
import { listAllLayers } from '../project/projectLayers';
import { projectLimits } from './projectLimits';
import { beyondFile } from './projectSize';
import { validateLayerMedia } from './validateLayerMedia';

/** Checks every layer's picture and that all of them together stay within their limit. */
export function validateProjectMedia(project: AnimationProject): void {
  let characters = 0;
  for (const layer of listAllLayers(project)) {
    validateLayerMedia(layer);
    characters += layer.image?.source.length ?? 0;
  }
  if (characters > projectLimits.bytes)
    throw new Error('Изображения превышают лимит проекта 8 МБ.', { cause: beyondFile(characters) });
}
