/*
 * Joins the general `KeyToggle` to one property of a layer. The toggle finds out whether a key is
 * at the playhead and asks for a label to match; a press comes back here and goes on to `modes`
 * and the owner.
 */
import { translate } from '#platform';
import { useTimeline } from '../panel/useTimeline';
import { propertyLabel } from '../properties/propertyLabels';
import type { ShownProperty } from '../properties/ShownProperty';
import { KeyToggle } from './KeyToggle';

interface PropertyKeyToggleProps {
  shown: ShownProperty;
  disabled: boolean;
}

/** The key at the playhead in a property's own line. Whoever presses it works on that property. */
export function PropertyKeyToggle({ shown, disabled }: PropertyKeyToggleProps) {
  const { core, modes } = useTimeline();
  const { layerId, layerName, property, track } = shown;
  const name = `${layerName}, ${propertyLabel(property)}`;
  return (
    <KeyToggle
      track={track}
      disabled={disabled}
      label={(isKeyed) =>
        translate(isKeyed ? 'Удалить ключ: {property}' : 'Добавить ключ: {property}', { property: name })
      }
      onToggle={() => {
        modes.workOn(layerId, property);
        // The owner hears only the layer and the property, not whether to add or to remove.
        // `core.input` is read at the press, so the operation is the current one.
        core.input.onToggleKey(layerId, property);
      }}
    />
  );
}
