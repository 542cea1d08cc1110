import type { AnimatableProperty, AnimationProject } from '#animation/document';
import type { TimelineViewState } from '#animation/timeline';

/** What the editor uses of a shared project's session. The host opens and closes it. */
export interface EditorSession {
  readonly userId: string;
  /** Hears of what the others changed. */
  onProject: (project: AnimationProject) => void;
  /** Hears where the participant is whose view this user follows. */
  onFollow: (place: SharedPlace) => void;
  start(): Promise<void>;
  getSnapshot(): SessionSnapshot;
  subscribe(listener: () => void): () => void;
  /** Takes over what differs between the two, and gives the project as all have it. */
  edit(previous: AnimationProject, next: AnimationProject, label?: string): AnimationProject;
  readonly isActionOpen: boolean;
  /** All edits until the action ends are one step back. */
  beginAction(label?: string): void;
  endAction(): void;
  undo(): void;
  redo(): void;
  /** The user did something, and so no longer follows anybody. */
  manualInteraction(): void;
  updatePresence(place: SharedPlace): void;
}

export interface SessionSnapshot {
  readonly room: {
    readonly id: string;
    readonly role: 'owner' | 'editor' | 'viewer';
    readonly archived?: boolean | undefined;
  };
  readonly project: AnimationProject;
  /** In a "conflict" nobody can edit. */
  readonly status: string;
  readonly participants: readonly Participant[];
  readonly canUndo: boolean;
  readonly canRedo: boolean;
  /** The id of the user whose view is followed. */
  readonly following: string | null;
  readonly followPaused: boolean;
}

/** One open window of somebody in the shared project. */
export interface Participant {
  readonly connectionId: string;
  readonly user: {
    readonly id: string;
    readonly displayName?: string | null;
    readonly username: string | null;
    readonly avatarUrl: string | null;
  };
  readonly color: string;
  readonly state: SharedPlace;
}

/** What one participant has before their eyes, or the place that a comment is about. */
export interface SharedPlace {
  readonly compositionId: string | null;
  /** Millionths of a frame. */
  readonly timeTick: number;
  readonly selectedLayerId?: string | null;
  readonly property?: AnimatableProperty;
  readonly panel?: 'timeline' | 'layers' | 'properties' | 'effects';
  readonly timeline?: TimelineViewState;
  readonly timelineZoom?: number;
  readonly timelineScroll?: number;
  readonly preview?: { readonly x: number; readonly y: number; readonly zoom: number };
  readonly playing?: boolean;
}

export interface SharedComment {
  readonly id: string;
  readonly text: string;
  readonly resolved: boolean;
  readonly anchor: {
    /** None is the main composition. */
    readonly compositionId?: string | null;
    readonly timeTick: number;
    readonly layerId?: string;
  };
}
