import type { ComponentProps } from 'react';
import type { Layer } from '#animation/document';
import { classNames } from '#platform/ui';
import { useOwner } from '../panel/useTimeline';
import styles from './LayerBar.module.css';
import { layerColor } from './layerColor';

interface LayerBarProps extends ComponentProps<'button'> {
  layer: Layer;
  pixelsPerSecond: number;
  isSelected: boolean;
}

/** When a layer shows, in its own colour. */
export function LayerBar({ layer, pixelsPerSecond, isSelected, className, ...rest }: LayerBarProps) {
  const { project } = useOwner();
  return (
    <button
      type="button"
      className={classNames(styles.bar, isSelected && styles.selected, !layer.visible && styles.hidden, className)}
      style={{
        left: layer.inPoint * pixelsPerSecond,
        width: Math.max(10, (layer.outPoint - layer.inPoint) * pixelsPerSecond),
        ['--color' as string]: layerColor(layer, project.compositions),
      }}
      {...rest}
    />
  );
}
