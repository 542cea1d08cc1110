import { type LayerEffect, validateLayerEffects } from '#animation/document';
import { reasonOf } from '../../reasonOf';
import type { AepEffectNotice, AepEffectSource } from './AepEffectSource';
import { createParameterReader } from './createParameterReader';
import { makePlainEffect } from './makePlainEffect';
import { plainEffects } from './plainEffects';
import { specialEffects } from './specialEffects';

/** The match names of the After Effects effects that have a counterpart in the studio. */
export const supportedAfterEffectsEffects: ReadonlySet<string> = new Set([
  ...Object.keys(plainEffects),
  ...Object.keys(specialEffects),
]);

/**
 * The studio's effects for one of After Effects; `duration` is that of the composition, in seconds.
 * Fails on whatever it can't carry over. `notice` hears what comes over only nearly.
 */
export function convertAfterEffectsEffect(
  source: AepEffectSource,
  duration: number,
  notice: (code: AepEffectNotice) => void,
): LayerEffect[] {
  const { matchName, enabled } = source;
  const effects = naming(matchName, () => {
    if (!supportedAfterEffectsEffects.has(matchName)) throw new Error('Нет соответствия в каталоге Vux.');
    const parameters = createParameterReader(source);
    const made = Object.hasOwn(plainEffects, matchName)
      ? [makePlainEffect(plainEffects[matchName], parameters)]
      : specialEffects[matchName](parameters, source, notice);
    parameters.finish();
    return made;
  });
  const checked = validateLayerEffects(
    effects.map((effect) => ({ ...effect, enabled })),
    duration,
  );
  notice(closingNotices[matchName] ?? 'effect-approximation');
  return checked;
}

const closingNotices: Record<string, AepEffectNotice> = {
  'ADBE Echo': 'effect-echo',
  'ADBE 4ColorGradient': 'effect-gradient',
};

function naming<Result>(matchName: string, convert: () => Result): Result {
  try {
    return convert();
  } catch (failure) {
    throw new Error(`${matchName} · ${reasonOf(failure)}`);
  }
}
