/*
 * Turns the effects of a Lottie layer into the form that the After Effects importer takes and lets
 * `convertAfterEffectsEffect` do the actual conversion. For each effect the type and name are
 * checked first, then its parameters are gathered in a map by After Effects key, such as "ADBE
 * Fill-0002". Each parameter holds its first value at once and reads its keys only when asked for
 * a component. An unknown effect or a malformed parameter throws, which refuses the layer.
 */
import { type LayerEffect, maxEffectKeysPerTrack, maxEffectsPerLayer } from '#animation/document';
import { isRecord } from '#basics';
import type { AepEffectParameter } from '../../aep/effects/AepEffectSource';
import { convertAfterEffectsEffect } from '../../aep/effects/convertAfterEffectsEffect';
import { type LottieRecord, lottieArray, lottieNumber } from '../file/lottieValues';
import { isKeyed, readLottieProperty } from '../keys/readLottieProperty';
import type { LottieScope } from '../LottieReading';

/** The studio's effects for a layer's effects, of which five kinds are known. */
export function convertLottieEffects(scope: LottieScope, effects: readonly unknown[]): LayerEffect[] {
  if (effects.length > maxEffectsPerLayer) throw new Error('Слишком много эффектов на слое.');
  return effects.flatMap((effect) => {
    if (!isRecord(effect)) throw new Error('Некорректный эффект Lottie.');
    const matchName = matchNameOf(effect);
    // An effect without `en` counts as enabled; only 0, false or a truthy `hd` switches it off.
    const source = {
      matchName,
      enabled: effect.en !== 0 && effect.en !== false && !effect.hd,
      parameters: readParameters(scope, effect, matchName),
    };
    return convertAfterEffectsEffect(source, scope.target.duration, (notice) =>
      scope.reading.warn(
        notice === 'effect-edge'
          ? `${matchName} · Размытие без повторения крайних пикселей.`
          : `${matchName} · Редактируемый аналог Vux. Цвет, границы и сила эффекта могут отличаться.`,
      ),
    );
  });
}

/** By type: the names that After Effects has for it. */
const matchNames: Record<number, string[] | undefined> = {
  20: ['ADBE Tint'],
  21: ['ADBE Fill'],
  23: ['ADBE Tritone'],
  25: ['ADBE Drop Shadow'],
  29: ['ADBE Gaussian Blur 2', 'ADBE Gaussian Blur'],
};

function matchNameOf({ ty, mn }: LottieRecord): string {
  const names = matchNames[Number(ty)];
  // Without `mn` the first name of the type is taken, so a bare type 29 becomes "ADBE Gaussian
  // Blur 2". A given name must still belong to the type, or the effect is refused.
  const name = typeof mn === 'string' ? mn : names?.[0];
  if (!name || !names?.includes(name)) throw new Error(`Неизвестный эффект Lottie · ${name ?? String(ty)}`);
  return name;
}

/** A Fill lists its parameters in another order than After Effects counts them. */
const fillIndices = [1, 7, 2, 6, 3, 4, 5];

/** Headings among the parameters. */
const withoutValue = 6;

function readParameters(scope: LottieScope, { ty, ef }: LottieRecord, matchName: string) {
  const list = lottieArray(ef, 'параметры эффекта');
  if (list.length > 32) throw new Error('Слишком много параметров эффекта.');
  const parameters = new Map<string, AepEffectParameter>();
  for (const [place, parameter] of list.entries()) {
    // Indices count from 1. In a Fill the second parameter, place 1, gets index 7 and so the key
    // "ADBE Fill-0007"; past the seven listed places, place 7 gives 8 as in other effects.
    const index = ty === 21 ? (fillIndices[place] ?? place + 1) : place + 1;
    const { ty: kind, mn, v, ef: nested } = isRecord(parameter) ? parameter : {};
    // Headings are skipped only after the index is worked out, so they still take up a number and
    // the parameters behind them keep theirs.
    if (kind === withoutValue) continue;
    const key = typeof mn === 'string' && mn ? mn : `${matchName}-${String(index).padStart(4, '0')}`;
    // Two parameters under one key, split coordinates and nested parameters are refused, as the
    // map holds one plain property per key.
    if (parameters.has(key) || !isRecord(v) || typeof v.x === 'string' || nested !== undefined)
      throw new Error(`Некорректный параметр эффекта · ${key}`);
    parameters.set(key, readParameter(scope, v, key));
  }
  return parameters;
}

function readParameter(scope: LottieScope, property: LottieRecord, key: string): AepEffectParameter {
  const animated = isKeyed(property);
  const first = animated ? firstKeyValue(property, key) : property.k;
  // A single number becomes a list of one, so that values have components whatever their form in
  // the file.
  return {
    value: (Array.isArray(first) ? first : [first]).map((value) => lottieNumber(value)),
    animated,
    // Component 0 is the first number of the value; each call reads the keys of one component,
    // with 0 as the fallback.
    keys: (component) => readLottieProperty(scope, property, component, 0).keys,
  };
}

function firstKeyValue({ k }: LottieRecord, key: string): unknown {
  const sizes = new Set<number>();
  const keys = Array.isArray(k) && k.length <= maxEffectKeysPerTrack ? k : [];
  // Collects how many components the start and end values have. A plain number counts as 1, so 5
  // and [5] agree; a missing `s` or `e` is passed over, while null or a key that is no record
  // leaves -1.
  for (const each of keys)
    for (const value of isRecord(each) ? [each.s, each.e] : [null])
      if (value !== undefined) sizes.add(Array.isArray(value) ? value.length : value === null ? -1 : 1);
  // Exactly one size must remain. An empty list and one longer than `maxEffectKeysPerTrack` both
  // leave no size at all and fail here too.
  if (sizes.size !== 1 || sizes.has(-1)) throw new Error(`Некорректные ключи эффекта · ${key}`);
  return keys[0].s;
}
