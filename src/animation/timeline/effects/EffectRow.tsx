import { ArrowDownIcon } from '@phosphor-icons/react/dist/csr/ArrowDown';
import { ArrowUpIcon } from '@phosphor-icons/react/dist/csr/ArrowUp';
import { DiamondIcon } from '@phosphor-icons/react/dist/csr/Diamond';
import { TrashIcon } from '@phosphor-icons/react/dist/csr/Trash';
import type { LayerEffect } from '#animation/document';
import { translate } from '#platform';
import { classNames, IconButton, Switch } from '#platform/ui';
import { effectLabel } from './catalogue/findInCatalogue';
import { changeEffect, type EditedEffects, moveEffect } from './EditedEffects';
import styles from './EffectStack.module.css';

interface EffectRowProps {
  edited: EditedEffects;
  effect: LayerEffect;
  isSelected?: boolean;
  /** Among the tools of the layer, where "up" alone could mean the layer itself. */
  isInTimeline?: boolean;
  onSelect(): void;
}

/** One effect of a stack. */
export function EffectRow({ edited, effect, isSelected = false, isInTimeline = false, onSelect }: EffectRowProps) {
  const { effects, isLocked, onUpdate } = edited;
  const place = effects.indexOf(effect);
  const name = translate(effectLabel(effect.type));
  const action = translate(effect.enabled ? 'Выключить' : 'Включить');
  return (
    <div className={classNames(styles.row, isSelected && styles.selected)}>
      <Switch
        aria-label={isInTimeline ? translate('{v0} эффект: {v1}', { v0: action, v1: name }) : `${action} ${name}`}
        checked={effect.enabled}
        disabled={isLocked}
        onChange={(enabled) => changeEffect(edited, { ...effect, enabled })}
      />
      <button type="button" className={styles.name} aria-pressed={isSelected} onClick={onSelect}>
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
        onClick={() => onUpdate(effects.filter((other) => other !== effect))}
      >
        <TrashIcon />
      </IconButton>
    </div>
  );
}
