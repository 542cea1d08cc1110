import type { ComponentType } from 'react';
import type { AnimationProject } from '#animation/document';
import type { AccountUser } from '../AccountContext';
import type { CollaborationSession } from './CollaborationRoom';

/** What the pages use of the animation editor. */
export interface EditorScreens {
  AnimationEditor: ComponentType<AnimationEditorProps>;
}

export interface AnimationEditorProps extends EditorCallbacks {
  initial: AnimationProject;
  collaboration?: CollaborationSession;
  user: AccountUser | null;
  /** The state of saving, in the user's language. */
  saving: string;
}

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
  notify(text: string): void;
}

export interface SnapshotRef {
  current: AnimationProject | null;
}
