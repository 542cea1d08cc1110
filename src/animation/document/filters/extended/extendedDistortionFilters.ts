/*
 * Describes distortion effects as entries keyed by effect name, each saying when it changes
 * nothing, how much margin it needs and, where it has `primitives`, which filter markup draws it.
 * The markup is a chain in which steps find each other by result name, so a result has to be
 * written before a step reads it. `offset` has no markup and gives only a shift.
 */
import { clamp } from '#basics';
import { filterDisplacement, noiseFrequency } from '../displacement';
import type { EffectFilters } from '../EffectFilter';
import { filterMerge } from '../filterBlocks';
import { noiseUnits } from '../filterUnits';
import { isZero } from '../isZero';
import { svg } from './extendedMarkup';
import { ripple } from './ripple';

/** Effects that bend, move or repeat the layer, or put something behind it. */
export const extendedDistortionFilters = {
  'roughen-edges': {
    isNeutral: isZero('border'),
    expandMargin: ({ numbers }) => 2 * numbers.border,
    units: noiseUnits,
    primitives({ numbers: { border, scale, complexity, phase } }, region) {
      // The floor of 5 keeps a scale of 0 from dividing by zero; a scale of 20 gives a frequency
      // of 0.05.
      const frequency = 1 / Math.max(5, scale);
      const octaves = clamp(Math.round(complexity), 1, 5);
      return (
        svg`<feTurbulence type="fractalNoise" baseFrequency="${noiseFrequency([frequency, frequency], region)}" numOctaves="${octaves}" seed="13" result="rNoise"/>` +
        svg`<feColorMatrix in="rNoise" type="hueRotate" values="${phase}" result="rPhase"/>` +
        filterDisplacement('rPhase', 1.4 * border, region)
      );
    },
  },
  ripple,
  offset: {
    isNeutral: isZero('x', 'y'),
    expandMargin: ({ numbers }) => Math.max(Math.abs(numbers.x), Math.abs(numbers.y)),
    shift: ({ numbers }) => [numbers.x, numbers.y],
  },
  'echo-trail': {
    isNeutral: ({ numbers: { intensity, decay, dx, dy } }) => intensity === 0 || decay === 0 || (dx === 0 && dy === 0),
    expandMargin: ({ numbers: { copies, dx, dy } }) => Math.round(copies) * Math.max(Math.abs(dx), Math.abs(dy)),
    primitives({ numbers: { copies, intensity, decay, dx, dy } }) {
      const farthest = clamp(Math.round(copies), 1, 6);
      // Counts down, so three copies give 3, 2, 1 and the merge below puts the farthest lowest,
      // with the layer on top.
      const steps = Array.from({ length: farthest }, (_, k) => farthest - k);
      const fall = clamp(decay / 100, 0, 1);
      const echoes = steps.map((step) => {
        // Each step multiplies by the decay again: intensity 80 and decay 50 give 0.4, 0.2 and
        // 0.1.
        const opacity = Math.min(1, (intensity / 100) * fall ** step);
        return (
          svg`<feOffset in="SourceGraphic" dx="${dx * step}" dy="${dy * step}" result="eOff${step}"/>` +
          svg`<feComponentTransfer in="eOff${step}" result="eCopy${step}"><feFuncA type="linear" slope="${opacity}"/></feComponentTransfer>`
        );
      });
      return echoes.join('') + filterMerge([...steps.map((step) => `eCopy${step}`), 'SourceGraphic']);
    },
  },
  'solid-composite': {
    isNeutral: isZero('opacity'),
    primitives({ numbers, colors }, { bounds, boundsWidth, boundsHeight }) {
      // A flood fills the whole filter region unless it has a box, so this one keeps the colour
      // off the margin around the layer.
      const area = svg`x="${bounds.minX}" y="${bounds.minY}" width="${boundsWidth}" height="${boundsHeight}"`;
      const flood = svg`flood-color="${colors.color}" flood-opacity="${numbers.opacity / 100}"`;
      return `<feFlood ${area} ${flood} result="solidBg"/>${filterMerge(['solidBg', 'SourceGraphic'])}`;
    },
  },
} satisfies Partial<EffectFilters>;
