import { ArrowsHorizontalIcon } from '@phosphor-icons/react/dist/csr/ArrowsHorizontal';
import { ArrowsOutCardinalIcon } from '@phosphor-icons/react/dist/csr/ArrowsOutCardinal';
import { LockSimpleIcon } from '@phosphor-icons/react/dist/csr/LockSimple';
import type { AnimatableProperty, LayerPose } from '#animation/document';
import { translate } from '#platform';
import type { EditPhase } from '../EditPhase';
import { propertyLabel } from '../properties/propertyLabels';
import type { Size } from '../useElementSize';
import type { PropertyValues } from './padValues';
import { usePadDrag } from './usePadDrag';
import styles from './ValueAdjustPad.module.css';

export interface ValueAdjustPadProps {
  /** The layer as it is at the playhead. */
  pose: LayerPose;
  /** One property, or two that are dragged at once: the first sideways, the second up and down. */
  properties: readonly AnimatableProperty[];
  composition: Size;
  /** The answer to "start" are the values to work from; the pad does nothing when there is none. */
  onAdjust?(layerId: string, values: PropertyValues, phase: EditPhase): PropertyValues | undefined;
}

/** A field on which a layer's values are changed by dragging anywhere on it, or with the arrow keys. */
export function ValueAdjustPad(props: ValueAdjustPadProps) {
  return <LayerPad key={`${props.pose.id} ${props.properties.join(' ')}`} {...props} />;
}

function LayerPad(props: ValueAdjustPadProps) {
  const { pose, properties, onAdjust } = props;
  const { isAdjusting, ...handlers } = usePadDrag(props);
  const isLocked = pose.locked === true;
  const isPair = properties.length > 1;
  const hint = isAdjusting
    ? 'Отпустите, чтобы применить'
    : isPair
      ? 'Потяните, чтобы изменить X и Y'
      : 'Потяните влево или вправо';
  const Icon = isLocked ? LockSimpleIcon : isPair ? ArrowsOutCardinalIcon : ArrowsHorizontalIcon;

  return (
    <div
      role="slider"
      aria-label={translate('Область изменения значения')}
      aria-disabled={isLocked || !onAdjust}
      aria-valuenow={pose[properties[0]]}
      aria-valuetext={properties
        .map((property) => `${propertyLabel(property)}: ${Number(pose[property].toFixed(2))}`)
        .join(', ')}
      tabIndex={isLocked ? undefined : 0}
      className={styles.pad}
      data-edits="pad"
      data-own-keys
      data-adjusting={isAdjusting || undefined}
      {...handlers}
    >
      <Icon size={24} />
      {translate(isLocked ? 'Слой заблокирован' : hint)}
    </div>
  );
}
