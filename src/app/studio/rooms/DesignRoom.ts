import type { ComponentType } from 'react';
import type { AnimationProject } from '#animation/document';
import type { AccountUser } from '#platform';

export interface DesignDocument {
  id: string;
  title: string;
  createdAt: string;
  updatedAt: string;
  bytes: Uint8Array;
}

/** A design as the server lists it. */
export interface RemoteDesign {
  id: string;
  title: string;
  createdAt: string;
  updatedAt: string;
  byteLength: number;
  version: number;
}

/** A design as this device lists it. */
export interface DesignSummary {
  id: string;
  title: string;
  updatedAt: string;
  byteLength: number;
  dirty: boolean;
  baseVersion?: number;
  conflict?: boolean;
}

export interface DesignRecord {
  document: DesignDocument;
  dirty: boolean;
  baseVersion?: number;
  conflict?: boolean;
}

/** What the pages use of the design library: its store on the device, its requests, and the kits. */
export interface DesignLibrary {
  getDesign(id: string, scope: string): Promise<DesignRecord | undefined>;
  listDesigns(scope: string): Promise<DesignSummary[]>;
  saveImportedDesign(document: DesignDocument, scope: string): Promise<void>;
  acknowledgeDesign(document: DesignDocument, scope: string, version: number): Promise<void>;
  /** With `expected`, null included, it refuses when the stored design is another one. */
  removeDesign(id: string, scope: string, expected?: DesignSummary | null): Promise<void>;
  mergeDesignLibrary(
    scope: string,
    fetchList: () => Promise<{ designs: RemoteDesign[] }>,
    isCurrent: () => boolean,
  ): Promise<{ designs: RemoteDesign[]; local: DesignSummary[] } | undefined>;
  fetchDesignList(signal: AbortSignal | undefined, userId: string): Promise<{ designs: RemoteDesign[] }>;
  uploadDesign(
    document: DesignDocument,
    baseVersion: number | undefined,
    signal: AbortSignal | undefined,
    userId: string,
  ): Promise<{ design: RemoteDesign }>;
  deleteRemoteDesign(id: string, signal: AbortSignal | undefined, userId: string, version: number): Promise<void>;
  saveUiKit(text: string): Promise<unknown>;
  vectorKitToDesign(
    kit: unknown,
    componentIds: string[],
    isLive: () => boolean,
  ): Promise<{ document: DesignDocument; warnings: string[] }>;
  readFigmaTransferLink(fragment: string): string | undefined;
  figmaTransferToProject(text: string): FigmaReview;
}

/** A design from Figma, before the user decides to make a project of it. */
export interface FigmaReview {
  project: AnimationProject;
  warnings: string[];
}

export interface DesignFormats {
  /** Fails with the reader's message when the ".fig" file can't be read. */
  validateDesignBytes(bytes: Uint8Array, signal: AbortSignal): Promise<void>;
}

export interface DesignScreens {
  DesignLibraryScreen: ComponentType<
    DesignLibraryCallbacks & {
      identity: string;
      scope: string;
      userId?: string;
      online: boolean;
      cloud: RemoteDesign[];
      activeId: string | null;
    }
  >;
  UiKitsScreen: ComponentType<
    KitCallbacks & {
      user: AccountUser | null;
      tab: string;
      searchQuery: string;
      notify(text: string): void;
      insertLabel: string;
    }
  >;
  FigmaBridgeCard: ComponentType<{
    tab: string;
    searchQuery: string;
    figmaSaved: boolean;
    onToggleFigmaSaved(): void;
    onImportFigma(): void;
    notify(text: string): void;
  }>;
}

export interface DesignLibraryCallbacks {
  onPersist(id: string): void;
  onSync(): Promise<void>;
  onDelete(design: ListedDesign): Promise<void>;
  isCurrent(): boolean;
  onActiveId(id: string | null): void;
  /** The open design's save routine, which page switches wait for. */
  registerFlush(flush: (() => Promise<void>) | null): void;
  onAnimate(project: AnimationProject): Promise<void>;
  notify(text: string): void;
}

/** A design as the library shows it, with the server's version of it. */
export interface ListedDesign extends DesignSummary {
  remoteVersion?: number;
}

export interface KitCallbacks {
  onOpenDesign(bytes: Uint8Array, fileName: string, signal: AbortSignal): Promise<void>;
  onInsert(kit: unknown, componentIds: string[], signal: AbortSignal): Promise<void>;
}
