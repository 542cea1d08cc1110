/*
 * Lists the properties of a layer and opens the chosen one through the timeline's modes. The list
 * is either flat, in the order of `propertyLabels`, or follows the timeline's groups; either way a
 * composition goes without the stroke width.
 */
import type { AnimatableProperty } from '#animation/document';
import { translate } from '#platform';
import { remembered, SelectField } from '#platform/ui';
import { useTimeline } from '../panel/useTimeline';
import { propertyLabel, propertyLabels } from './propertyLabels';
import { timelinePropertyGroups } from './timelinePropertyGroups';

interface PropertySelectProps {
  layerId: string;
  isComposition: boolean;
  property: AnimatableProperty;
  /** Whether the list has headings. */
  isGrouped?: boolean;
  /** Stands before the chosen name. */
  label?: string;
  className?: string;
}

/** Chooses the property that is edited. */
export const PropertySelect = remembered(function PropertySelect({
  layerId,
  isComposition,
  property,
  isGrouped = false,
  ...rest
}: PropertySelectProps) {
  const { modes } = useTimeline();
  // Built while drawing, because the names are translated at that moment; a constant of the module
  // would keep the language it was loaded with.
  const options = isGrouped ? groupedOptions() : (Object.keys(propertyLabels) as AnimatableProperty[]).map(optionOf);
  return (
    <SelectField
      aria-label={translate('Активное свойство')}
      // What a composition shows has strokes of its own.
      options={options.filter(({ id }) => id !== 'strokeWidth' || !isComposition)}
      value={property}
      onChange={(id) => modes.openProperty(layerId, id)}
      {...rest}
    />
  );
});

const optionOf = (id: AnimatableProperty) => ({ id, name: propertyLabel(id) });

function groupedOptions() {
  // The result is one flat list in which each option carries its heading, so the filter for
  // compositions works on both forms alike.
  return timelinePropertyGroups.flatMap(({ label, properties }) =>
    properties.map((id) => ({ ...optionOf(id), group: translate(label) })),
  );
}
