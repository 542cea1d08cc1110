/*
 * Draws radial gradients as a picture inside the filter and puts it over the layer or mixes it
 * with the layer's colours. Centres are worked out within the layer's bounds and then moved by the
 * margin. Gradient ids begin with the given `id`, and the fills refer to them by the same name.
 */
import { clamp } from '#basics';
import type { EffectFilters } from '../EffectFilter';
import { mixWithBase, svg } from '../extended/extendedMarkup';
import { filterBasePrologue } from '../filterBlocks';
import { isZero } from '../isZero';
import { drawnImage, imageOverLayer, regionImage } from './regionImage';

/** Effects whose picture is made of gradients. */
export const gradientFilters = {
  vignette: {
    isNeutral: isZero('amount'),
    primitives({ numbers: { amount, size, softness }, colors: { color } }, region, id) {
      const { boundsWidth, boundsHeight, margin } = region;
      const [centerX, centerY] = [boundsWidth / 2, boundsHeight / 2];
      // Half the diagonal, so the circle reaches the corners: 250 for a layer of 300 by 400.
      const radius = Math.max(1, Math.hypot(centerX, centerY));
      // Size 60 and softness 50 give a clear centre up to 0.45 and full shade from 0.9. The cap of
      // 0.98 leaves room for the second stop, which lies at least 0.01 further out.
      const inner = clamp((size / 100) * (1 - softness / 200), 0, 0.98);
      const outer = clamp(inner + (0.9 * softness) / 100, inner + 0.01, 1);
      const shade =
        svg`<radialGradient id="${id}-vg" gradientUnits="userSpaceOnUse" cx="${centerX + margin}" cy="${centerY + margin}" r="${radius}">` +
        svg`<stop offset="${inner}" stop-color="${color}" stop-opacity="0"/>` +
        svg`<stop offset="${outer}" stop-color="${color}" stop-opacity="${amount / 100}"/>` +
        '</radialGradient>' +
        regionImage(region, id, `${id}-vg`);
      return imageOverLayer(region, shade, 'vig');
    },
  },
  'four-color-gradient': {
    isNeutral: isZero('amount'),
    primitives({ numbers, colors }, region, id) {
      const { boundsWidth, boundsHeight, margin, width, height } = region;
      const radius = Math.max(1, 0.85 * Math.hypot(boundsWidth, boundsHeight));
      const gradients = ([1, 2, 3, 4] as const).map((corner) => {
        const x = margin + (boundsWidth * numbers[`x${corner}` as const]) / 100;
        const y = margin + (boundsHeight * numbers[`y${corner}` as const]) / 100;
        const color = colors[`c${corner}` as const];
        const stops = `<stop offset="0" stop-color="${color}" stop-opacity="1"/><stop offset="1" stop-color="${color}" stop-opacity="0"/>`;
        return svg`<radialGradient id="${id}-4c${corner}" gradientUnits="userSpaceOnUse" cx="${x}" cy="${y}" r="${radius}">${stops}</radialGradient>`;
      });
      // A solid first colour lies lowest, so the picture has no transparent places where the
      // gradients fade. The first gradient comes again at the top, or the other three would cover
      // its centre.
      const fills = [colors.c1, ...[2, 3, 4, 1].map((corner) => `url(#${id}-4c${corner})`)];
      const layers = fills.map((fill) => svg`<rect width="${width}" height="${height}" fill="${fill}"/>`);
      const picture = [...gradients, ...layers].join('');
      return filterBasePrologue + drawnImage(region, picture) + mixWithBase(numbers.amount / 100);
    },
  },
} satisfies Partial<EffectFilters>;
