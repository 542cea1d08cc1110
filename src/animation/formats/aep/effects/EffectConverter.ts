import type { LayerEffect } from '#animation/document';
import type { AepEffectNotice, AepEffectSource } from './AepEffectSource';
import type { ParameterReader } from './createParameterReader';

/** Makes the studio's effects for one of After Effects. */
export type EffectConverter = (
  parameters: ParameterReader,
  source: AepEffectSource,
  notice: (code: AepEffectNotice) => void,
) => LayerEffect[];
