/*
 * Shows the effects of the layer as an ordered list, with actions to add, copy and paste, and
 * below it the settings of the selected one. The selection is an id in the panel's store, which
 * the rows write and this component resolves against the current effects. Changes to the effects
 * go through the panel model or the edited effects given to the rows. When rows disappear, the
 * keyboard focus is handed to a neighbour so that later keys still mean an effect.
 */
import { ClipboardIcon } from '@phosphor-icons/react/dist/csr/Clipboard';
import { CopyIcon } from '@phosphor-icons/react/dist/csr/Copy';
import { MagicWandIcon } from '@phosphor-icons/react/dist/csr/MagicWand';
import { PlusIcon } from '@phosphor-icons/react/dist/csr/Plus';
import { useStore } from 'zustand';
import { translate } from '#platform';
import { Button, EmptyState, IconButton, passFocusOn } from '#platform/ui';
import type { EffectsPanelModel } from './createEffectsPanel';
import { EffectRow } from './EffectRow';
import { EffectSettings } from './EffectSettings';
import styles from './EffectStack.module.css';
import { effectClipboard } from './effectClipboard';
import { keepLayer } from './keepLayer';
import { useEditedEffects } from './useEffectsPanel';

/** The layer's effects in the order in which they are applied, and the settings of one of them. */
export function EffectStack({ panel }: { panel: EffectsPanelModel }) {
  const effectId = useStore(panel.store, (state) => state.effectId);
  // The copied effects live in a store apart from the panel's own, so they don't depend on which
  // layer or panel is shown.
  const copied = useStore(effectClipboard);
  const edited = useEditedEffects(panel);
  const { effects, isLocked } = edited;
  // The stored id may belong to an effect that is gone, or to none, and then the first one counts
  // as selected. With effects a, b and c and the id of b, removing b by an undo selects a. Only an
  // empty stack leaves this undefined.
  const selected = effects.find(({ id }) => id === effectId) ?? effects[0];
  if (!selected)
    return (
      <section aria-label={translate('Эффекты слоя')} {...keepLayer}>
        <EmptyState
          icon={<MagicWandIcon />}
          title={translate('На слое пока нет эффектов')}
          text={translate('Добавьте свечение, тень или цветокоррекцию.')}
        >
          <Button onClick={() => panel.showTab('visual')}>{translate('Добавить эффект')}</Button>
          {copied.length > 0 && (
            <Button kind="quiet" disabled={isLocked} onClick={panel.pasteEffects}>
              {translate('Вставить эффекты')} ({copied.length})
            </Button>
          )}
        </EmptyState>
      </section>
    );
  // The settings are keyed by the effect's id, so choosing another effect mounts them anew and no
  // half-made input carries over.
  return (
    <section className={styles.stack} aria-label={translate('Эффекты слоя')} {...keepLayer}>
      <ol className={styles.list}>
        {effects.map((effect) => (
          <li key={effect.id} ref={keepKeys}>
            <EffectRow
              edited={edited}
              effect={effect}
              isSelected={effect === selected}
              onSelect={() => panel.store.setState({ effectId: effect.id })}
              onRemoved={({ id }) => effect === selected && panel.store.setState({ effectId: id })}
              onDuplicate={() => panel.duplicateEffect(effect)}
              onCopy={() => panel.copyEffects([effect])}
            />
          </li>
        ))}
      </ol>
      <div className={styles.actions}>
        <Button icon={<PlusIcon />} onClick={() => panel.showTab('visual')}>
          {translate('Добавить ещё')}
        </Button>
        <IconButton label={translate('Копировать эффекты')} onClick={() => panel.copyEffects()}>
          <CopyIcon />
        </IconButton>
        <IconButton
          label={translate('Вставить эффекты')}
          disabled={isLocked || !copied.length}
          onClick={panel.pasteEffects}
        >
          <ClipboardIcon />
        </IconButton>
      </div>
      <EffectSettings key={selected.id} panel={panel} effect={selected} />
    </section>
  );
}

/** Where an undone step takes away the effect that had the keys, the one before it has them, and not the layer. */
const keepKeys = (item: HTMLLIElement | null) => () => {
  // This runs as the cleanup of the row's ref, when React is about to take the row out. The
  // neighbour and the focus must be read now, as both are lost once the row is gone. Because
  // keepKeys is one function for all renders, an ordinary new rendering doesn't trigger it.
  const before = item?.previousElementSibling?.querySelector<HTMLElement>('[aria-pressed]');
  const hadKeys = item?.contains(document.activeElement);
  passFocusOn(item)();
  // The microtask waits until the row has left the document. If the focus then fell back to the
  // body, nothing else took it, and a click on the previous row's name both focuses and selects
  // that effect. The first row has no previous one, so nothing happens there.
  queueMicrotask(() => {
    if (hadKeys && document.activeElement === document.body) before?.click();
  });
};
