import { type Fig, heldEffects } from '#design/formats';
import type { DesignNode } from '#design/scene';

export type NoiseEffect = Pick<Fig.Effect, 'density' | 'noiseSize' | 'color' | 'opacity'>;

/** The grain of an imported node. The studio doesn't model it and reads it from the node's record. */
export function noiseEffects(node: DesignNode): readonly NoiseEffect[] {
  if (!node.effects.some(({ type }) => type === 'NOISE')) return [];
  return heldEffects(node).filter(({ type, visible }) => type === 'NOISE' && visible !== false);
}
