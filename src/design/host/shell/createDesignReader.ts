import { isDeepEqual } from '#basics';
import { createEditor, type Editor } from '#design/editor';
import type { EditsElsewhere } from '#design/scene';
import { withTexts } from '#platform';
import { boardViewport } from './boardViewport';
import { type BoardPlace, type OpenDesign, release } from './designsLeft';
import { noIcons } from './noIcons';
import { placeIn } from './placeIn';
import { prepareTexts } from './prepareTexts';
import { shownTheme } from './shownTheme';

interface OpenedFile {
  readonly editor: Editor;
  readonly warnings: readonly string[];
  /** What is otherwise than in the design that was open. Nothing where that can't be told. */
  readonly edits?: EditsElsewhere | undefined;
}

/** The open design, and the file as which it was last read or saved. */
interface ShownDesign {
  readonly editor: Editor | null;
  readonly file: Uint8Array;
}

interface FileToOpen {
  readonly file: Uint8Array;
  /** Gives way to it. */
  readonly shown: Editor | null;
  readonly pageIndex: number | undefined;
  readonly signal: AbortSignal;
  /** False once another file is to show. */
  isWanted(): boolean;
}

/** Turns the files of one design into an editor in which all earlier steps can still be taken back. */
export function createDesignReader() {
  /** The design whose steps can still be taken back in the next file that is opened. */
  let former: OpenDesign | undefined;
  /** The next file that is opened, and the one after which it was read. */
  let ahead:
    | { readonly file: Uint8Array; readonly since: Uint8Array | undefined; readonly read: Promise<OpenedFile> }
    | undefined;
  /** What editors know of the canvas. */
  let place: BoardPlace = { board: undefined, isCovered: false };

  /** After a `since` design, whose steps it tells apart from what somebody else has done since. */
  async function read(file: Uint8Array, signal: AbortSignal, since?: OpenDesign): Promise<OpenedFile> {
    const { getDesignImportWarnings, parseDesignBytes, parseNewerDesign } = await withTexts(import('#design/formats'));
    const reading = since
      ? parseNewerDesign(file, { graph: since.editor.graph, file: since.file }, signal)
      : parseDesignBytes(file, signal).then((graph) => ({ graph, edits: undefined }));
    const [{ graph, edits }] = await Promise.all([reading, prepareTexts()]);
    const at = place;
    const getViewportSize = () => (at.board ? boardViewport(at.board, at.isCovered) : { width: 0, height: 0 });
    const editor = createEditor({ graph, state: { theme: shownTheme() }, icons: noIcons, getViewportSize });
    return { editor, edits, warnings: getDesignImportWarnings(graph) };
  }

  /** The design, if there is anything in it to take back. */
  function withSteps({ editor, file }: ShownDesign): OpenDesign | undefined {
    return editor && (editor.undo.canUndo || editor.undo.canRedo) ? { editor, file, place } : undefined;
  }

  function dropAhead(): void {
    ahead?.read.then(({ editor }) => release(editor)).catch(() => {});
    ahead = undefined;
  }

  return {
    place: () => place,

    /** Goes on with a design that was left open, if there is one. */
    start(left: OpenDesign | undefined): void {
      former = left;
      if (left) place = left.place;
    },

    /** The file that is opened next is a newer one of the design that shows. */
    goOnFrom(shown: ShownDesign): void {
      former = withSteps(shown);
    },

    /** Nothing where the file is no longer wanted: the former design then waits for the next one. */
    async open({ file, shown, pageIndex, signal, isWanted }: FileToOpen): Promise<OpenedFile | undefined> {
      const since = former;
      if (shown && shown !== since?.editor) release(shown);
      const known = ahead?.file === file && ahead.since === since?.file ? ahead : undefined;
      // Another try reads it anew.
      if (known) ahead = undefined;
      try {
        const opened = await (known?.read ??
          (since && isDeepEqual(since.file, file) ? backTo(since, file) : read(file, signal, since)));
        if (pageIndex !== undefined) await showPage(opened.editor, pageIndex);
        if (isWanted()) {
          former = undefined;
          return since ? withStepsOf(since, opened) : opened;
        }
        if (opened.editor !== since?.editor) release(opened.editor);
      } catch (failure) {
        // There may have been no room for two open designs.
        if (isWanted()) {
          if (since) release(since.editor);
          former = undefined;
        }
        throw failure;
      }
    },

    /** Reads what another window made of the design while the user still goes on, who then sees it at once. */
    async readAhead(file: Uint8Array, shown: ShownDesign, signal: AbortSignal): Promise<void> {
      dropAhead();
      const { editor } = shown;
      const since = withSteps(shown);
      const reading = read(file, signal, since).then(async (opened) => {
        if (editor) await showPage(opened.editor, placeIn(editor, []).pageIndex);
        return opened;
      });
      ahead = { file, since: since?.file, read: reading };
      // There may have been no room for two open designs. Whoever opens it reads it then, and tells of a failure.
      await reading.catch(() => {
        if (ahead?.read === reading) ahead = undefined;
      });
    },

    /** Gives the design that is open at the end, also where it was about to give way to another file. */
    end({ editor, file }: ShownDesign): OpenDesign | undefined {
      dropAhead();
      const open = editor ? { editor, file, place } : former;
      former = undefined;
      return open;
    },
  };
}

/** Nobody has changed it since it was left. */
async function backTo({ editor, file }: OpenDesign, copy: Uint8Array): Promise<OpenedFile> {
  const { noteCopyOfFile } = await withTexts(import('#design/formats'));
  noteCopyOfFile(copy, file);
  return { editor, warnings: [] };
}

/** The editor that was there before, with the document that was opened. */
function withStepsOf(former: OpenDesign, opened: OpenedFile): OpenedFile {
  const { editor, edits } = opened;
  if (former.editor === editor) return opened;
  if (!edits) {
    release(former.editor);
    return opened;
  }
  former.editor.releaseGraphResources();
  former.editor.followEdits(editor.graph, edits, editor.state.currentPageId);
  editor.dispose();
  return { ...opened, editor: former.editor };
}

async function showPage(editor: Editor, index: number): Promise<void> {
  const page = editor.getPages()[index];
  if (page && page.id !== editor.state.currentPageId) await editor.switchPage(page.id);
}
