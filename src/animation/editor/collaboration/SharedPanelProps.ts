import type { ComponentType } from 'react';
import type { AnimatableProperty, AnimationProject } from '#animation/document';
import type { ReadableStore } from '#platform';
import type { SharedComment, SharedPlace } from './EditorSession';

/** What the panel around an open shared project is given. */
export interface SharedPanelProps {
  context: ReadableStore<PanelContext>;
  /** The comment that was chosen on the timeline. */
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
  /** Edits the layer of a variant. */
  Editor: ComponentType<VariantEditorProps>;
}

/** Where the user is, for comments and variants. */
export interface PanelContext {
  readonly compositionId: string | null;
  /** Seconds. */
  readonly time: number;
  readonly fps: number;
  readonly layerId: string | undefined;
  readonly keyframeId: string | undefined;
  readonly property: AnimatableProperty | undefined;
}

export interface VariantEditorProps {
  project: AnimationProject;
  /** The editor keeps its latest project there. */
  latest: { current: AnimationProject | null };
  notify(text: string): void;
  onClose(): void;
}
