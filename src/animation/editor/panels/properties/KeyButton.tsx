import { DiamondIcon } from '@phosphor-icons/react/dist/csr/Diamond';
import type { AnimatableProperty } from '#animation/document';
import { keyButtonStop, keyNear, keySwitch, propertyLabel } from '#animation/timeline';
import { translate } from '#platform';
import { classNames } from '#platform/ui';
import { useEditor } from '../../useEditor';
import styles from './KeyButton.module.css';
import { usePose } from './usePose';

/** Adds or removes the keys at the playhead for all that the value beside it reaches. Filled while the selected layer has one, coloured while it has any. */
export function KeyButton({ property }: { property: AnimatableProperty }) {
  const { keys } = useEditor();
  const key = usePose((layer, { time, view }) => ({
    isHere: keyNear(layer.tracks[property], time, view.fps) !== undefined,
    isAnimated: Boolean(layer.tracks[property]?.length),
  }));
  if (!key) return null;
  const name = translate('Ключ: {v0}', { v0: propertyLabel(property) });
  return (
    <button
      type="button"
      {...keyButtonStop('layer', property === firstProperty)}
      className={classNames(styles.button, key.isAnimated && styles.animated)}
      aria-label={name}
      aria-pressed={key.isHere}
      title={name}
      {...keySwitch(key.isHere, () => keys.toggleSelectedLayerKeys(property))}
    >
      <DiamondIcon weight={key.isHere ? 'fill' : 'regular'} />
    </button>
  );
}

/** It stands at the top of the panel, whatever the layer is. */
const firstProperty: AnimatableProperty = 'x';
