import type { Point, Rect, ResizeHandle, Size } from '#design/scene';

/** The new box of a layer whose handle was pulled, in the space of the old one. A ratio is width over height. */
export function resizedBox(
  handle: ResizeHandle,
  old: Size,
  way: Point,
  ratio: number | null,
  { x: left, y: top }: Point = { x: 0, y: 0 },
): Rect {
  const [west, north] = [handle.includes('w'), handle.includes('n')];
  const [east, south] = [handle.includes('e'), handle.includes('s')];
  const across = west ? -way.x : east ? way.x : 0;
  const down = north ? -way.y : south ? way.y : 0;
  const size = { width: old.width + across, height: old.height + down };
  const { width, height } = ratio === null ? size : inRatio(handle, size, ratio);
  const isCorner = handle.length === 2;
  /** Sides of which neither is pulled stay around their middle. */
  const offset = (pullsStart: boolean, pullsEnd: boolean, before: number, now: number) => {
    if (pullsStart) return before - now;
    return pullsEnd || isCorner || ratio === null ? 0 : (before - now) / 2;
  };
  const box = {
    x: left + offset(west, east, old.width, width),
    y: top + offset(north, south, old.height, height),
    width,
    height,
  };
  return turnedAround(box, old);
}

/** The same for a pull that moves the opposite side as far the other way. */
export function centeredBox(handle: ResizeHandle, old: Size & Partial<Point>, way: Point, ratio: number | null): Rect {
  const { width, height } = resizedBox(handle, old, { x: 2 * way.x, y: 2 * way.y }, ratio);
  const { x = 0, y = 0 } = old;
  return { x: x + (old.width - width) / 2, y: y + (old.height - height) / 2, width, height };
}

function inRatio(handle: ResizeHandle, { width, height }: Size, ratio: number): Size {
  const leastWidth = Math.max(1, ratio);
  const leastHeight = Math.max(1, 1 / ratio);
  const isWide = Math.abs(width) > Math.abs(height) * ratio;
  const drivesWidth = handle === 'e' || handle === 'w' || (handle.length === 2 && isWide);
  const sign = (value: number) => (value < 0 ? -1 : 1);
  const otherSign = (value: number) => (handle.length === 2 ? sign(value) : 1);
  if (drivesWidth) {
    const most = Math.max(Math.abs(width), leastWidth);
    return { width: sign(width) * most, height: (otherSign(height) * most) / ratio };
  }
  const most = Math.max(Math.abs(height), leastHeight);
  return { width: otherSign(width) * most * ratio, height: sign(height) * most };
}

/** Pulled past its other side, a box lies on that. A line has no height, also when it gets longer. */
function turnedAround({ x, y, width, height }: Rect, old: Size): Rect {
  return {
    x: width < 0 ? x + width : x,
    y: height < 0 ? y + height : y,
    width: Math.max(Math.min(1, old.width), Math.abs(width)),
    height: Math.max(Math.min(1, old.height), Math.abs(height)),
  };
}
