import type { AnimatableProperty, Layer } from '#animation/document';
import { propertyLabel, propertyLabels, translate } from '#platform';
import { SelectField } from '#platform/ui';
import { useTimeline } from '../panel/useTimeline';

interface PropertySelectProps {
  layer: Layer;
  property: AnimatableProperty;
  /** Stands before the chosen name. */
  label?: string;
  className?: string;
}

/** Chooses the property that is edited. */
export function PropertySelect({ layer, property, ...rest }: PropertySelectProps) {
  const { modes } = useTimeline();
  const properties = (Object.keys(propertyLabels) as AnimatableProperty[]).filter(
    // What a composition shows has strokes of its own.
    (id) => id !== 'strokeWidth' || !layer.compositionId,
  );
  return (
    <SelectField
      aria-label={translate('Активное свойство')}
      options={properties.map((id) => ({ id, name: propertyLabel(id) }))}
      value={property}
      onChange={(id) => modes.openProperty(layer.id, id)}
      {...rest}
    />
  );
}
