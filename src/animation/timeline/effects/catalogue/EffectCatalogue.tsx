/*
 * Shows the effects and looks that match the filter as cards, and adds the pressed one through the
 * panel model. Search text and category come from the panel's store, while the lock, the budget
 * and the layer's frames decide what can be pressed. Single effects and looks are limited
 * separately: effects stop when the budget has none left, and looks are checked one by one against
 * the frames and the budget. Notes tell why something is unavailable or that nothing was found.
 */
import { useStore } from 'zustand';
import {
  afterEffectsEffectName,
  createEffect,
  EffectCatalog,
  type LayerEffect,
  maxEffectsPerLayer,
  presetFitsBudget,
} from '#animation/document';
import { translate } from '#platform';
import { LookCards } from '../../looks/LookCards';
import { lookPresets } from '../../looks/lookPresets';
import type { EffectsPanelModel } from '../createEffectsPanel';
import styles from '../EffectsPanel.module.css';
import { useEffectsPanel } from '../useEffectsPanel';
import { CatalogueFilter } from './CatalogueFilter';
import { EffectCard } from './EffectCard';
import { EffectPreviewThumbnail } from './EffectPreviewThumbnail';
import { FoundElsewhere } from './FoundElsewhere';
import { findEffects, findLooks, looksCategory } from './findInCatalogue';

/** All effects and looks as pictures of what they do, to be added to the layer. */
export function EffectCatalogue({ panel }: { panel: EffectsPanelModel }) {
  const state = useStore(panel.store);
  const isLocked = useEffectsPanel(panel, () => panel.edited().isLocked);
  // Chooses the wording of the note and disables nothing: isFull does that. It tells a full layer
  // from a full project.
  const isLayerFull = useEffectsPanel(panel, () => panel.edited().effects.length >= maxEffectsPerLayer);
  const budget = useEffectsPanel(panel, panel.budget);
  const frames = useEffectsPanel(panel, panel.lookFrames);
  // A first frame after the last means that the layer covers no frame, for example 10 and 9. Looks
  // are then disabled, as their keys are fitted to these frames, but single effects can still be
  // added.
  const isNeverShown = frames.first > frames.last;
  // One remaining effect is enough for a card here, as a press adds a single one. A look may need
  // more, so it has its own check below.
  const isFull = budget.effects < 1;
  const found = findEffects(state);
  const looks = findLooks(state);
  return (
    <div className={styles.tab}>
      <CatalogueFilter panel={panel} categories={categories()} />
      {isFull && (
        <p className={styles.note}>
          {isLayerFull
            ? `${translate('На одном слое может быть до')} ${maxEffectsPerLayer} ${translate('эффектов.')}`
            : translate('В проекте может быть не более 200 эффектов.')}
        </p>
      )}
      {found.length > 0 && (
        <div className={styles.cards}>
          {found.map(({ type, label, description }) => (
            <EffectCard
              key={type}
              name={translate('Добавить эффект: {v0}', { v0: translate(label) })}
              label={translate(label)}
              note={noteFor(type, translate(label))}
              description={translate(description)}
              disabled={isLocked || isFull}
              onAdd={() => panel.addEffect(type)}
            >
              <EffectPreviewThumbnail effects={sampleOf(type)} />
            </EffectCard>
          ))}
        </div>
      )}
      {looks.length > 0 && (
        <>
          {isNeverShown && <p className={styles.note}>{translate('Продлите слой хотя бы до одного кадра.')}</p>}
          <LookCards
            looks={looks}
            disabled={isLocked || isNeverShown}
            fits={(look) => presetFitsBudget(look, frames, budget)}
            onApply={panel.addLook}
          />
        </>
      )}
      {!found.length && !looks.length && (
        <p className={styles.note}>{translate('Ничего не найдено. Попробуйте другое название.')}</p>
      )}
      <FoundElsewhere panel={panel} />
      <p className={styles.note}>
        {translate(
          'Обработка сохраняется в MP4, PNG и SVG. Для TGS и Lottie отключите её; движения и фигуры остаются векторными.',
        )}
      </p>
    </div>
  );
}

/**
 * Called while rendering and not kept in a constant, so the names are translated anew each time.
 */
function categories() {
  // The Set drops repeated categories and keeps the order of their first appearance: glow, blur,
  // glow becomes glow, blur.
  const names = [...new Set(EffectCatalog.map(({ category }) => category))];
  return [
    { id: 'all', name: translate('Все') },
    { id: looksCategory, name: `${translate('Стили')} ${lookPresets.length}` },
    ...names.map((name) => ({ id: name, name: translate(name) })),
  ];
}

/** The name by which others know the effect, when it is another one. */
function noteFor(type: string, label: string): string {
  // Both names are compared in the current language and without regard to case. When they match,
  // the empty note makes EffectCard leave out the small print.
  const name = translate(afterEffectsEffectName(type));
  return name.toLowerCase() === label.toLowerCase() ? '' : name;
}

/**
 * Sample effects by type, kept for as long as the module is loaded, with at most one entry for a
 * type.
 */
const samples = new Map<string, LayerEffect[]>();

function sampleOf(type: string): LayerEffect[] {
  // Creates the sample on first use and returns the same array afterwards, so a thumbnail gets an
  // unchanged prop when the catalogue renders again. The array is shared, so nobody may change it.
  const sample = samples.get(type) ?? [createEffect(type)];
  samples.set(type, sample);
  return sample;
}
