import type { AnimatableProperty, AnimationProject } from '#animation/document';
import type { TimelineViewState } from '#animation/timeline';
import type { EditorPanel } from '../EditorState';

/** What the editor asks of the session of a shared project. The host opens and closes it. */
export interface EditorSession {
  readonly userId: string;
  /** Called with each project to show; the editor sets it. */
  onProject(project: AnimationProject): void;
  /** Called with what the followed participant sees; the editor sets it. */
  onFollow(presence: PresenceState): void;
  start(): void;
  getSnapshot(): SessionSnapshot;
  /** Calls the listener after every change of the snapshot; the result ends that. */
  subscribe(listener: () => void): () => void;
  /**
   * Takes the difference of two projects into the open action and returns the shared project with it. Throws when it is refused.
   * The first label that comes names the action.
   */
  edit(before: AnimationProject, after: AnimationProject, label: string): AnimationProject;
  /** Edits between these two become one undo step. */
  beginAction(): void;
  endAction(): void;
  undo(): void;
  redo(): void;
  /** The user does something himself, which pauses the following of others. */
  manualInteraction(): void;
  updatePresence(presence: PresenceState): void;
}

export interface SessionSnapshot {
  room: { id: string; role: 'owner' | 'editor' | 'viewer' };
  /** Everybody's edits, also those that the server doesn't have yet. */
  project: AnimationProject;
  status: string;
  canUndo: boolean;
  canRedo: boolean;
  following: boolean;
  followPaused: boolean;
}

/** What one participant has before his eyes. */
export interface PresenceState {
  compositionId: string | null;
  /** Millionths of a frame. */
  timeTick: number;
  selectedLayerId?: string | null;
  property?: AnimatableProperty;
  panel?: EditorPanel;
  timeline?: TimelineViewState;
  timelineZoom?: number;
  timelineScroll?: number;
  preview?: { x: number; y: number; zoom: number };
  playing?: boolean;
}
