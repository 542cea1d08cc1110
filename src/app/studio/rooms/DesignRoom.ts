import type { ComponentType } from 'react';
import type { AnimationProject } from '#animation/document';
import type { DesignDocument, DesignSummary, RemoteDesignInfo, UiKit } from '#design/host';

/** What the pages use of the design library: its store on the device, its requests, and the kits. */
export type DesignLibrary = Pick<
  typeof import('#design/host'),
  | 'acknowledgeDesign'
  | 'deleteRemoteDesign'
  | 'fetchDesignList'
  | 'figmaTransferToProject'
  | 'getDesign'
  | 'listDesigns'
  | 'mergeDesignLibrary'
  | 'readFigmaTransferLink'
  | 'removeDesign'
  | 'saveImportedDesign'
  | 'saveUiKit'
  | 'uploadDesign'
>;

export interface KitDesigns {
  vectorKitToDesign(
    kit: UiKit,
    componentIds: readonly string[],
    isLive: () => boolean,
  ): Promise<{ document: DesignDocument; warnings: string[] }>;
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
      cloud: RemoteDesignInfo[];
      activeId: string | null;
    }
  >;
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
  onInsert(kit: UiKit, componentIds: string[], signal: AbortSignal): Promise<void>;
}
