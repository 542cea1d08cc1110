import { readColor } from '#basics';

/** The colour in which something is drawn on a ground: white where its own could hardly be told from it. */
export function inkOn(ground: string, ink: string): string {
  const [below, own] = [readColor(ground), readColor(ink)];
  const isSeen = !below || !own || Math.hypot(below[0] - own[0], below[1] - own[1], below[2] - own[2]) > 0.25;
  return isSeen ? ink : '#ffffff';
}

/** Lines. */
export const lineInk = '#008bff';
/** Closed shapes. */
export const shapeInk = '#7256f2';
