import type { AnimationProject } from '#animation/document';
import type { Editor } from '#design/editor';
import type { DesignEdits } from '#design/formats';
import type { Point } from '#design/scene';
import type { PaletteMode } from '#platform';
import type { DesignDocument } from '../designs/DesignDocument';

/**
 * Saves what was done. With `afterDrag`, what somebody has in the hand or is typing is done first; otherwise it is as good as done. `coming` is to take
 * the place of the design right after that, and is read before.
 */
export type FlushDesign = (afterDrag?: boolean, coming?: DesignDocument) => Promise<void>;

/** A design that has yet to be saved. */
export interface UnsavedWork {
  readonly title: string;
  /** What was done since this file of it. Nothing where the whole file is as quick, or is needed. */
  editsSince(file: Uint8Array): DesignEdits | undefined;
  file(): Uint8Array;
}

/** What the host does for the editor of one design. */
export interface DesignShellHost {
  document: DesignDocument;
  /** Under which the device keeps the design's picture; none shows without it. */
  scope?: string;
  /** False once the host has turned to something else; nothing that comes later counts. */
  isCurrent(): boolean;
  /** Gives the title that it was saved under. */
  onSave(bytes: Uint8Array, title: string): Promise<string>;
  /** Why the design doesn't reach the server and needs a copy; empty as long as it does. */
  conflict?: string;
  /** Goes on with a copy of the design, and gives its title. */
  onCopy?(): Promise<string>;
  /** Keeps unsaved edits while the page ends, which hears no more answers. */
  onPageEnd?(work: UnsavedWork, saving?: Promise<unknown>): void;
  /** Keeps what lists show of the design; nothing for an empty one. */
  onPicture?(picture: Uint8Array | undefined): Promise<void>;
  /** Gives the design as it is now, here or on another device. */
  onRenew?(): Promise<DesignDocument | null>;
  onAnimate(project: AnimationProject): Promise<void>;
  /** Makes designs of their own of .fig files. */
  onOpenFiles?(...files: File[]): Promise<void>;
  onClose(): Promise<void> | void;
  registerFlush(flush: FlushDesign | null): void;
  /** With a text in the user's language. */
  notify(text: string): void;
}

export type DesignSaveStatus = 'saved' | 'dirty' | 'saving' | 'error';

export interface DesignShellState {
  /** There while a design is open. */
  editor: Editor | null;
  /** Each needs a canvas of its own. */
  openings: number;
  /** Until its first picture shows, also when it fails to. */
  isOpening: boolean;
  title: string;
  saveStatus: DesignSaveStatus;
  /** An action runs that everything else waits for. */
  isBusy: boolean;
  /** Why the design didn't open or isn't saved. */
  failure: string;
  /** What kept it from being saved. */
  reason: string;
  /** What of its file the design doesn't have. */
  warnings: readonly string[];
  palette: PaletteMode | null;
  /** The selected layers are given other names. */
  isRenaming: boolean;
  menu: LayerMenuPlace | null;
}

/** Where in the window the menu of the layers stands. */
export interface LayerMenuPlace extends Point {
  /** What it was opened on, if that is the canvas: on phones, lists of layers lie over it. */
  readonly place?: Point;
}
