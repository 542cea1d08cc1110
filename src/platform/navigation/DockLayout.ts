import { itemButtons } from './itemButtons';

/** Where the items lie inside the dock, in pixels. */
export interface DockLayout {
  /** Without borders. */
  width: number;
  /** The first item's, which the drop has at rest. */
  itemWidth: number;
  /** From one item's left edge to the next one's. */
  spacing: number;
  centres: number[];
}

/** A dock of five tools, until it is measured. */
export const unmeasuredDock: DockLayout = { width: 308, itemWidth: 56, spacing: 60, centres: [] };

export function measureDock(dock: HTMLElement): DockLayout {
  const buttons = itemButtons(dock);
  const [first, second] = buttons;
  return {
    width: dock.clientWidth,
    itemWidth: first?.offsetWidth || unmeasuredDock.itemWidth,
    spacing: second ? second.offsetLeft - first.offsetLeft : unmeasuredDock.spacing,
    centres: buttons.map(({ offsetLeft, offsetWidth }) => offsetLeft + offsetWidth / 2),
  };
}
