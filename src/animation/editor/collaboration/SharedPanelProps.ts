import type { ComponentType } from 'react';
import type { AnimatableProperty, AnimationProject } from '#animation/document';
import type { ReadableStore } from '#platform';
import type { SharedComment, SharedPlace } from './EditorSession';

/** What the panel around an open shared project is given. */
export interface SharedPanelProps {
  context: ReadableStore<PanelContext>;
  /** A comment that was chosen on the timeline. */
  selectedCommentId: string | null;
  onDismissComment(): void;
  /** Goes to a place in the project. */
  onJump(place: SharedPlace): void;
  onLocalCopy(project: AnimationProject): unknown;
  onDuplicate(project: AnimationProject): unknown;
  onClose(): void;
  /** Stops playback. */
  onPause(): void;
  onComments(comments: readonly SharedComment[]): void;
  notify(text: string): void;
  /** Edits the layer of a variant, with the rooms that the open editor has. */
  Editor: ComponentType<VariantEditorProps>;
}

/** Where the user is, for comments and variants. */
export interface PanelContext {
  /** The edited composition; null is the main one. */
  readonly compositionId: string | null;
  /** Seconds. */
  readonly time: number;
  /** The frame rate of the edited composition. */
  readonly fps: number;
  readonly layerId?: string | undefined;
  readonly keyframeId?: string | undefined;
  readonly property?: AnimatableProperty | undefined;
}

/** What the embedded editor of a variant is given. */
export interface VariantEditorProps {
  project: AnimationProject;
  /** What the variant is about, if not the whole layer. */
  property?: AnimatableProperty | undefined;
  /** The editor keeps its latest project there. */
  latest: { current: AnimationProject | null };
  notify(text: string): void;
  /** The editor's own way out was taken. */
  onClose(): void;
}
