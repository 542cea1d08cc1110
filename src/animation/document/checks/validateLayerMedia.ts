import { validateEmbeddedImage } from '../pictures/validateEmbeddedImage';
import type { Layer } from '../project/AnimationProject';

/** Checks a layer's picture and that a picture and a rounded viewport stand only on layers that can show them. */
export function validateLayerMedia(layer: Layer): void {
  const { clipToRoundedBounds, image, svg, compositionId } = layer;
  if (clipToRoundedBounds !== undefined) {
    const hasViewport = compositionId || image || svg;
    if (typeof clipToRoundedBounds !== 'boolean' || !hasViewport)
      throw new Error('Скруглённый viewport доступен только композиции или изображению.');
  }
  if (image === undefined) return;
  const hasOutline = layer.points?.length !== 0 || layer.subpaths?.length;
  if (layer.kind !== 'rectangle' || compositionId || hasOutline)
    throw new Error('Изображение должно быть отдельным прямоугольным слоем.');
  validateEmbeddedImage(image);
}
