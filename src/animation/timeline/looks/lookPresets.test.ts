/*
 * Turns each look's steps into keyed effects at 60 frames per second and checks the result against
 * the document's own rules.
 */
import { expect, test } from 'vitest';
import { keyMaker, scaleEffectPresetParams, validateLayerEffects } from '#animation/document';
import { lookPresets } from './lookPresets';

test('every look makes valid effects, names only parameters that they have, and can be told by its keys', () => {
  for (const look of lookPresets) {
    const effects = scaleEffectPresetParams(look, { first: 0, middle: 90, last: 180, fps: 60 });
    expect(() => validateLayerEffects(effects, 3)).not.toThrow();
    const keys = effects.flatMap(({ tracks }) => Object.values(tracks).flat());
    expect(keys.map(keyMaker)).toEqual(keys.map(() => look.id));
    // Effects are matched to steps by place; a misspelt parameter name would be missing from
    // `params`.
    for (const [place, [, values]] of look.steps.entries())
      expect(Object.keys(effects[place].params)).toEqual(expect.arrayContaining(Object.keys(values)));
  }
});
