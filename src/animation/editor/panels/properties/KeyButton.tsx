import { DiamondIcon } from '@phosphor-icons/react/dist/csr/Diamond';
import type { KeyboardEvent } from 'react';
import type { AnimatableProperty } from '#animation/document';
import { keyNear, propertyLabel } from '#animation/timeline';
import { translate } from '#platform';
import { classNames } from '#platform/ui';
import { useEditor } from '../../useEditor';
import styles from './KeyButton.module.css';
import { usePose } from './usePose';

/**
 * Adds or removes the property's key at the playhead. Filled while there is one, coloured while the property has any. Tab comes to the panel's first
 * one alone, since it leads from value to value; the arrow keys go on from there to all others.
 */
export function KeyButton({ property }: { property: AnimatableProperty }) {
  const { keys } = useEditor();
  const key = usePose((layer, { time, view }) => ({
    layerId: layer.id,
    isHere: keyNear(layer.tracks[property], time, view.fps) !== undefined,
    isAnimated: Boolean(layer.tracks[property]?.length),
  }));
  if (!key) return null;
  const name = translate('Ключ: {v0}', { v0: propertyLabel(property) });
  return (
    <button
      type="button"
      data-key-button
      tabIndex={property === firstProperty ? 0 : -1}
      className={classNames(styles.button, key.isAnimated && styles.animated)}
      aria-label={name}
      aria-pressed={key.isHere}
      title={name}
      onKeyDown={walk}
      onClick={() => keys.toggleKeyAtPlayhead(key.layerId, property)}
    >
      <DiamondIcon weight={key.isHere ? 'fill' : 'regular'} />
    </button>
  );
}

/** It stands at the top of the panel, whatever the layer is. */
const firstProperty: AnimatableProperty = 'x';

function walk(event: KeyboardEvent<HTMLButtonElement>): void {
  const { key, currentTarget, altKey, ctrlKey, metaKey } = event;
  const step = { ArrowLeft: -1, ArrowUp: -1, ArrowRight: 1, ArrowDown: 1 }[key];
  // After a press of the mouse the arrows move the layer on the canvas.
  if (!step || altKey || ctrlKey || metaKey || !currentTarget.matches(':focus-visible')) return;
  event.preventDefault();
  event.stopPropagation();
  const buttons = [...document.querySelectorAll<HTMLElement>('[data-key-button]')].filter((button) =>
    button.checkVisibility(),
  );
  buttons[buttons.indexOf(currentTarget) + step]?.focus();
}
