import { type AnimationProject, type Layer, listAllLayers } from '#animation/document';
import { sharedLimits } from '../checks/sharedLimits';
import { replacePictures } from './replacePictures';

/** Refuses a project with more different pictures than one that is shared may have, unless it had as many `before`: each is a transfer of its own for everybody. */
export function checkPictureCount(project: AnimationProject, before?: AnimationProject): void {
  const count = countPictures(project);
  if (count <= sharedLimits.pictures || (before && count <= countPictures(before))) return;
  throw new Error('В совместном проекте может быть до 512 разных изображений. Удалите лишние.', {
    cause: `изображений: ${count}`,
  });
}

function countPictures(project: AnimationProject): number {
  const pictures = listAllLayers(project).map(picturesOf);
  const most = pictures.reduce((sum, { length }) => sum + length, 0);
  return most <= sharedLimits.pictures ? most : new Set(pictures.flat()).size;
}

/** A layer never changes in place, so it has to be looked through only once. */
function picturesOf(layer: Layer): readonly string[] {
  if (!layer.image && !layer.svg) return [];
  const known = layerPictures.get(layer);
  if (known) return known;
  const pictures = new Set<string>();
  replacePictures(layer, (text) => {
    pictures.add(text);
    return text;
  });
  layerPictures.set(layer, [...pictures]);
  return [...pictures];
}

const layerPictures = new WeakMap<Layer, readonly string[]>();
