/*
 * Writes the chain of SVG filter steps that lets a layer's bright parts glow. Brightness becomes
 * an alpha gate that cuts out the source, and the result is tinted, blurred, scaled by intensity
 * and screened over the untouched layer. The steps find each other by their `result` names.
 */
import type { EffectValues } from '../EffectFilter';
import { filterMarkup, hexColorChannels } from '../filterBlocks';

const svg = filterMarkup(8);

/** The layer's bright parts, blurred and tinted, lie over the layer as light. */
export function lightGlowPrimitives({ numbers, colors }: EffectValues<'light-glow'>): string {
  const threshold = numbers.threshold / 100;
  const blend = numbers.blend / 100;
  // Mixes each channel with the tint: 0.5 with a tint of 1 and a blend of 0.4 becomes 0.7.
  const tints = hexColorChannels(colors.color).map(
    (value, k) => svg`<feFunc${'RGB'[k]} type="linear" slope="${1 - blend}" intercept="${value * blend}"/>`,
  );
  // The gate maps the threshold to 0 and full brightness to 1: at 0.5 the slope is 2 and the
  // intercept -1, so 0.75 passes by half. A threshold of 1 would divide by zero and must not get
  // here.
  return (
    '<feColorMatrix in="SourceGraphic" type="matrix" values="1 0 0 0 0 0 1 0 0 0 0 0 1 0 0 0.2126 0.7152 0.0722 0 0" result="lightLuma"/>' +
    svg`<feComponentTransfer in="lightLuma" result="lightGate"><feFuncA type="linear" slope="${1 / (1 - threshold)}" intercept="${-threshold / (1 - threshold)}"/></feComponentTransfer>` +
    '<feComposite in="SourceGraphic" in2="lightGate" operator="in" result="lightSource"/>' +
    `<feComponentTransfer in="lightSource" result="lightColor">${tints.join('')}</feComponentTransfer>` +
    svg`<feGaussianBlur in="lightColor" stdDeviation="${numbers.radius}" result="lightDiffusion"/>` +
    svg`<feComponentTransfer in="lightDiffusion" result="lightStrength"><feFuncA type="linear" slope="${numbers.intensity / 100}"/></feComponentTransfer>` +
    '<feBlend in="SourceGraphic" in2="lightStrength" mode="screen"/>'
  );
}
