/*
 * Shows a gradient's direction, size and centre as numbers and makes a new gradient from what is
 * typed or clicked. Nothing is stored here: the numbers are read from the gradient and the layer's
 * size at each render, and changes leave through `onChange`.
 */
import { translate } from '#platform';
import { Button } from '#platform/ui';
import { describeGradient } from './describeGradient';
import { FillNumberField } from './FillNumberField';
import styles from './GradientEditor.module.css';
import type { GradientPartProps } from './GradientStops';
import type { LayerSize } from './gradientMatrixOnLayer';
import { setGradientAngle, setGradientCenter, setGradientRadius } from './setGradientGeometry';

/** Where a gradient lies on its layer. */
export function GradientPlacement({ gradient, layer, edits, onChange }: GradientPartProps & { layer: LayerSize }) {
  // The angle comes from `atan2`, within -180 to 180, so a typed 270 is read back as -90. A
  // default radial gradient on a layer of 200 × 100 has a radius of 0.5 × √(200 × 100) / 100,
  // about 70.7 %.
  const { angle, radius, centerX, centerY } = describeGradient(gradient, layer);
  // A centre may lie outside the layer: -20 for Y is above its top edge. Each centre field passes
  // the other's current value along, so that only one axis moves.
  const center = { edits, unit: '%', min: -1000, max: 1000, step: 0.1 };
  // The fields name their control, which joins successive changes into one edit. The buttons name
  // none, so a click is a finished edit.
  return (
    <>
      <div className={styles.numbers}>
        <FillNumberField
          edits={edits}
          control="direction"
          label="Направление градиента °"
          caption="Направление"
          unit="°"
          value={angle}
          min={-360}
          max={360}
          onChange={(typed) => onChange(setGradientAngle(gradient, layer, typed), 'direction')}
        />
        {gradient.type === 'radial' && (
          <FillNumberField
            edits={edits}
            control="radius"
            label="Размер градиента %"
            caption="Размер"
            unit="%"
            value={radius}
            min={0}
            max={1000}
            step={0.1}
            onChange={(typed) => onChange(setGradientRadius(gradient, layer, typed), 'radius')}
          />
        )}
        <FillNumberField
          {...center}
          control="center-x"
          label="Центр градиента X %"
          caption="Центр X"
          value={centerX}
          onChange={(typed) => onChange(setGradientCenter(gradient, layer, typed, centerY), 'center-x')}
        />
        <FillNumberField
          {...center}
          control="center-y"
          label="Центр градиента Y %"
          caption="Центр Y"
          value={centerY}
          onChange={(typed) => onChange(setGradientCenter(gradient, layer, centerX, typed), 'center-y')}
        />
      </div>
      <fieldset className={styles.directions} aria-label={translate('Направление градиента')}>
        {[0, 45, 90, 135].map((degrees) => (
          <Button key={degrees} onClick={() => onChange(setGradientAngle(gradient, layer, degrees))}>
            {degrees}°
          </Button>
        ))}
        <Button onClick={() => onChange(setGradientCenter(gradient, layer, 50, 50))}>{translate('По центру')}</Button>
      </fieldset>
    </>
  );
}
