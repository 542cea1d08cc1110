import type { Track } from '#animation/document';

/** One effect as After Effects or a Lottie file stores it. */
export interface AepEffectSource {
  matchName: string;
  enabled: boolean;
  /** By match name. */
  parameters: ReadonlyMap<string, AepEffectParameter>;
  /** The size of the layer that will carry the effect, in pixels; without it, points on the layer can't be placed. */
  layerSize?: { width: number; height: number };
}

export interface AepEffectParameter {
  /** The static value, or that of the first key. */
  value: readonly number[];
  animated: boolean;
  /** The keys of one component of the value. */
  keys(component: number): Track;
}

/** What about an effect came over only nearly. */
export type AepEffectNotice = 'effect-edge' | 'effect-echo' | 'effect-gradient' | 'effect-approximation';
