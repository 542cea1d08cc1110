import { expect, test } from 'vitest';
import { scaleEffectPresetParams, validateLayerEffects } from '#animation/document';
import { lookPresets } from './lookPresets';

test('every look makes valid effects and names only parameters that they have', () => {
  for (const look of lookPresets) {
    const effects = scaleEffectPresetParams(look, { first: 0, middle: 90, last: 180, fps: 60 });
    expect(() => validateLayerEffects(effects, 3)).not.toThrow();
    for (const [place, [, values]] of look.steps.entries())
      expect(Object.keys(effects[place].params)).toEqual(expect.arrayContaining(Object.keys(values)));
  }
});
