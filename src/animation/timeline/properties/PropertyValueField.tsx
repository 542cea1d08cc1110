/*
 * Shows a property's value at the playhead and sends typed values to the timeline. Shown and
 * stored units differ by a scale: value and limits are multiplied by it, and what is typed is
 * divided by it. A `scaleX` stored as 1.5 reads 150, and typing 200 sends 2.
 */
import type { ReactNode } from 'react';
import { translate } from '#platform';
import { LiveNumberField } from '../numbers/LiveNumberField';
import { useAtTime, useTimeline } from '../panel/useTimeline';
import { propertyLabel } from './propertyLabels';
import { propertyRanges } from './propertyRanges';
import { propertyUnit } from './propertyUnits';
import { type ShownProperty, shownValueAt } from './ShownProperty';
import { usePropertyScale } from './usePropertyScale';

interface PropertyValueFieldProps {
  shown: ShownProperty;
  disabled: boolean;
  /** How many are shown at most. */
  decimals?: number;
  step?: number;
  icon?: ReactNode;
  className?: string;
  onStart?(): void;
}

/** What a property of a layer is at the playhead, to be typed. */
export function PropertyValueField({ shown, decimals, ...rest }: PropertyValueFieldProps) {
  const { core, modes } = useTimeline();
  const { layerId, layerName, property } = shown;
  const scale = usePropertyScale(layerId, property);
  const value = useShownValue(shown, decimals);
  const [min, max] = propertyRanges[property];
  return (
    <LiveNumberField
      label={translate('Таймлайн: {v0}, {v1}', { v0: layerName, v1: propertyLabel(property) })}
      value={value}
      min={min * scale}
      max={max * scale}
      unit={propertyUnit(property)}
      onCommit={(typed) => {
        // Comes before the value, so that this property is already the one worked on when the
        // value arrives.
        modes.workOn(layerId, property);
        core.input.onValue(layerId, property, typed / scale);
      }}
      {...rest}
    />
  );
}

/** The value at the playhead as it is shown. */
export function useShownValue(shown: ShownProperty, decimals = 3): number {
  const scale = usePropertyScale(shown.layerId, shown.property);
  // Rounded after scaling, so the decimals count in shown units. 12.3401 and 12.3404 both give
  // 12.34, and a change too small to show leaves the result the same.
  return useAtTime((time) => Number((shownValueAt(shown, time) * scale).toFixed(decimals)));
}
