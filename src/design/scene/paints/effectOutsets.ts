/*
 * Measures per side how far an effect paints beyond the box, keeping the largest reach of any
 * single visible effect.
 */
import type { Effect, EffectType } from './Effect';

export interface Outsets {
  readonly left: number;
  readonly right: number;
  readonly top: number;
  readonly bottom: number;
}

/** How far shadows and blurs reach outside a node. */
export function effectOutsets(effects: readonly Effect[]): Outsets {
  // Starting from 0 keeps a negative spread from giving negative outsets.
  const outsets = { left: 0, right: 0, top: 0, bottom: 0 };
  for (const { type, visible, radius, spread, offset } of effects) {
    if (!visible || !outerEffects.has(type)) continue;
    const reach = radius + spread;
    // An offset adds only on the side it points to: radius 10, spread 2 and offset.x 4 give 12
    // left and 16 right.
    outsets.left = Math.max(outsets.left, reach + Math.max(0, -offset.x));
    outsets.right = Math.max(outsets.right, reach + Math.max(0, offset.x));
    outsets.top = Math.max(outsets.top, reach + Math.max(0, -offset.y));
    outsets.bottom = Math.max(outsets.bottom, reach + Math.max(0, offset.y));
  }
  return outsets;
}

const outerEffects: ReadonlySet<EffectType> = new Set(['DROP_SHADOW', 'LAYER_BLUR', 'FOREGROUND_BLUR']);
