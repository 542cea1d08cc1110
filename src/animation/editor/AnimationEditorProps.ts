import type { ComponentType } from 'react';
import type { AnimatableProperty, AnimationProject } from '#animation/document';
import type { AccountUser } from '#platform';
import type { EditorSession } from './collaboration/EditorSession';
import type { SharedPanelProps } from './collaboration/SharedPanelProps';
import type { EditorRooms } from './EditorRooms';

export interface AnimationEditorProps extends EditorCallbacks {
  initial: AnimationProject;
  /** The session of a shared project. */
  collaboration?: EditorSession;
  /** What people see around a shared project. */
  SharedPanel?: ComponentType<SharedPanelProps>;
  user: AccountUser | null;
  rooms: EditorRooms;
  /** The state of saving, in the user's language. */
  saving: string;
  /** The editor stands in a dialog, and leaves the host shell's bars to the screen behind it. */
  embedded?: boolean;
  /** What alone will be kept of the edited layer, if not all of it. */
  soleProperty?: AnimatableProperty | undefined;
}

/** What the host does for the editor that it shows. */
export interface EditorCallbacks {
  /** The editor keeps its latest project here, at every change. */
  snapshotRef: SnapshotRef;
  /** Saves on the device, then in the cloud. A failure after the first step carries `localSaved`. */
  onSave(project: AnimationProject): Promise<void>;
  onFlushLocal(project: AnimationProject): Promise<void>;
  onClose(): void;
  onMakeCollaborative(project: AnimationProject): void;
  onLocalCopy(project: AnimationProject): void;
  onPublish(project: AnimationProject): void;
  onImport(): void;
  onImportFigma(): void;
  /** Shows the designs, once the editor has closed; absent where it stands in a dialog. */
  onOpenDesigns?(): void;
  notify(text: string): void;
}

export interface SnapshotRef {
  current: AnimationProject | null;
}
