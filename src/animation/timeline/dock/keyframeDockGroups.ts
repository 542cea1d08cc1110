/*
 * Describes the tabs of the dock as data: the group each one keys, its label and icon, and how its
 * value reads. The tabs are drawn from this list in its order, and the status line finds its text
 * by `id`. The texts are rounded for reading only.
 */
import type { Icon } from '@phosphor-icons/react';
import { ArrowClockwiseIcon } from '@phosphor-icons/react/dist/csr/ArrowClockwise';
import { ArrowsOutCardinalIcon } from '@phosphor-icons/react/dist/csr/ArrowsOutCardinal';
import { CrosshairIcon } from '@phosphor-icons/react/dist/csr/Crosshair';
import { DropHalfBottomIcon } from '@phosphor-icons/react/dist/csr/DropHalfBottom';
import { ResizeIcon } from '@phosphor-icons/react/dist/csr/Resize';
import type { KeyframeGroup, Layer } from '#animation/document';

interface KeyframeDockGroup {
  id: KeyframeGroup;
  /** A source text. */
  label: string;
  Icon: Icon;
  /** What the layer's pose is like, as people read it. */
  valueText(pose: Layer): string;
}

/** What the dock keys together, in the order of its tabs. */
export const keyframeDockGroups: readonly KeyframeDockGroup[] = [
  {
    id: 'position',
    label: 'Позиция',
    Icon: ArrowsOutCardinalIcon,
    valueText: ({ x, y }) => `X ${Math.round(x)} · Y ${Math.round(y)}`,
  },
  {
    id: 'rotation',
    label: 'Поворот',
    Icon: ArrowClockwiseIcon,
    // `Number` drops a needless zero: 12.04 becomes `12.0` and then 12, while 12.26 stays 12.3.
    valueText: ({ rotation }) => `${Number(rotation.toFixed(1))}°`,
  },
  {
    id: 'scale',
    label: 'Масштаб',
    Icon: ResizeIcon,
    // Scale is a factor, so 1.5 reads as 150%.
    valueText: ({ scaleX, scaleY }) => `${Math.round(scaleX * 100)}% · ${Math.round(scaleY * 100)}%`,
  },
  {
    id: 'opacity',
    label: 'Прозрачность',
    Icon: DropHalfBottomIcon,
    // Opacity already counts in percent and is only rounded, 49.7 to 50%.
    valueText: ({ opacity }) => `${Math.round(opacity)}%`,
  },
  {
    id: 'anchor',
    label: 'Якорь',
    Icon: CrosshairIcon,
    valueText: ({ anchorX, anchorY }) => `${Math.round(anchorX)} · ${Math.round(anchorY)}`,
  },
];
