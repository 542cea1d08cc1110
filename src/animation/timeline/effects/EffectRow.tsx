import { ArrowDownIcon } from '@phosphor-icons/react/dist/csr/ArrowDown';
import { ArrowUpIcon } from '@phosphor-icons/react/dist/csr/ArrowUp';
import { DiamondIcon } from '@phosphor-icons/react/dist/csr/Diamond';
import { TrashIcon } from '@phosphor-icons/react/dist/csr/Trash';
import type { LayerEffect } from '#animation/document';
import { translate } from '#app';
import { classNames, IconButton, Switch } from '#app/ui';
import { effectLabel } from './catalogue/findInCatalogue';
import styles from './EffectStack.module.css';

interface EffectRowProps {
  effect: LayerEffect;
  place: number;
  isSelected?: boolean;
  isLocked: boolean;
  isLast: boolean;
  onSelect(): void;
  onToggle(enabled: boolean): void;
  onMove(step: 1 | -1): void;
  onRemove(): void;
}

/** One effect of a stack. */
export function EffectRow({
  effect,
  place,
  isSelected = false,
  isLocked,
  isLast,
  onSelect,
  onToggle,
  onMove,
  onRemove,
}: EffectRowProps) {
  const name = translate(effectLabel(effect.type));
  return (
    <div className={classNames(styles.row, isSelected && styles.selected)}>
      <Switch
        aria-label={`${translate(effect.enabled ? 'Выключить' : 'Включить')} ${name}`}
        checked={effect.enabled}
        disabled={isLocked}
        onChange={onToggle}
      />
      <button type="button" className={styles.name} aria-pressed={isSelected} onClick={onSelect}>
        <span>{place + 1}</span>
        <b>{name}</b>
        {Object.keys(effect.tracks).length > 0 && <DiamondIcon weight="fill" />}
      </button>
      <IconButton
        label={translate('Выше: {v0}', { v0: name })}
        disabled={isLocked || place === 0}
        onClick={() => onMove(-1)}
      >
        <ArrowUpIcon />
      </IconButton>
      <IconButton label={translate('Ниже: {v0}', { v0: name })} disabled={isLocked || isLast} onClick={() => onMove(1)}>
        <ArrowDownIcon />
      </IconButton>
      <IconButton label={translate('Удалить эффект: {v0}', { v0: name })} disabled={isLocked} onClick={onRemove}>
        <TrashIcon />
      </IconButton>
    </div>
  );
}
