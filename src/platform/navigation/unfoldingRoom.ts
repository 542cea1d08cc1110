import { clamp } from '#basics';

/** How far a dock may unfold, in pixels. */
export interface UnfoldingRoom {
  width: number;
  /** Above the dock. */
  height: number;
}

/** What lies free around the dock, inside the window and everything that would clip it, with the dock as the middle. */
export function unfoldingRoom(dock: HTMLElement): UnfoldingRoom {
  const { left, right, top } = dock.getBoundingClientRect();
  const bounds = { left: windowMargin, right: document.documentElement.clientWidth - windowMargin, top: windowMargin };
  for (let around = dock.parentElement; around; around = around.parentElement) {
    const { overflowX, overflowY } = getComputedStyle(around);
    const box = around.getBoundingClientRect();
    if (overflowX !== 'visible') {
      bounds.left = Math.max(bounds.left, box.left + 1);
      bounds.right = Math.min(bounds.right, box.right - 1);
    }
    if (overflowY !== 'visible') bounds.top = Math.max(bounds.top, box.top + 1);
  }
  const centre = (left + right) / 2;
  return {
    width: Math.max(0, 2 * Math.min(centre - bounds.left, bounds.right - centre)),
    height: clamp(top - bounds.top, 0, greatestHeight),
  };
}

const windowMargin = 12;

const greatestHeight = 240;
