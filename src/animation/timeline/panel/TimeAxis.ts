import { clamp } from '#basics';

/** How time lies across the tracks, in pixels of the track area. It stays the same while the tracks slide. */
export interface TimeAxis {
  /** The width of the column with the labels, at the left. */
  gutter: number;
  /** The width of the track area with the gutter. */
  width: number;
  duration: number;
  pixelsPerSecond: number;
  /** Where the playhead stands still. */
  centerLine: number;
  /** In the overview the tracks stop sliding when an end has come into view. */
  isOverview: boolean;
}

export function timeAxisOf(width: number, zoom: number, duration: number, isOverview: boolean): TimeAxis {
  const gutter = isOverview ? overviewGutter(width) : narrowGutter;
  return {
    gutter,
    width,
    duration,
    pixelsPerSecond: (Math.max(leastTrackWidth, width - gutter) * zoom) / duration,
    centerLine: isOverview ? gutter + (width - gutter) / 2 : width / 2,
    isOverview,
  };
}

/** The time on the centre line: the one to which people have moved the view, else the one that it follows. */
export function viewCenterOf(axis: TimeAxis, followed: number, override: number | null): number {
  if (override !== null) return override;
  if (!axis.isOverview) return followed;
  const halfSpan = Math.min(axis.duration / 2, Math.max(0, axis.width - axis.gutter) / (2 * axis.pixelsPerSecond));
  return clamp(followed, halfSpan, axis.duration - halfSpan);
}

const leastTrackWidth = 240;
const narrowGutter = 44;

/** Whether tracks of this width have room for long names and for rows of one line. An upright tablet has. */
export function isWide(width: number): boolean {
  return width >= 684;
}

function overviewGutter(width: number): number {
  if (isWide(width)) return Math.min(360, Math.round(0.42 * width));
  // Beside the picture of a tablet there is room for whole names.
  return width >= 480 ? 212 : Math.min(184, Math.round(0.55 * width));
}
