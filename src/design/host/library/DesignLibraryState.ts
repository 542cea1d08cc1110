import type { AnimationProject } from '#animation/document';
import type { RemoteDesignInfo } from '../cloud/RemoteDesignInfo';
import type { DesignDocument, DesignState } from '../designs/DesignDocument';
import type { DesignEditorShell } from '../shell/DesignEditorShell';
import type { FlushDesign } from '../shell/DesignShellState';
import type { DesignEntry } from './listDesignEntries';

export interface DesignLibraryState {
  entries: readonly DesignEntry[];
  /** Until the device was read, nobody knows whether there are any. */
  isListed: boolean;
  /** The design in the editor, as this window last read or saved it. */
  open: DesignDocument | null;
  /** Counts what was opened: each time has an editor of its own. */
  openings: number;
  /** Its editor, from the first opening on. */
  Editor: typeof DesignEditorShell | null;
  /** The title of a new design that is on its way to the editor. */
  coming: string | null;
  /** The design that was closed last, where the list goes on. */
  closedId: string | null;
  /** One thing is done at a time. */
  isBusy: boolean;
  isSyncing: boolean;
  /** Files are on their way into the list. */
  isImporting: boolean;
  /** Why something failed, or what keeps designs from the server. */
  error: string;
  leaving: DesignEntry | null;
}

/** What the app does for the library. */
export interface DesignLibraryCallbacks {
  onActiveId(id: string | null): void;
  /** The open design's save routine, which page switches wait for. */
  registerFlush(flush: FlushDesign | null): void;
  notify(text: string): void;
  /** Has this device get the server's newest version of a design of which it has `stored`, unless that was changed here or takes too long. */
  getNewest(id: string, stored: DesignState | undefined): Promise<void>;
  onSync(): Promise<void>;
  onPersist(id: string): void;
  onDelete(design: DesignEntry): Promise<void>;
  onAnimate(project: AnimationProject): Promise<void>;
  isCurrent(): boolean;
}

/** What the app tells the library, anew with every change. */
export interface DesignSurroundings extends DesignLibraryCallbacks {
  scope: string;
  /** Absent while nobody is signed in. */
  userId?: string;
  online: boolean;
  cloud: readonly RemoteDesignInfo[];
}
