/*
 * Sets two jump buttons around the key toggle of one property, all three working on the same
 * track. The jumps find their key by the playhead and give it to `go`, which moves there through
 * `modes`.
 */
import type { Keyframe } from '#animation/document';
import { translate } from '#platform';
import { useTimeline } from '../panel/useTimeline';
import { propertyLabel } from '../properties/propertyLabels';
import type { ShownProperty } from '../properties/ShownProperty';
import { KeyJump } from './KeyJump';
import { PropertyKeyToggle } from './PropertyKeyToggle';

interface KeyNavigatorProps {
  shown: ShownProperty;
  /**
   * Reaches only the toggle: jumping changes no key, so it stays possible.
   */
  disabled: boolean;
}

/** Goes from key to key of a property, with the key at the playhead between. */
export function KeyNavigator({ shown, disabled }: KeyNavigatorProps) {
  const { modes } = useTimeline();
  const { layerId, layerName, property, track } = shown;
  const name = `${layerName}, ${propertyLabel(property)}`;
  // A key of a track carries no layer or property, so the full reference is put together here.
  const go = (key: Keyframe) => modes.goToKey({ layerId, property, id: key.id }, key);
  return (
    <>
      <KeyJump track={track} side={0} label={`${translate('Предыдущий ключ')}: ${name}`} onGo={go} />
      <PropertyKeyToggle shown={shown} disabled={disabled} />
      <KeyJump track={track} side={1} label={`${translate('Следующий ключ')}: ${name}`} onGo={go} />
    </>
  );
}
