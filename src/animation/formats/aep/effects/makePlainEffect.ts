/*
 * Builds one studio effect from a table row, taking each parameter the row names from the reader.
 * The caller still has to call `finish` to catch those the row doesn't name.
 */
import { createEffect, type LayerEffect } from '#animation/document';
import { colorToHex } from '#basics';
import type { ParameterReader } from './createParameterReader';
import type { PlainEffect } from './plainEffects';
import { setFromParameter } from './setFromParameter';

/** The studio's effect for a row of the table. */
export function makePlainEffect(plain: PlainEffect, parameters: ParameterReader): LayerEffect {
  const { type, values = {}, colors = {}, settings = {}, ignored = [] } = plain;
  const effect = createEffect(type);
  // Read only for the check: a value outside the list refuses the effect, and nothing is stored.
  for (const [number, allowed] of Object.entries(settings)) parameters.setting(Number(number), allowed, allowed[0]);
  for (const [key, number] of Object.entries(colors)) effect.params[key] = colorToHex(parameters.color(number));
  for (const [key, [number, fallback, convert]] of Object.entries(values))
    setFromParameter(effect, key, parameters.read(number, fallback), convert);
  parameters.ignore(ignored);
  return effect;
}
