import { ArrowDownIcon } from '@phosphor-icons/react/dist/csr/ArrowDown';
import { ArrowUpIcon } from '@phosphor-icons/react/dist/csr/ArrowUp';
import { DiamondIcon } from '@phosphor-icons/react/dist/csr/Diamond';
import { TrashIcon } from '@phosphor-icons/react/dist/csr/Trash';
import type { KeyboardEvent } from 'react';
import { flushSync } from 'react-dom';
import type { LayerEffect } from '#animation/document';
import { translate } from '#platform';
import { classNames, focusHeir, IconButton, Switch } from '#platform/ui';
import { effectLabel } from './catalogue/findInCatalogue';
import { changeEffect, type EditedEffects, moveEffect } from './EditedEffects';
import styles from './EffectStack.module.css';
import { choiceKey } from './keepLayer';

interface EffectRowProps {
  edited: EditedEffects;
  effect: LayerEffect;
  isSelected?: boolean;
  /** Among the tools of the layer, where "up" alone could mean the layer itself. */
  isInTimeline?: boolean;
  onSelect(): void;
  onDuplicate?(): void;
  onCopy(): void;
  /** It was removed, and `next` has its place. */
  onRemoved?(next: LayerEffect): void;
}

/** One effect of a stack. */
export function EffectRow({
  edited,
  effect,
  isSelected = false,
  isInTimeline = false,
  onSelect,
  onDuplicate,
  onCopy,
  onRemoved,
}: EffectRowProps) {
  const { effects, isLocked, onUpdate } = edited;
  const place = effects.indexOf(effect);
  const name = translate(effectLabel(effect.type));
  const action = translate(effect.enabled ? 'Выключить' : 'Включить');

  /** The focus goes on, to the next effect or to what stands in the place of all, so that the next press doesn't reach the layer. */
  function remove(focused: HTMLElement) {
    const item = focused.closest('li') ?? focused;
    const passFocus = focusHeir(item, focused);
    flushSync(() => onUpdate(effects.filter((other) => other !== effect)));
    if (item.isConnected) return;
    const next = effects[place + 1] ?? effects[place - 1];
    if (next) onRemoved?.(next);
    passFocus();
  }

  /** On its name, or anywhere in the row that looks chosen, keys that mean the choice are for the effect. */
  function onKeyDown(event: KeyboardEvent<HTMLElement>) {
    const focused = event.target as HTMLElement; // a button of this row
    const isMeant = isSelected || focused.matches(`.${styles.name}`);
    const act = choiceKey(event.nativeEvent);
    if (!act || !isMeant) return;
    event.preventDefault();
    if (isLocked && act !== 'copy') return;
    if (act === 'copy' || act === 'cut') onCopy();
    if (act === 'remove' || act === 'cut') remove(focused);
    if (act === 'duplicate' && onDuplicate) {
      flushSync(onDuplicate);
      const copy = event.currentTarget.closest('li')?.nextElementSibling;
      copy?.querySelector<HTMLElement>('[aria-pressed="true"]')?.focus({ preventScroll: true });
    }
  }

  return (
    // biome-ignore lint/a11y/noStaticElementInteractions: its buttons have the focus
    <div className={classNames(styles.row, isSelected && styles.selected)} onKeyDown={onKeyDown}>
      <Switch
        aria-label={isInTimeline ? translate('{v0} эффект: {v1}', { v0: action, v1: name }) : `${action} ${name}`}
        checked={effect.enabled}
        disabled={isLocked}
        onChange={(enabled) => changeEffect(edited, { ...effect, enabled })}
      />
      <button
        type="button"
        className={styles.name}
        aria-pressed={isSelected}
        onClick={({ currentTarget }) => {
          // Not every browser does so itself.
          currentTarget.focus({ preventScroll: true });
          onSelect();
        }}
      >
        <span>{place + 1}</span>
        <b>{name}</b>
        {Object.values(effect.tracks).some(({ length }) => length) && <DiamondIcon weight="fill" />}
      </button>
      <IconButton
        label={translate(isInTimeline ? 'Эффект выше: {v0}' : 'Выше: {v0}', { v0: name })}
        disabled={isLocked || place === 0}
        onClick={() => moveEffect(edited, effect, -1)}
      >
        <ArrowUpIcon />
      </IconButton>
      <IconButton
        label={translate(isInTimeline ? 'Эффект ниже: {v0}' : 'Ниже: {v0}', { v0: name })}
        disabled={isLocked || place === effects.length - 1}
        onClick={() => moveEffect(edited, effect, 1)}
      >
        <ArrowDownIcon />
      </IconButton>
      <IconButton
        label={translate('Удалить эффект: {v0}', { v0: name })}
        disabled={isLocked}
        onClick={({ currentTarget }) => remove(currentTarget)}
      >
        <TrashIcon />
      </IconButton>
    </div>
  );
}
