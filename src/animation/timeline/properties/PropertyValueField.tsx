import { type AnimatableProperty, type Layer, propertyValueAt } from '#animation/document';
import { propertyLabel, propertyRanges, translate } from '#platform';
import { NumberField } from '../numbers/NumberField';
import { useAtTime, useTimeline } from '../panel/useTimeline';
import { propertyScale, propertyUnit } from './propertyUnits';

interface PropertyValueFieldProps {
  layer: Layer;
  property: AnimatableProperty;
  disabled: boolean;
  step?: number;
  caption?: string;
  className?: string;
  onStart?(): void;
}

/** What a property of a layer is at the playhead, to be typed. */
export function PropertyValueField({ layer, property, ...rest }: PropertyValueFieldProps) {
  const { core } = useTimeline();
  const scale = propertyScale(property);
  const value = usePropertyValue(layer, property);
  const [min, max] = propertyRanges[property];
  return (
    <NumberField
      label={translate('Таймлайн: {v0}, {v1}', { v0: layer.name, v1: propertyLabel(property) })}
      value={value}
      min={min * scale}
      max={max * scale}
      unit={propertyUnit(property)}
      onCommit={(typed) => core.input.onValue(layer.id, property, typed / scale)}
      {...rest}
    />
  );
}

/** The value at the playhead as it is shown, with at most three decimals. */
export function usePropertyValue(layer: Layer, property: AnimatableProperty): number {
  return useAtTime((time) => Number((propertyValueAt(layer, property, time) * propertyScale(property)).toFixed(3)));
}
