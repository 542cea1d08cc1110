import type { Track } from '#animation/document';
import type { Vector } from '#basics';
import type { AepParameterDefinition } from '../project/AepProjectData';

/** One effect as After Effects or a Lottie file stores it. */
export interface AepEffectSource {
  matchName: string;
  enabled: boolean;
  /** By match name. */
  parameters: ReadonlyMap<string, AepEffectParameter>;
  /** The size of the layer that will carry the effect, in pixels; without it, points on the layer can't be placed. */
  layerSize?: { width: number; height: number };
  /** Where the layer's middle lies among the points of its effects; absent where that isn't one place. */
  middle?: Vector;
}

export interface AepEffectParameter {
  /** The static value, or that of the first key. */
  value: readonly number[];
  animated: boolean;
  /** The keys of one component of the value. */
  keys(component: number): Track;
  /** Only After Effects projects define their parameters. */
  definition?: AepParameterDefinition;
  /** Settings in a form of the effect's own, once somebody has changed them. */
  record?: Uint8Array;
}

/** What about an effect came over only nearly. */
export type AepEffectNotice = 'effect-edge' | 'effect-echo' | 'effect-gradient' | 'effect-approximation';
