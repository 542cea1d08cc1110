/*
 * Lets people choose a motion and how it is applied. Search, category, strength and repeats live
 * in the panel's store, so they outlast this component; the filter and the fields write there, and
 * the list is found anew from that state. A click on a card hands the preset's id with the current
 * strength and repeats to the owner's onMotion, and recipes go to onRecipe.
 */
import { useStore } from 'zustand';
import { translate } from '#platform';
import { NumberField } from '#platform/ui';
import { LookRecipeControls } from '../../looks/LookRecipeControls';
import { JellySlider } from '../../numbers/JellySlider';
import type { EffectsPanelModel } from '../createEffectsPanel';
import styles from '../EffectsPanel.module.css';
import { useEffectsPanel } from '../useEffectsPanel';
import { CatalogueFilter } from './CatalogueFilter';
import { FoundElsewhere } from './FoundElsewhere';
import { findMotions } from './findInCatalogue';
import { MotionCard } from './MotionCard';
import motionStyles from './MotionCatalogue.module.css';

/** Transitions at the playhead, and motions over all the time of the layer. */
export function MotionCatalogue({ panel }: { panel: EffectsPanelModel }) {
  // A function, not a value: each call reads what is shown at that moment, so a click works with
  // the present layer even if the render is older.
  const { store, input } = panel;
  const state = useStore(store);
  const { fps, duration } = useEffectsPanel(panel, ({ view }) => ({ fps: view.fps, duration: view.duration }));
  // Strength is a factor from 0.1 to 3, shown in percent: 1.5 reads 150%. Repeats are whole
  // numbers from 1 to 8, so a typed 2.6 becomes 3. Their field is hidden for entrances and exits,
  // but the stored number is still passed on.
  const { strength, cycles, category } = state;
  const isLocked = useEffectsPanel(panel, () => panel.edited().isLocked);
  const found = findMotions(state);
  // A hook is called within this markup, so no early return may be put before it.
  return (
    <div className={styles.tab}>
      <LookRecipeControls
        fps={fps}
        duration={duration}
        time={input().time}
        count={useEffectsPanel(panel, ({ layerCount, readOnly }) => (readOnly ? 0 : layerCount))}
        onApply={input().onRecipe}
      />
      <CatalogueFilter panel={panel} categories={categories.map(({ id, name }) => ({ id, name: translate(name) }))} />
      <p className={styles.note}>{translate('Нажмите на движение, чтобы применить его и запустить предпросмотр.')}</p>
      <div className={motionStyles.setting}>
        <span>{translate('Сила')}</span>
        <JellySlider
          aria-label={translate('Сила движения')}
          min={0.1}
          max={3}
          step={0.1}
          value={strength}
          disabled={isLocked}
          formatValue={(value) => `${Math.round(value * 100)}%`}
          onChange={({ target }) => store.setState({ strength: Number(target.value) })}
        />
        <output>{Math.round(strength * 100)}%</output>
      </div>
      {(category === 'all' || category === 'motion') && (
        <NumberField
          label={translate('Повторы движения')}
          caption={translate('Повторы')}
          min={1}
          max={8}
          whenEmpty={1}
          value={cycles}
          disabled={isLocked}
          onCommit={(typed) => store.setState({ cycles: Math.round(typed) })}
        />
      )}
      <div className={motionStyles.motions}>
        {found.map((preset) => (
          <MotionCard
            key={preset.id}
            preset={preset}
            disabled={isLocked}
            onApply={() => input().onMotion(preset.id, { strength, cycles })}
          />
        ))}
      </div>
      {!found.length && <p className={styles.note}>{translate('Ничего не найдено.')}</p>}
      <FoundElsewhere panel={panel} />
    </div>
  );
}

/**
 * The ids are compared with the category of each preset, and "all" lets everything through. The
 * names are source texts, translated only on rendering.
 */
const categories = [
  { id: 'all', name: 'Все' },
  { id: 'motion', name: 'Движение' },
  { id: 'entrance', name: 'Появление' },
  { id: 'exit', name: 'Исчезновение' },
];
