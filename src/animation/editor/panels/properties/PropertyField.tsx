/*
 * Shows one animatable number of the selected layer in display units and writes a typed one back
 * in stored units. Both the value and the factor between the units come from `usePose`, so during
 * playback they are refreshed at its slower pace.
 */
import type { AnimatableProperty } from '#animation/document';
import { propertyLabel, propertyScale } from '#animation/timeline';
import { LiveNumberField } from '#animation/timeline/ui';
import { translate } from '#platform';
import { useEditor } from '../../useEditor';
import { KeyButton } from './KeyButton';
import styles from './PropertyField.module.css';
import { usePose } from './usePose';

interface PropertyFieldProps {
  property: AnimatableProperty;
  /** A source text. */
  caption: string;
  /** The range of the stored number. */
  min: number;
  max: number;
  /**
   * Counted in shown units: unlike `min` and `max`, it isn't multiplied by the scale.
   */
  step?: number;
}

/** The selected layer's value at the playhead, with the button for its key there. */
export function PropertyField({ property, caption, min, max, step = 1 }: PropertyFieldProps) {
  const { values } = useEditor();
  const scale = usePose((layer, { time, view }) => propertyScale(layer, property, time, view)) ?? 1;
  // Rounded to two decimals after scaling: at a scale of 100, a stored 0.12346 shows as 12.35.
  const value = usePose((pose) => Math.round(pose[property] * scale * 100) / 100);
  if (value === undefined) return null;
  return (
    <div className={styles.field}>
      <LiveNumberField
        label={propertyLabel(property)}
        caption={translate(caption)}
        icon={<KeyButton property={property} />}
        value={value}
        min={min * scale}
        max={max * scale}
        step={step}
        onCommit={(typed) => values.setSelectedLayerValues({ [property]: typed / scale })}
      />
    </div>
  );
}
