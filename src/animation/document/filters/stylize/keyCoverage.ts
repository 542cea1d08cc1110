import { svg } from './stylizeMarkup';

/**
 * Hides the layer where the current colours, weighted and summed, lie below `threshold`; over `softness` above it the layer comes back.
 * With a `strength` under 1 the rest of the layer still shows in the hidden parts.
 */
export function keyCoverage(weights: readonly number[], threshold: number, softness: number, strength: number): string {
  const steepness = 1 / Math.max(softness, 1 / 255);
  const alphaRow = [...weights.map((weight) => weight * steepness), 0, -threshold * steepness];
  return (
    svg`<feColorMatrix type="matrix" values="0 0 0 0 0 0 0 0 0 0 0 0 0 0 0 ${alphaRow}"/>` +
    svg`<feComponentTransfer result="coverage"><feFuncA type="linear" slope="${strength}" intercept="${1 - strength}"/></feComponentTransfer>` +
    '<feComposite in="SourceGraphic" in2="coverage" operator="in"/>'
  );
}
