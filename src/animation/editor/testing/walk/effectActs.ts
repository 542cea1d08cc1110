/*
 * Makes random edits to the effects of layers, which takeStep draws by chance and runs after a
 * simulated press in a panel. Adding goes straight to the layer methods, while setting, keying,
 * switching and resetting share changeEffect, which swaps one effect in a copy of the list. When
 * no layer with effects is found, those shared acts and the reordering one change nothing.
 */
import {
  createEffect,
  EffectCatalog,
  getEffectDefinition,
  type LayerEffect,
  setEffectParameter,
  toggleEffectKeyframe,
} from '#animation/document';
import { type Act, anyColor, layerWithEffects, type Walker } from './Walker';

export const effectActs: Record<string, Act> = {
  'add an effect': ({ editor, chance }) => editor.layers.addEffectToSelectedLayer(chance.pick(EffectCatalog).type),
  'add effects of a pack': ({ editor, chance }) =>
    editor.layers.addReadyEffects([createEffect(chance.pick(EffectCatalog).type), createEffect('glow')]),
  'set an effect’s parameter': (walker) =>
    changeEffect(walker, (effect) => {
      const { fps, duration } = walker.editor.state.view;
      const parameter = walker.chance.pick(getEffectDefinition(effect.type).parameters);
      const value = parameter.kind === 'color' ? anyColor(walker) : walker.chance.number(parameter.min, parameter.max);
      return setEffectParameter(effect, parameter.key, value, walker.editor.state.time, fps, duration);
    }),
  'key an effect’s parameter': (walker) =>
    changeEffect(walker, (effect) => {
      const { fps, duration } = walker.editor.state.view;
      const numbers = getEffectDefinition(effect.type).parameters.filter(({ kind }) => kind === 'number');
      // Without a number parameter the effect goes back as it is, so pick never gets an empty list
      // here.
      if (!numbers.length) return effect;
      return toggleEffectKeyframe(effect, walker.chance.pick(numbers).key, walker.editor.state.time, fps, duration);
    }),
  'switch or reset an effect': (walker) =>
    changeEffect(walker, (effect) =>
      walker.chance.is(0.7)
        ? { ...effect, enabled: !effect.enabled }
        : { ...effect, params: createEffect(effect.type).params, tracks: {} },
    ),
  'reorder or remove effects'(walker) {
    const { id = '', effects = [] } = layerWithEffects(walker) ?? {};
    const place = walker.chance.whole(0, effects.length - 1);
    // With effects A, B, C and place 0, rest is B, C, and the act stores either that or B, C, A.
    const rest = effects.toSpliced(place, 1);
    if (effects.length)
      walker.editor.layers.updateLayerEffects(id, walker.chance.is(0.5) ? rest : [...rest, effects[place]]);
  },
};

function changeEffect(walker: Walker, change: (effect: LayerEffect) => LayerEffect): void {
  const { id = '', effects = [] } = layerWithEffects(walker) ?? {};
  if (!effects.length) return;
  const effect = walker.chance.pick(effects);
  // Compares by identity, so the other effects stay the same objects in the same order.
  const changed = effects.map((other) => (other === effect ? change(effect) : other));
  walker.editor.layers.updateLayerEffects(id, changed);
}
