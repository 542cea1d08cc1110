import type { Layer } from '#animation/document';
import type { TimelineStore } from './createTimelineStore';
import type { TimeAxis } from './TimeAxis';
import type { ShownInTimeline, TimelineOperations, TimelineOwner } from './TimelineOwner';
import type { TimeSource } from './TimeSource';

export type TimelineInput = ShownInTimeline & TimelineOperations & { time: TimeSource };

/** What the parts of a timeline share. */
export interface TimelineCore {
  readonly store: TimelineStore;
  readonly owner: TimelineOwner;
  /** What the owner shows at this moment, and what it may be asked for by this user. */
  readonly input: TimelineInput;
  /** The scrolling area; null outside a page. */
  area: HTMLElement | null;
  /** The selected layer, if there is one. */
  layer(): Layer | undefined;
  axis(): TimeAxis;
  /** The time on the centre line. */
  center(): number;
  /** Where a time lies now, in pixels from the left edge of the track area. */
  xOf(time: number): number;
  /** Lets go of all selected keys, as whoever moves through time by hand means those that come. */
  dropKeys(): void;
  /** Asks for the frame nearest to this time. */
  seek(time: number): void;
}
