/*
 * Writes filter markup for effects that work on the layer's outline or on edges between its
 * colours. Those that look for colour differences first provide a result named "base", which
 * `filterEdges` reads, then turn the differences into alpha and cut a flood of the edge colour
 * with it. The others blur, grow or shrink the layer directly. Merge order decides what lies on
 * top, and `filterAlphaEpilogue` brings a result back to the layer's own coverage.
 */
import type { EffectFilters } from '../EffectFilter';
import {
  edgeShare,
  filterAlphaEpilogue,
  filterBasePrologue,
  filterEdges,
  filterMerge,
  rgbFunctions,
  sampleUnitInterval,
} from '../filterBlocks';
import { isZero } from '../isZero';
import { svg } from './extendedMarkup';

/** Effects that draw along the layer's edges or move them. */
export const extendedEdgeFilters = {
  /** Blurred shapes melt together and get a hard edge again. */
  'alpha-threshold': {
    isNeutral: ({ numbers }) => numbers.blur === 0 && numbers.sharpness <= 1,
    expandMargin: ({ numbers }) => 4 * numbers.blur,
    primitives({ numbers: { blur, threshold, sharpness } }) {
      // Alpha is multiplied by the sharpness and shifted so that the threshold lands on 0.5.
      // Sharpness 10 and threshold 50 give a shift of -4.5: blurred alpha 0.45 becomes 0, and 0.55
      // becomes 1.
      const alphaRow = [0, 0, 0, sharpness, 0.5 - (sharpness * threshold) / 100];
      return (
        svg`<feGaussianBlur stdDeviation="${blur}" result="gooBlur"/>` +
        svg`<feColorMatrix in="gooBlur" type="matrix" values="1 0 0 0 0 0 1 0 0 0 0 0 1 0 0 ${alphaRow}"/>`
      );
    },
  },
  cartoon: {
    isNeutral: ({ numbers }) => numbers.edgeStrength === 0 && numbers.levels >= 12,
    workingMargin: ({ numbers }) => 2 * numbers.edgeWidth,
    seesPixel: true,
    primitives({ numbers: { levels, edgeWidth, edgeStrength }, colors }, region) {
      // Edges too thin for the picture are drawn thicker by `filterEdges`, so they are made
      // fainter here. With width 1 and pixels shown 0.25 long both ways, the share is 0.5 * 0.5 =
      // 0.25.
      const opacity = (edgeStrength / 100) * edgeShare(edgeWidth, region);
      // Four levels give 0, 1/3, 2/3 and 1. At least two are needed, since sampling a single place
      // would divide by zero.
      const steps = sampleUnitInterval(Math.max(2, Math.round(levels)), (x) => x);
      return (
        filterBasePrologue +
        `<feComponentTransfer in="base" result="poster">${rgbFunctions(svg`type="discrete" tableValues="${steps}"`)}</feComponentTransfer>` +
        filterEdges(edgeWidth, region, 5) +
        '<feColorMatrix type="matrix" values="0 0 0 0 0 0 0 0 0 0 0 0 0 0 0 1.2 1.2 1.2 0 -0.15" result="cEdgeAlpha"/>' +
        svg`<feFlood flood-color="${colors.edgeColor}" flood-opacity="${opacity}" result="cEdgeCol"/>` +
        '<feComposite in="cEdgeCol" in2="cEdgeAlpha" operator="in" result="cEdge"/>' +
        filterMerge(['poster', 'cEdge']) +
        filterAlphaEpilogue
      );
    },
  },
  'neon-edge': {
    isNeutral: isZero('intensity'),
    expandMargin: ({ numbers }) => numbers.width + 4 * numbers.glow,
    seesPixel: true,
    // Half the width goes to `filterEdges`, because edges spread to both sides of the outline.
    // Intensity changes only the glow, which lies under the layer; the sharp stroke lies above it.
    primitives: ({ numbers: { width, glow, intensity }, colors }, region) =>
      filterMerge(['SourceAlpha']) +
      // The layer's coverage as white on black, whose edges are the tube.
      '<feColorMatrix type="matrix" values="0 0 0 1 0 0 0 0 1 0 0 0 0 1 0 0 0 0 0 1" result="base"/>' +
      filterEdges(width / 2, region, 5) +
      '<feColorMatrix type="matrix" values="0 0 0 0 0 0 0 0 0 0 0 0 0 0 0 1 0 0 0 0" result="nRing"/>' +
      svg`<feFlood flood-color="${colors.color}" flood-opacity="${edgeShare(width / 2, region)}" result="nCol"/>` +
      '<feComposite in="nCol" in2="nRing" operator="in" result="nStroke"/>' +
      svg`<feGaussianBlur in="nStroke" stdDeviation="${glow}" result="nGlowRaw"/>` +
      svg`<feComponentTransfer in="nGlowRaw" result="nGlow"><feFuncA type="linear" slope="${intensity / 100}"/></feComponentTransfer>` +
      filterMerge(['nGlow', 'SourceGraphic', 'nStroke']),
  },
  'simple-choker': {
    isNeutral: isZero('choke'),
    // Only a negative choke grows the layer: -3 asks for a margin of 5, while 3 asks for none.
    expandMargin: ({ numbers: { choke } }) => (choke < 0 ? -choke + 2 : 0),
    workingMargin: ({ numbers }) => Math.abs(numbers.choke),
    // Shrinking erodes the alpha alone and cuts the opaque colours with it, so the remaining
    // pixels keep their colours. Growing has to dilate the colours too, as the new rim needs some.
    primitives: ({ numbers: { choke } }) =>
      choke > 0
        ? filterBasePrologue +
          svg`<feMorphology in="SourceAlpha" operator="erode" radius="${choke}" result="choked"/>` +
          '<feComposite in="base" in2="choked" operator="in"/>'
        : svg`<feMorphology in="SourceGraphic" operator="dilate" radius="${-choke}"/>`,
  },
  minimax: {
    isNeutral: isZero('radius'),
    workingMargin: ({ numbers }) => numbers.radius,
    primitives({ numbers: { mode, radius } }) {
      const isErosion = Math.round(mode) === 1;
      // The faintest pixels have no colour of their own in some browsers, so the brightest is sought before all become opaque.
      const spread = isErosion
        ? svg`<feMorphology in="base" operator="erode" radius="${radius}"/>`
        : svg`<feMorphology in="SourceGraphic" operator="dilate" radius="${radius}"/>`;
      // Only erosion reads "base", so only it needs the prologue. The epilogue cuts both back to
      // the layer's coverage, so colours spread but the outline stays.
      return (isErosion ? filterBasePrologue : '') + spread + filterAlphaEpilogue;
    },
  },
} satisfies Partial<EffectFilters>;
