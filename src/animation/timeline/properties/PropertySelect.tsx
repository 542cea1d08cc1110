import type { AnimatableProperty } from '#animation/document';
import { propertyLabel, propertyLabels, translate } from '#platform';
import { remembered, SelectField } from '#platform/ui';
import { useTimeline } from '../panel/useTimeline';

interface PropertySelectProps {
  layerId: string;
  isComposition: boolean;
  property: AnimatableProperty;
  /** Stands before the chosen name. */
  label?: string;
  className?: string;
}

/** Chooses the property that is edited. */
export const PropertySelect = remembered(function PropertySelect({
  layerId,
  isComposition,
  property,
  ...rest
}: PropertySelectProps) {
  const { modes } = useTimeline();
  const properties = (Object.keys(propertyLabels) as AnimatableProperty[]).filter(
    // What a composition shows has strokes of its own.
    (id) => id !== 'strokeWidth' || !isComposition,
  );
  return (
    <SelectField
      aria-label={translate('Активное свойство')}
      options={properties.map((id) => ({ id, name: propertyLabel(id) }))}
      value={property}
      onChange={(id) => modes.openProperty(layerId, id)}
      {...rest}
    />
  );
});
