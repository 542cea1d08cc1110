import type {
  AnimatableProperty,
  AnimationProject,
  AnyKeyRef,
  EasingName,
  KeyBezier,
  KeyframeGroup,
  KeyRef,
  LayerEffect,
  Track,
} from '#animation/document';
import type { ReadableStore } from '#platform';
import type { EditPhase } from '../EditPhase';
import type { PropertyValues } from '../pad/padValues';
import type { TimelineViewState } from '../TimelineViewState';
import type { TrackStep } from '../TrackStep';
import type { TimeSource } from './TimeSource';

/** The timeline changes nothing itself: its owner has what there is to show, and does what the timeline asks for. */
export interface TimelineOwner extends TimelineOperations {
  readonly shown: ReadableStore<ShownInTimeline>;
  /** The current time, which moves without a change of what is shown. */
  readonly time: TimeSource;
}

/** What there is to show. */
export interface ShownInTimeline {
  /** The edited composition. A new panel is made for each (by a React `key`). */
  project: AnimationProject;
  selected: string | null;
  /** The last one is the primary key. */
  selectedKeys: readonly AnyKeyRef[];
  /** The layers chosen together; null unless several are being chosen. */
  layerSelection: readonly string[] | null;
  /** A viewer looks around and selects, but edits nothing. */
  readOnly: boolean;
  /** The factor of dragging and turning the wheel through time, 0.25 to 4. */
  scrollSensitivity: number;
  keyframeMode: KeyframeMode;
  autoKey: boolean;
  /** A layer or one of its effects that should come into view; each new object is a new request. */
  revealLayer?: { id: string; effectId?: string } | null;
  canPasteKey: boolean;
  /** Only in a shared project. */
  collaboration?: TimelineCollaboration;
}

/** How the timeline offers the work on keys: "ae" has a strip of actions for the selected keys, "alight" a dock of property groups. */
export type KeyframeMode = 'ae' | 'alight';

/** What a hand takes of the bar that shows a layer's time. */
export type LayerTimePart = 'in' | 'out' | 'whole';

/** What the timeline asks for. A control whose operation is missing is disabled. */
export interface TimelineOperations {
  onTime(time: number): void;
  onSelect(layerId: string): void;
  onDeselect?(): void;
  onSelectKeys(keys: readonly AnyKeyRef[]): void;

  /** One step of dragging keys, or copies of them, by `delta` seconds since the drag began; the final one ends the drag. */
  onMoveKeys(keys: readonly AnyKeyRef[], delta: number, final: boolean, duplicate: boolean): void;
  /** What is being dragged goes back. */
  onCancelMoveKeys(): void;
  /** One step of dragging a layer in time, or one end of it, by `delta` seconds since the drag began; the final one ends the drag. */
  onDragLayerTime?(layerId: string, part: LayerTimePart, delta: number, final: boolean): void;
  onEaseKeys?(keys: readonly AnyKeyRef[], easing: EasingName, bezier?: KeyBezier): void;
  onToggleKeyEasyEase?(key: KeyRef): void;
  onToggleKeyHold?(keys: readonly AnyKeyRef[]): void;
  /** Keys of all properties of a group at the playhead. */
  onTogglePairedKey?(layerId: string, group: KeyframeGroup): void;
  onJumpKey?(direction: 'prev' | 'next', properties: readonly AnimatableProperty[]): void;
  onKeyframeMode(mode: KeyframeMode): void;

  /** Adds or removes the key at the playhead. */
  onToggleKey(layerId: string, property: AnimatableProperty): void;
  /** A value at the playhead, in the unit in which it is stored. */
  onValue(layerId: string, property: AnimatableProperty, value: number): void;
  onShapeValue(layerId: string, field: 'sides', value: number): void;
  /** `isPasteBeside` says that the way to paste it stands beside what was pressed. */
  onCopyKey?(key: AnyKeyRef, isPasteBeside?: boolean): void;
  onPasteKey?(layerId: string, property: AnimatableProperty): void;
  onDuplicateKeys?(keys: readonly AnyKeyRef[]): void;
  onDeleteKeys?(keys: readonly AnyKeyRef[]): void;

  /** Gives a property its first key or removes all its keys. */
  onToggleAnimation?(layerId: string, property: AnimatableProperty): void;
  onToggleLock?(layerId: string): void;
  /** Shows or hides a layer. */
  onToggle(layerId: string): void;
  onLayerAction?(action: LayerAction): void;
  onLayerSelection?(layerIds: readonly string[] | null): void;
  onGroupLayers?(): void;
  onAnimateLayers?(): void;
  /** Adds a layer. */
  onAdd(): void;
  /** Opens the properties panel, at a section or at what the user is busy with. */
  onEditProperties?(section?: 'timing'): void;
  /** Shows the points of the selected layer, or the composition that it shows. */
  onEditShape?(): void;

  onGraphTrackChange?(layerId: string, property: AnimatableProperty, ...step: TrackStep): Track | undefined;
  /** The answer to "start" are the values to work from. `shown` is the one of them that the timeline shows, and goes on to show. */
  onAdjustValues?(
    layerId: string,
    values: PropertyValues,
    phase: EditPhase,
    shown: AnimatableProperty,
  ): PropertyValues | undefined;
  /** `recordUndo` is false for previews. */
  onUpdateEffects?(layerId: string, effects: readonly LayerEffect[], recordUndo?: boolean): void;
  onEffectGraphTrackChange?(
    layerId: string,
    effectId: string,
    parameter: string,
    ...step: TrackStep
  ): Track | undefined;
  onAddEffect?(layerId: string): void;
  /** They were copied: all that pastes means them now. */
  onCopyEffects?(effects: readonly LayerEffect[]): void;
}

/** What the buttons of a layer ask for; all act on the selected layer. */
export type LayerAction = 'split' | 'timing' | 'duplicate' | 'delete' | 'raise' | 'lower' | 'lock';

/** The others who work in the same composition. A `frame` is a time in frames and may lie between two. */
export interface TimelineCollaboration {
  compositionId: string | null;
  participants: readonly TimelineParticipant[];
  comments: readonly { id: string; frame: number; text: string }[];
  onJump(userId: string): void;
  onComment(commentId: string): void;
  /** The timeline of whoever is being followed; null when nobody is. */
  followView: TimelineViewState | null;
  onViewChange(view: TimelineViewState): void;
}

export interface TimelineParticipant {
  id: string;
  userId: string;
  name: string;
  color: string;
  compositionId: string | null;
  frame: number | null;
  selectedLayerId: string | null;
  property?: AnimatableProperty | null;
}
