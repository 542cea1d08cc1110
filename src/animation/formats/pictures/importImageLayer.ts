import { type AnimationProject, createLayer, snapToFrame, validateProjectImages } from '#animation/document';
import { cutName } from '#basics';
import { fileTitle, translate } from '#platform';
import { embedPicture } from './embedPicture';

interface ImageImportOptions {
  /** Where the layer begins, in seconds. */
  time?: number;
  /** The whole project that the picture has to fit into. */
  budgetProject?: AnimationProject;
  /** Of the picture; by default what an image layer can hold. */
  mostBytes?: number;
}

/** A new layer with the picture in the middle of the composition, which it fills by 85 % at most. It is not added to the composition. */
export async function importImageLayer(
  file: File,
  view: AnimationProject,
  { time = 0, budgetProject = view, mostBytes }: ImageImportOptions = {},
) {
  const image = await embedPicture(file, mostBytes);
  const { width, height, fps, duration } = view;
  const fit = Math.min(1, (0.85 * width) / image.width, (0.85 * height) / image.height);
  const layer = createLayer('rectangle', view, {
    name: cutName(fileTitle(file), 100) || translate('Изображение'),
    width: image.width * fit,
    height: image.height * fit,
    fill: 'none',
    stroke: 'none',
    strokeWidth: 0,
    cornerRadius: 0,
    inPoint: snapToFrame(time, fps, Math.max(0, duration - 1 / fps)),
    image,
  });
  validateProjectImages({ ...budgetProject, layers: [...budgetProject.layers, layer] });
  return layer;
}
