import type { AnimatableProperty, KeyframeGroup, KeyRef } from '#animation/document';
import type { TimelineViewState } from '../TimelineViewState';
import type { EffectParameterSelection } from './EffectParameterSelection';

/** What only the timeline knows. Everything else belongs to its owner. */
export interface TimelineState extends OpenOnLayer {
  /** Layers whose properties people have opened; those of the selected one show as well. */
  expanded: ReadonlySet<string>;
  /** Closed groups of properties, as "layer:group". */
  collapsed: ReadonlySet<string>;
  /** By layer; all properties where absent. */
  filters: Readonly<Record<string, PropertyFilter>>;
  /** The property that each layer shows; "x" where absent. */
  activeProperties: Readonly<Record<string, AnimatableProperty>>;
  dockGroup: KeyframeGroup;
  keyMenu: { x: number; y: number; ref: KeyRef } | null;
  /** Seconds; where a dragged key has snapped to. */
  snapGuide: number | null;

  /** 1 to 32. */
  zoom: number;
  /** The time to which people have moved the view; null while it follows the playhead. */
  centerTime: number | null;
  /** Holds the view still while a key is dragged and the playhead goes along. */
  holdTime: number | null;
  /** The width of the track area, in pixels. */
  width: number;
  height: number;
}

/** What was opened on the selected layer, for as long as nothing else is selected. */
export interface OpenOnLayer {
  mode: TimelineViewState['mode'];
  isCurveOpen: boolean;
  isKeyEditorOpen: boolean;
  effect: EffectParameterSelection | null;
  /** The selected layer, when its properties were closed. */
  folded: string | null;
}

/** The properties that have keys at this moment, or some that were asked for. */
export type PropertyFilter = 'animated' | readonly AnimatableProperty[];
