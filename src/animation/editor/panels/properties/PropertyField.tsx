import type { AnimatableProperty } from '#animation/document';
import { propertyLabel } from '#animation/timeline';
import { translate } from '#platform';
import { NumberField } from '#platform/ui';
import { useEditor } from '../../useEditor';
import { KeyButton } from './KeyButton';
import styles from './PropertyField.module.css';
import { usePose } from './usePose';

interface PropertyFieldProps {
  property: AnimatableProperty;
  /** A source text. */
  caption: string;
  /** The range of the shown number. */
  min: number;
  max: number;
  step?: number;
  /** The shown number is so many times the stored one. */
  factor?: number;
}

/** The selected layer's value at the playhead, with the button for its key there. */
export function PropertyField({ property, caption, min, max, step = 1, factor = 1 }: PropertyFieldProps) {
  const { values } = useEditor();
  const value = usePose((pose) => Math.round(pose[property] * factor * 100) / 100);
  if (value === undefined) return null;
  return (
    <div className={styles.field}>
      <NumberField
        label={propertyLabel(property)}
        caption={translate(caption)}
        icon={<KeyButton property={property} />}
        value={value}
        min={min}
        max={max}
        step={step}
        onCommit={(typed) => values.setSelectedLayerValues({ [property]: typed / factor })}
      />
    </div>
  );
}
