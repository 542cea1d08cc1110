/*
 * Writes the sample picture as SVG text, with the markup of the effects around the planet, and
 * packs it into a data address that an image can load.
 */
import { type LayerEffect, layerEffectsToSvgFilter } from '#animation/document';

/** The sample on which effects are shown, with these effects, as the address of a picture. */
export function sampleScene(effects: readonly LayerEffect[], time: number): string {
  // The background is drawn ahead of this pair, so the effects take hold of the planet and not of
  // what is behind it.
  const { defs, before, after } = layerEffectsToSvgFilter(effects, time, 'sample', planetBox);
  const scene = `<svg xmlns="http://www.w3.org/2000/svg" width="240" height="148" viewBox="0 0 240 148"><defs>${paints}${defs}</defs><rect width="240" height="148" fill="#2b2738"/>${before}${planet}${after}</svg>`;
  // Without the encoding, the "#" of the first colour would end the address and cut off the
  // picture.
  return `data:image/svg+xml,${encodeURIComponent(scene)}`;
}

/**
 * Encloses all that the planet's markup draws, 156 by 108 around its centre at 120, 74. A larger
 * drawing needs a larger box.
 */
const planetBox = { minX: 42, minY: 20, maxX: 198, maxY: 128 };

/**
 * The planet refers to these gradients by the ids "warm" and "ring".
 */
const paints = `<radialGradient id="warm" cx="0.34" cy="0.28" r="0.86"><stop stop-color="#ffe3a1"/><stop offset="0.38" stop-color="#ff9a62"/><stop offset="0.72" stop-color="#d4537f"/><stop offset="1" stop-color="#5a35a8"/></radialGradient><linearGradient id="ring"><stop stop-color="#a66bff"/><stop offset="1" stop-color="#5fe3ff"/></linearGradient>`;

/** The ring goes behind the planet and comes back before it. */
const planet = `<g transform="rotate(-24 120 74)"><ellipse cx="120" cy="74" rx="77" ry="16" fill="none" stroke="#7450c9" stroke-width="7"/><circle cx="120" cy="74" r="50" fill="url(#warm)"/><path d="M43 74a77 16 0 0 0 154 0" fill="none" stroke="url(#ring)" stroke-width="7" stroke-linecap="round"/></g><path d="M62 24q2 11 13 13q-11 2 -13 13q-2 -11 -13 -13q11 -2 13 -13Z" fill="#fff3c4"/><circle cx="185" cy="98" r="3.5" fill="#ffffff"/>`;
