import type { EffectFilters } from '../EffectFilter';
import { filterAlphaEpilogue, filterBasePrologue, filterMarkup } from '../filterBlocks';

/**
 * Compares what lies above left of each point with what lies below right of it, a pixel of the layer away. Where that is less than a pixel
 * of the picture, it looks as far as one, and the relief is as much fainter.
 */
export const emboss: EffectFilters['emboss'] = {
  isNeutral: ({ numbers }) => numbers.amount === 0,
  seesPixel: true,
  primitives({ numbers }, { pixel }) {
    const depth = numbers.amount / 100;
    const [x, y] = pixel.map((length) => Math.max(1, 1 / length));
    const strength = (4 * depth) / Math.sqrt(x * y);
    // Results end at 0 and 1. So the layer is joined with one side first, which leaves room for taking away the other.
    const [own, above] = [1 / (1 + strength), strength / (1 + strength)];
    return (
      filterBasePrologue +
      neighbours(x, y, 'above') +
      neighbours(-x, -y, 'below') +
      svg`<feComposite in="base" in2="above" operator="arithmetic" k2="${own}" k3="${above}"/>` +
      svg`<feComposite in2="below" operator="arithmetic" k2="${1 + strength}" k3="${-strength}" k4="${0.25 * depth}"/>` +
      filterAlphaEpilogue
    );
  },
};

/** The mean of three neighbours of each point, which lie so far away. The one at the corner counts as much as the other two. */
function neighbours(x: number, y: number, result: string): string {
  const offset = (dx: number, dy: number) => svg`<feOffset in="base" dx="${dx}" dy="${dy}"`;
  const mean = '<feComposite operator="arithmetic" k2="0.5" k3="0.5"';
  return (
    `${offset(x, 0)} result="neighbour"/>${offset(0, y)}/>${mean} in2="neighbour" result="sides"/>` +
    `${offset(x, y)}/>${mean} in2="sides" result="${result}"/>`
  );
}

const svg = filterMarkup(5);
