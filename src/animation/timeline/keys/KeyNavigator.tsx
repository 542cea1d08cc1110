import type { AnimatableProperty, Keyframe, Layer } from '#animation/document';
import { propertyLabel, translate } from '#platform';
import { useTimeline } from '../panel/useTimeline';
import { KeyJump } from './KeyJump';
import { KeyToggle } from './KeyToggle';

interface KeyNavigatorProps {
  layer: Layer;
  property: AnimatableProperty;
  disabled: boolean;
}

/** Goes from key to key of a property, with the key at the playhead between. */
export function KeyNavigator({ layer, property, disabled }: KeyNavigatorProps) {
  const { core, modes } = useTimeline();
  const track = layer.tracks[property];
  const name = `${layer.name}, ${propertyLabel(property)}`;
  const go = (key: Keyframe) => modes.goToKey({ layerId: layer.id, property, id: key.id }, key);
  return (
    <>
      <KeyJump track={track} side={0} label={`${translate('Предыдущий ключ')}: ${name}`} onGo={go} />
      <KeyToggle
        track={track}
        disabled={disabled}
        label={(isKeyed) =>
          translate(isKeyed ? 'Удалить ключ: {property}' : 'Добавить ключ: {property}', { property: name })
        }
        onToggle={() => core.input.onToggleKey(layer.id, property)}
      />
      <KeyJump track={track} side={1} label={`${translate('Следующий ключ')}: ${name}`} onGo={go} />
    </>
  );
}
