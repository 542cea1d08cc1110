/*
 * Makes a palette row for each entry of EffectCatalog and joins the names it may be searched by
 * into one string.
 */
import { afterEffectsEffectName, EffectCatalog } from '#animation/document';
import { otherWords } from '#animation/timeline';
import { type PaletteCommand, translate } from '#platform';
import type { Editor } from '../Editor';
import { canEditLayer } from './conditions';

/** One command for each effect, to be found by its name here and in After Effects. */
export function effectCommands({ state, layers }: Editor): PaletteCommand[] {
  // The condition doesn't depend on the effect, so a single check serves all the rows; it holds
  // for this state only.
  const disabled = !canEditLayer(state);
  return EffectCatalog.map(({ type, label, category }) => ({
    id: `fx-${type}`,
    label: `${translate('Добавить эффект')}: ${translate(label)}`,
    category: translate('Эффекты After Effects'),
    keywords: [
      type,
      label,
      afterEffectsEffectName(type),
      category,
      translate(category),
      otherWords(type),
      'after effects fx',
    ].join(' '),
    disabled,
    run: () => layers.addEffectToSelectedLayer(type),
  }));
}
