/*
 * Shows the controls for one effect: duplicate and reset, a row for each of its parameters, the
 * time and the list of its keys. The effect's definition decides which parameters there are, and
 * their kind picks a colour field or a number row. Parameter rows get the edited effects to write
 * their changes through, while the header buttons call the panel model directly.
 */
import { ArrowCounterClockwiseIcon } from '@phosphor-icons/react/dist/csr/ArrowCounterClockwise';
import { CopySimpleIcon } from '@phosphor-icons/react/dist/csr/CopySimple';
import { getEffectDefinition, type LayerEffect } from '#animation/document';
import { translate } from '#platform';
import { IconButton } from '#platform/ui';
import type { EffectsPanelModel } from './createEffectsPanel';
import { EffectKeyList } from './EffectKeyList';
import styles from './EffectSettings.module.css';
import panelStyles from './EffectsPanel.module.css';
import { EffectTime } from './EffectTime';
import { EffectColorField } from './parameters/EffectColorField';
import { NumberParameterRow } from './parameters/NumberParameterRow';
import { useEditedEffects, useEffectsPanel } from './useEffectsPanel';

/** Everything that can be set on one effect. */
export function EffectSettings({ panel, effect }: { panel: EffectsPanelModel; effect: LayerEffect }) {
  const edited = useEditedEffects(panel);
  // Parameters come from the definition of the type and not from the effect's tracks, so those
  // without any key have a row too.
  const { label, parameters } = getEffectDefinition(effect.type);
  // When no keys are left in the budget, the note appears and the number rows are told, but they
  // stay in place, as existing keys can still be changed or removed. The selector returns a
  // boolean, so going from 5 keys left to 4 gives the same result.
  const hasKeysLeft = useEffectsPanel(panel, () => panel.budget().keys > 0);
  return (
    <section className={styles.settings}>
      <header className={styles.header}>
        <h3>{translate(label)}</h3>
        {!effect.enabled && <small>{translate('Выключен')}</small>}
        <IconButton
          label={translate('Дублировать эффект')}
          disabled={edited.isLocked}
          onClick={() => panel.duplicateEffect(effect)}
        >
          <CopySimpleIcon />
        </IconButton>
        <IconButton
          label={translate('Сбросить эффект')}
          disabled={edited.isLocked}
          onClick={() => panel.resetEffect(effect)}
        >
          <ArrowCounterClockwiseIcon />
        </IconButton>
      </header>
      {!hasKeysLeft && (
        <p className={panelStyles.note}>
          {translate('Достигнут лимит ключей проекта. Можно изменить или удалить существующие ключи.')}
        </p>
      )}
      {parameters.map((parameter) =>
        parameter.kind === 'color' ? (
          <EffectColorField key={parameter.key} edited={edited} effect={effect} parameter={parameter} />
        ) : (
          <NumberParameterRow
            key={parameter.key}
            edited={edited}
            effect={effect}
            parameter={parameter}
            hasKeysLeft={hasKeysLeft}
          />
        ),
      )}
      <EffectTime panel={panel} />
      <EffectKeyList panel={panel} effect={effect} />
    </section>
  );
}
