import type { Vector } from '#basics';

/** Where the bubbles rest, in pixels from the middle of the button that they come out of. */
export function bubbleHomes(count: number): Vector[] {
  return anglesByCount[count - 1].map((degrees) => {
    const angle = (degrees / 180) * Math.PI;
    return [Math.cos(angle) * radius, Math.sin(angle) * radius];
  });
}

const radius = 112;

/** 0 points to the right, -90 up. */
const anglesByCount = [[-90], [-125, -55], [-150, -90, -30], [-160, -117, -63, -20]];
