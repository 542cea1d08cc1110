import { clamp } from '#basics';
import { rubberBand } from '#platform';

/** Where the thumb stands, in pixels from the slider's left edge, when its value has come `share` of the way. */
export function thumbPosition(share: number, width: number): number {
  return edge + share * Math.max(0, width - 2 * edge);
}

/** Where a pointer at `x` pulls the thumb: past an end it follows ever less. */
export function pulledPosition(x: number, width: number): number {
  return rubberBand(x, edge, Math.max(edge, width - edge), 18);
}

interface JellyPose {
  /** The thumb's centre, and how fast it moves in pixels per second. */
  x: number;
  speed: number;
  /** The thumb's size; 1 at rest. */
  size: number;
  /** The bubble's centre; it lags behind the thumb. */
  bubbleX: number;
  bubbleY: number;
  bubbleScale: number;
}

/** The styles that show a pose. The faster the thumb, the longer it gets; the further the bubble lags, the more it leans. */
export function jellyStyles({ x, speed, size, bubbleX, bubbleY, bubbleScale }: JellyPose, width: number) {
  const stretch = 1 + Math.min(Math.abs(speed) / 2400, 0.4);
  const tilt = clamp((bubbleX - x) * 0.9, -28, 28);
  const bubble = `translate(${bubbleX - 18}px, ${bubbleY - 18}px) rotate(${tilt}deg) scale(${bubbleScale})`;
  return {
    // The fill fades in over the first pixels of travel, so that nothing shows behind a thumb at the start.
    fill: { width: `${clamp(x, 0, width) * clamp((x - edge) / edge, 0, 1)}px` },
    thumb: { transform: `translate(${x - 14}px, 8px) scale(${stretch * size}, ${size / stretch})` },
    bubble: { transform: bubble },
    text: { transform: bubble, opacity: String(clamp((bubbleScale - 0.7) / 0.25, 0, 1)) },
  };
}

/** The thumb's centre stays this far from both ends. */
const edge = 12;
