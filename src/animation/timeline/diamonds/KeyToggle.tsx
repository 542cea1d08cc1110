import { DiamondIcon } from '@phosphor-icons/react/dist/csr/Diamond';
import type { AnimatableProperty, Layer } from '#animation/document';
import { classNames, IconButton } from '#app/ui';
import { useAtTime, useTimeline } from '../panel/useTimeline';
import styles from './KeyToggle.module.css';
import { keyNear } from './keyNear';

interface KeyToggleProps {
  layer: Layer;
  property: AnimatableProperty;
  /** The button's name, which depends on whether there is a key at the playhead. */
  label(isKeyed: boolean): string;
  disabled: boolean;
  className?: string;
}

/** Adds a key at the playhead, or removes the one that is there. */
export function KeyToggle({ layer, property, label, disabled, className }: KeyToggleProps) {
  const { core } = useTimeline();
  const track = layer.tracks[property];
  const isKeyed = useAtTime((time) => !!keyNear(track, time, core.input.project.fps));
  return (
    <IconButton
      label={label(isKeyed)}
      className={classNames(isKeyed && styles.keyed, className)}
      aria-pressed={isKeyed}
      disabled={disabled}
      onClick={() => core.input.onToggleKey(layer.id, property)}
    >
      <DiamondIcon weight={isKeyed ? 'fill' : 'regular'} />
    </IconButton>
  );
}
