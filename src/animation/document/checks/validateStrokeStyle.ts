import { isNumberWithin } from '#basics';
import { validatePreservedSvg } from '../artwork/validatePreservedSvg';
import type { Layer } from '../project/AnimationProject';
import { validateLayerGradient } from './validateLayerGradient';

/** Checks what a layer is painted with: its preserved artwork, its gradients and the form of its stroke. */
export function validateStrokeStyle(layer: Layer): void {
  const { svg, fillGradient, strokeGradient, strokeLinecap, strokeLinejoin, strokeMiterlimit } = layer;
  if (svg !== undefined) {
    if (layer.kind !== 'rectangle' || layer.image || layer.compositionId)
      throw new Error('Preserved SVG must be a standalone SVG layer.');
    validatePreservedSvg(svg);
  }
  if (fillGradient !== undefined) validateLayerGradient(fillGradient);
  if (strokeGradient !== undefined) validateLayerGradient(strokeGradient);
  if (strokeLinecap !== undefined && !linecaps.has(strokeLinecap)) throw new Error('Invalid stroke cap.');
  if (strokeLinejoin !== undefined && !linejoins.has(strokeLinejoin)) throw new Error('Invalid stroke join.');
  if (strokeMiterlimit !== undefined && !isNumberWithin(strokeMiterlimit, 1, 1000))
    throw new Error('Invalid stroke miter limit.');
}

const linecaps = new Set<unknown>(['butt', 'round', 'square']);
const linejoins = new Set<unknown>(['miter', 'round', 'bevel']);
