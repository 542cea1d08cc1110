/*
 * Tells which type a fill has and makes a fill of another type from it. A gradient decides the
 * type before the colour beneath it does, and that colour is kept when gradients change.
 */
import type { Layer, LayerGradient } from '#animation/document';
import { defaultColor, normalizeHexColor } from '#platform';
import { colorWithAlpha } from './colorAlpha';
import { convertGradientType } from './convertGradientType';
import type { FilledLayer } from './createDefaultGradient';
import type { FillType, LayerFill } from './FillEditEvent';
import { stopOpacity } from './sampleGradientAt';

export function fillTypeOf({ fill, fillGradient }: LayerFill): FillType {
  // "#ff000000" counts as solid, so an opacity of 0 doesn't take the colour's controls away.
  return fillGradient?.type ?? (isEmpty(fill) ? 'none' : 'solid');
}

/** The layer's own fill as one of another type. */
export function fillOfType(layer: FilledLayer & Pick<Layer, 'fillGradient'>, type: FillType): LayerFill {
  const { fill, fillGradient } = layer;
  const [first] = fillGradient?.stops ?? [];
  if (type === 'none') return { fill: 'none' };
  if (type !== 'solid') return fillWithGradient(fill, convertGradientType(layer, type));
  // A gradient leaves the colour of its first stop: "#ff0000" with opacity 0.5 becomes
  // "#ff000080". Without a gradient, "none" becomes the default colour.
  return { fill: first ? colorWithAlpha(first.color, stopOpacity(first)) : normalizeHexColor(fill) };
}

/** Below the gradient stays a colour, also where there was none. */
export function fillWithGradient(fill: string, fillGradient: LayerGradient): LayerFill {
  return { fill: isEmpty(fill) ? defaultColor : fill, fillGradient };
}

function isEmpty(fill: string): boolean {
  return /^(?:none|transparent)$/i.test(fill);
}
