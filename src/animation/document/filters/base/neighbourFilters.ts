import type { EffectFilter } from '../EffectFilter';
import { filterBasePrologue, filterMarkup, filterRgbTransfer } from '../filterBlocks';

const svg = filterMarkup(5);

/**
 * Effects that compare each pixel of the frame with those beside it. `feConvolveMatrix` would take several times as long,
 * and means pixels of the layer in one browser, pixels of the screen in the others.
 */
export const neighbourFilters: Record<string, EffectFilter> = {
  sharpen: {
    hasFramePixels: true,
    primitives({ numbers }, { framePixel: [x, y] }) {
      const strength = (4 * numbers.amount) / 100;
      return (
        filterBasePrologue +
        neighbour(x, 0, 'left') +
        neighbour(-x, 0, 'right') +
        neighbour(0, y, 'upper') +
        neighbour(0, -y, 'lower') +
        sum('left', 0.5, 'right', 0.5, 'row') +
        sum('upper', 0.5, 'lower', 0.5, 'column') +
        sum('row', 0.5, 'column', 0.5, 'around') +
        sum('base', 1 + strength, 'around', -strength, 'sharp') +
        '<feComposite in2="SourceAlpha" operator="in"/>'
      );
    },
  },
  /** What is darker than the pixels below and to the right of it gets darker still, as if light came from there. */
  emboss: {
    workingMargin: (_, framePixel) => Math.max(...framePixel),
    hasFramePixels: true,
    primitives({ numbers }, { framePixel: [x, y] }) {
      const depth = numbers.amount / 100;
      const slope = 1.5 * depth;
      return (
        filterBasePrologue +
        neighbour(x, y, 'upper') +
        neighbour(-x, -y, 'lower') +
        // Results can't be negative, so slopes lie around the middle grey.
        filterRgbTransfer('type="table" tableValues="1 0"') +
        svg`<feComposite in2="upper" operator="arithmetic" k2="${slope}" k3="${slope}" k4="${0.5 - slope}" result="slopes"/>` +
        svg`<feComposite in="base" in2="slopes" operator="arithmetic" k2="1" k3="2" k4="${depth / 4 - 1}"/>` +
        '<feComposite in2="SourceAlpha" operator="in"/>'
      );
    },
  },
};

/** The layer's colours, moved so that each pixel gets those of a neighbour. A little more than one pixel, since Firefox rounds down. */
function neighbour(x: number, y: number, result: string): string {
  return svg`<feOffset in="base" dx="${1.01 * x}" dy="${1.01 * y}" result="${result}"/>`;
}

function sum(a: string, shareA: number, b: string, shareB: number, result: string): string {
  return svg`<feComposite in="${a}" in2="${b}" operator="arithmetic" k2="${shareA}" k3="${shareB}" result="${result}"/>`;
}
