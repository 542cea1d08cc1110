import { clamp } from '#basics';

/** Where the bubble lies in the window, in pixels. */
export interface TooltipPlace {
  left: number;
  right: number;
  top: number;
  /** The control's centre, to which the tail points. */
  arrow: number;
  isBelow: boolean;
}

/** The bubble over the control, or below one that is too close to the window's top, and always inside the window. */
export function placeTooltip(control: DOMRect, textWidth: number, windowWidth: number): TooltipPlace {
  const width = clamp(textWidth, 30, windowWidth - 2 * margin);
  const arrow = control.left + control.width / 2;
  const left = clamp(arrow - width / 2, margin, Math.max(margin, windowWidth - width - margin));
  const isBelow = control.top < 54;
  return { left, right: left + width, arrow, isBelow, top: isBelow ? control.bottom + 12 : control.top - 46 };
}

const margin = 8;
