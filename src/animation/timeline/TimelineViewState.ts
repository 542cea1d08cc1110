import type { AnimatableProperty } from '#animation/document';

/** What part of the timeline is in view, and in which of its modes. */
export interface TimelineViewState {
  /** 1 to 32. */
  zoom: number;
  /** Seconds; absent while the view follows the playhead. */
  centerTime?: number;
  /** Pixels. */
  scrollTop: number;
  mode: 'layers' | 'layer' | 'property' | 'effects';
  property?: AnimatableProperty;
  effectId?: string;
  effectParameter?: string;
  curveOpen?: boolean;
}
