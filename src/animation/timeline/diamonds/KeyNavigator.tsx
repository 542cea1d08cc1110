/*
 * Draws two jump buttons around a key toggle, for one property of one layer. Each jump looks on
 * its own side of the playhead, is disabled when there is no key there, and otherwise hands the
 * key it finds to `modes.goToKey`. The same lookup serves both the disabled state, which follows
 * time, and the click.
 */
import { CaretLeftIcon } from '@phosphor-icons/react/dist/csr/CaretLeft';
import { CaretRightIcon } from '@phosphor-icons/react/dist/csr/CaretRight';
import type { AnimatableProperty, Layer } from '#animation/document';
import { propertyLabel, translate } from '#app';
import { IconButton } from '#app/ui';
import { useAtTime, useTimeline } from '../panel/useTimeline';
import { KeyToggle } from './KeyToggle';
import { keysBeside } from './keyNear';

interface KeyNavigatorProps {
  layer: Layer;
  property: AnimatableProperty;
  /**
   * Reaches the toggle alone; the jumps depend only on whether there is a key to go to.
   */
  disabled: boolean;
}

/** Goes from key to key of a property, with the key at the playhead between. */
export function KeyNavigator({ layer, property, disabled }: KeyNavigatorProps) {
  const name = `${layer.name}, ${propertyLabel(property)}`;
  return (
    <>
      <KeyJump layer={layer} property={property} side={0} label={`${translate('Предыдущий ключ')}: ${name}`} />
      <KeyToggle
        layer={layer}
        property={property}
        disabled={disabled}
        label={(isKeyed) =>
          translate(isKeyed ? 'Удалить ключ: {property}' : 'Добавить ключ: {property}', { property: name })
        }
      />
      <KeyJump layer={layer} property={property} side={1} label={`${translate('Следующий ключ')}: ${name}`} />
    </>
  );
}

interface KeyJumpProps {
  layer: Layer;
  property: AnimatableProperty;
  /** 0 is the key before the playhead, 1 the one after it. */
  side: 0 | 1;
  label: string;
}

function KeyJump({ layer, property, side, label }: KeyJumpProps) {
  const { core, modes } = useTimeline();
  const keyAt = (time: number) => keysBeside(layer.tracks[property], time, core.input.project.fps)[side];
  const hasKey = useAtTime((time) => !!keyAt(time));
  return (
    <IconButton
      label={label}
      disabled={!hasKey}
      onClick={() => {
        // Looked up anew at the click, because `hasKey` tells only that there is a key, not which
        // one.
        const key = keyAt(core.input.time.now());
        if (key) modes.goToKey({ layerId: layer.id, property, id: key.id }, key);
      }}
    >
      {side ? <CaretRightIcon /> : <CaretLeftIcon />}
    </IconButton>
  );
}
