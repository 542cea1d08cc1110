import { createStore, type StoreApi } from 'zustand/vanilla';
import { isDeepEqual } from '#basics';
import { createEditor, type Editor } from '#design/editor';
import type { CanvasView, EditsElsewhere } from '#design/scene';
import { failureMessage, fire, isAbort, listen, type PaletteMode, translate, withTexts } from '#platform';
import type { DesignDocument } from '../designs/DesignDocument';
import type { FrameRequest } from '../inspector/FrameCreator';
import { boardViewport } from './boardViewport';
import { createAnimating } from './createAnimating';
import { createDesignSaving } from './createDesignSaving';
import { createDesignTransfers } from './createDesignTransfers';
import type { DesignShellHost, DesignShellState, LayerMenuPlace } from './DesignShellState';
import { type BoardPlace, leaveDesign, type OpenDesign, release, takeDesignLeft } from './designsLeft';
import { keepChoices } from './keepChoices';
import { keepPanels } from './keepPanels';
import { noIcons } from './noIcons';
import { placeIn } from './placeIn';
import { forgetPlaceLeft, placesLeft, storePlaceLeft } from './placesLeft';
import { prepareTexts } from './prepareTexts';
import { shownTheme } from './shownTheme';

interface OpenedFile {
  readonly editor: Editor;
  readonly warnings: readonly string[];
  /** What is otherwise than in the design that was open. Nothing where that can't be told. */
  readonly edits?: EditsElsewhere | undefined;
}

export type DesignShell = ReturnType<typeof createDesignShell>;

/** One open design: it is read, edited and saved, a second after the last change and whenever the host asks. */
export function createDesignShell(host: DesignShellHost) {
  /** Where the user was before another window's edits came, or before they went on with an animation. */
  let formerPlace = placesLeft.get(host.document.id);
  /** Go on with what was selected there, and in the panels beside it. */
  let chooseAgain: ((editor: Editor) => void) | undefined;
  let showSamePart: (() => void) | undefined;
  const store: StoreApi<DesignShellState> = createStore(() => ({
    editor: null,
    openings: 0,
    isOpening: true,
    title: host.document.title,
    saveStatus: 'saved',
    isBusy: false,
    failure: '',
    reason: '',
    warnings: formerPlace?.warnings ?? [],
    palette: null,
    isRenaming: false,
    menu: null,
  }));
  let life = new AbortController();
  const isCurrent = () => !life.signal.aborted && host.isCurrent();
  const saving = createDesignSaving({ host, store, isCurrent, importing: () => transfers.importing(), readAhead });
  const { flush, leaveCanvas, markChanged } = saving;
  const isDragging = () => isCurrent() && store.getState().editor?.isInteractiveEditing() === true;
  /** Stands for the opening that counts; older ones come too late. */
  let latestOpening: object = {};
  /** The design whose steps can still be taken back in the next file that is opened. */
  let former: OpenDesign | undefined;
  /** The next file that is opened, and the one after which it was read. */
  let ahead:
    | { readonly file: Uint8Array; readonly since: Uint8Array | undefined; readonly read: Promise<OpenedFile> }
    | undefined;
  /** Ends what the shell hears of the open design. */
  let endFollowing = () => {};
  let patience: ReturnType<typeof setTimeout> | undefined;
  let place: BoardPlace = { board: undefined, isCovered: false };
  /** The view that shows all of a page above the panel in which it was chosen. */
  let fittedAbovePanel: CanvasView | undefined;

  /** Shows the file as it was last read or saved. */
  async function open(): Promise<void> {
    const { signal } = life;
    const thisOpening = {};
    latestOpening = thisOpening;
    const isLatest = () => !signal.aborted && latestOpening === thisOpening;
    const { editor: shown, openings } = store.getState();
    store.setState({ editor: null, isOpening: true, failure: '', openings: openings + 1 });
    endFollowing();
    const since = former;
    if (shown && shown !== since?.editor) release(shown);
    waitForPicture();
    try {
      const file = saving.bytes();
      const known = ahead?.file === file && ahead.since === since?.file ? ahead : undefined;
      // Another try reads it anew.
      if (known) ahead = undefined;
      const opened = await (known?.read ??
        (since && isDeepEqual(since.file, file) ? backTo(since, file) : readFile(file, signal, since)));
      if (formerPlace) await showPage(opened.editor, formerPlace.pageIndex);
      if (!isLatest() || !host.isCurrent()) {
        if (opened.editor !== since?.editor) release(opened.editor);
        return;
      }
      const { warnings } = opened;
      const editor = withFormerSteps(opened);
      // Everything lies on a frame in the end.
      if (!editor.getChildren(editor.state.currentPageId).length) editor.setTool('FRAME');
      chooseAgain?.(editor);
      endFollowing = listenTo(editor);
      store.setState({ editor, warnings: [...new Set([...store.getState().warnings, ...warnings])] });
    } catch (failure) {
      if (!isLatest()) return;
      // There may have been no room for two open designs.
      if (former) release(former.editor);
      former = undefined;
      if (!isAbort(failure)) showFailure(failure);
    }
  }

  /** The editor that was there before, with the document that was opened. */
  function withFormerSteps({ editor, edits }: OpenedFile): Editor {
    const open = former;
    former = undefined;
    if (!open || open.editor === editor) return editor;
    if (!edits) {
      release(open.editor);
      return editor;
    }
    open.editor.releaseGraphResources();
    open.editor.followEdits(editor.graph, edits, editor.state.currentPageId);
    editor.dispose();
    return open.editor;
  }

  function listenTo(editor: Editor): () => void {
    // A page is laid out when it shows, which is no change of the user's either.
    const noteChange = () => editor.graph.isApplyingDerivedLayout || markChanged();
    const seenPages = new Set([editor.state.currentPageId]);
    const endings = [
      ...changeEvents.map((event) => editor.onEditorEvent(event, noteChange)),
      editor.onEditorEvent('page:changed', (id) => {
        if (!seenPages.has(id)) {
          editor.zoomToFit();
          if (place.isCovered) fittedAbovePanel = editor.state;
        }
        seenPages.add(id);
      }),
      editor.onEditorEvent('clipboard:images-missing', () =>
        host.notify(translate('Вставлено без части картинок: другая программа их не передала.')),
      ),
      editor.onEditorEvent('typing:refused', tell),
      editor.onEditorEvent('svg:simplified', (omitted) => {
        const parts = Array.from(omitted, (part) => translate(svgParts[part])).join(', ');
        host.notify(translate('Не перенесено из SVG: {parts}.', { parts }));
      }),
    ];
    return () => {
      for (const end of endings) end();
    };
  }

  /** After an `open` design, whose steps it tells apart from what somebody else has done since. */
  async function readFile(file: Uint8Array, signal: AbortSignal, open?: OpenDesign): Promise<OpenedFile> {
    const { getDesignImportWarnings, parseDesignBytes, parseNewerDesign } = await withTexts(import('#design/formats'));
    const reading = open
      ? parseNewerDesign(file, { graph: open.editor.graph, file: open.file }, signal)
      : parseDesignBytes(file, signal).then((graph) => ({ graph, edits: undefined }));
    const [{ graph, edits }] = await Promise.all([reading, prepareTexts()]);
    const at = place;
    const getViewportSize = () => (at.board ? boardViewport(at.board, at.isCovered) : { width: 0, height: 0 });
    const editor = createEditor({ graph, state: { theme: shownTheme() }, icons: noIcons, getViewportSize });
    return { editor, edits, warnings: getDesignImportWarnings(graph) };
  }

  /** Nobody has changed it since it was left. */
  async function backTo({ editor, file }: OpenDesign, copy: Uint8Array): Promise<OpenedFile> {
    const { noteCopyOfFile } = await withTexts(import('#design/formats'));
    noteCopyOfFile(copy, file);
    return { editor, warnings: [] };
  }

  /** The design that shows, if there is anything in it to take back. */
  function openWithSteps(): OpenDesign | undefined {
    const { editor } = store.getState();
    return editor && (editor.undo.canUndo || editor.undo.canRedo) ? { editor, file: saving.bytes(), place } : undefined;
  }

  /** Reads what another window made of the design while the user still goes on, who then sees it at once. */
  async function readAhead({ bytes }: DesignDocument): Promise<void> {
    dropAhead();
    const { editor } = store.getState();
    const open = openWithSteps();
    const read = readFile(bytes, life.signal, open).then(async (opened) => {
      if (editor) await showPage(opened.editor, placeIn(editor, []).pageIndex);
      return opened;
    });
    ahead = { file: bytes, since: open?.file, read };
    // There may have been no room for two open designs. Whoever opens it reads it then, and tells of a failure.
    await read.catch(() => {
      if (ahead?.read === read) ahead = undefined;
    });
  }

  function dropAhead(): void {
    ahead?.read.then(({ editor }) => release(editor)).catch(() => {});
    ahead = undefined;
  }

  /** A reload leads back to it, as does a phone that has ended the page, with or without a word. */
  function keepPlace(): void {
    const { editor, isOpening, warnings } = store.getState();
    if (editor && !isOpening) storePlaceLeft(host.document.id, placeIn(editor, warnings));
  }

  /** Goes on with what another window made of the design, where the user is. Nothing is unsaved here. */
  function follow({ bytes, title }: DesignDocument): void {
    const shown = openWithSteps();
    if (!saving.takeOver(bytes)) return;
    const { editor, warnings } = store.getState();
    if (editor) {
      former = shown;
      formerPlace = placeIn(editor, warnings);
      chooseAgain = keepChoices(editor);
      showSamePart = keepPanels();
    }
    store.setState({ title });
    open();
  }

  /** Why nothing shows yet. Another try can be asked for, and what comes late counts all the same. */
  function showFailure(failure: unknown): void {
    store.setState({ failure: failureMessage(failure, 'Не удалось открыть холст') });
  }

  /** Tells when it takes too long, which in a hidden page it may. */
  function waitForPicture(): void {
    clearTimeout(patience);
    if (store.getState().isOpening && !document.hidden) patience = setTimeout(() => showFailure(''), 60_000);
  }

  function tell(failure: unknown): void {
    if (isCurrent() && !isAbort(failure))
      host.notify(translate(failureMessage(failure, 'Не удалось выполнить действие')));
  }

  /** Saves, and then does what everything else waits for. Nobody could end a text or a path meanwhile. */
  async function runExclusiveAction(act: () => Promise<void> | void, savesFirst = flush): Promise<void> {
    if (store.getState().isBusy || !isCurrent()) return;
    leaveCanvas();
    store.setState({ isBusy: true });
    try {
      await savesFirst();
      if (isCurrent()) await act();
    } catch (failure) {
      tell(failure);
    }
    store.setState({ isBusy: false });
  }

  async function editExclusively(
    act: (editor: Editor) => Promise<void> | void,
    savesFirst?: () => Promise<void>,
  ): Promise<void> {
    const { editor } = store.getState();
    if (editor) await runExclusiveAction(() => act(editor), savesFirst);
  }

  /** The design shows, and nothing runs that everything else waits for. */
  function isIdle(): boolean {
    const { isBusy, isOpening } = store.getState();
    return !isBusy && !isOpening;
  }

  /** Does something with the open design, unless everything waits. What changes before its first picture wouldn't be saved. */
  function act(command: (editor: Editor) => unknown): void {
    const { editor, isBusy, isOpening } = store.getState();
    if (!editor || isOpening || (isBusy && !saving.isLeavingField()) || !isCurrent()) return;
    try {
      Promise.resolve(command(editor)).catch(tell);
    } catch (failure) {
      tell(failure);
    }
  }

  const transfers = createDesignTransfers({
    host,
    title: () => store.getState().title,
    isCurrent,
    isDragging,
    flush,
    act,
    runExclusiveAction,
    editExclusively,
  });

  return {
    store,

    start(): () => void {
      life = new AbortController();
      former = takeDesignLeft(host.document.id);
      if (former) place = former.place;
      const endSaving = saving.start();
      const endWatch = listen(document, {
        visibilitychange() {
          waitForPicture();
          if (document.hidden) keepPlace();
        },
      });
      const { expectNewerCopy } = transfers;
      const endListening = listen(window, {
        blur: expectNewerCopy,
        copy: expectNewerCopy,
        cut: expectNewerCopy,
        pagehide: keepPlace,
      });
      const endKeeping = store.subscribe(({ saveStatus }, former) => {
        if (saveStatus === 'saved' && former.saveStatus !== 'saved') keepPlace();
      });
      open();
      return () => {
        life.abort();
        dropAhead();
        endSaving();
        clearTimeout(patience);
        endWatch();
        endListening();
        endKeeping();
        forgetPlaceLeft();
        endFollowing();
        const { editor, saveStatus } = store.getState();
        store.setState({ editor: null });
        const open = editor ? { editor, file: saving.bytes(), place } : former;
        former = undefined;
        // Somebody comes back to it from its animation.
        if (open && saveStatus === 'saved' && placesLeft.has(host.document.id)) leaveDesign(host.document.id, open);
        else if (open) release(open.editor);
      };
    },

    retryOpening: open,
    /** Where the canvas will show the design, unless that is all of it. */
    formerPlace: () => formerPlace,
    follow,
    /** The canvas shows its first picture. */
    ready(canvas: HTMLCanvasElement): void {
      place.board = canvas;
      clearTimeout(patience);
      placesLeft.delete(host.document.id);
      const { editor } = store.getState();
      editor?.resumeModes();
      if (formerPlace) {
        editor?.store.setState(formerPlace.view);
        editor?.requestRepaint();
      } else editor?.zoomToFit();
      store.setState({ isOpening: false, failure: '' });
    },
    /** Another canvas has taken the place of the one that was there, and the focus that went with it. */
    changeBoard(canvas: HTMLCanvasElement): void {
      place.board = canvas;
      if (document.activeElement === document.body) canvas.focus({ preventScroll: true });
    },
    /** The panels show again. */
    showsPanels(): void {
      showSamePart?.();
      showSamePart = undefined;
    },
    showFailure,
    /** Half of it, by a panel. A page that was chosen there has all of the board afterwards, unless somebody has moved it meanwhile. */
    coverBoard(isCovered: boolean): void {
      place.isCovered = isCovered;
      const { editor } = store.getState();
      if (!isCovered && fittedAbovePanel && editor && isSameView(editor.state, fittedAbovePanel)) editor.zoomToFit();
      fittedAbovePanel = undefined;
    },

    setTitle(title: string): void {
      store.setState({ title });
      markChanged();
    },

    ...transfers.operations,

    /** While the user goes on working. The design shows when it fails. */
    save() {
      fire(window, 'frestovane-save-by-hand');
      return flush().catch(() => {});
    },
    close: () => runExclusiveAction(host.onClose),
    /** Goes on with a copy, for whoever edited another version than the server has. */
    goOnAsCopy: () =>
      runExclusiveAction(async () => {
        const title = await host.onCopy?.();
        if (title && isCurrent()) store.setState({ title });
      }),
    animate: createAnimating({ host, store, isCurrent, editExclusively, follow }),

    /** Opens the palette so, or closes it when it is open so. */
    togglePalette(mode: PaletteMode): void {
      store.setState(({ palette }) => ({ palette: palette === mode ? null : mode }));
    },
    closePalette: () => store.setState({ palette: null }),
    showRenaming: (isRenaming: boolean) => store.setState({ isRenaming }),
    showMenu: (menu: LayerMenuPlace | null) => store.setState({ menu }),

    isIdle,
    act,

    /** For a right press, which selects another layer before the browser leaves the field of this one. */
    leaveField: saving.leaveField,

    /** Makes a frame, shows it whole and goes on by keyboard on the canvas. */
    createFrame: (frame: FrameRequest) =>
      act((editor) => {
        editor.createFrameFromPreset(frame);
        editor.zoomToSelection();
        place.board?.focus({ preventScroll: true });
      }),
  };
}

const svgParts = {
  masks: 'плавные маски',
  patterns: 'паттерны',
  filters: 'фильтры',
  markers: 'стрелки и значки на линиях',
  pages: 'размытие фона и вставки HTML',
} as const;

async function showPage(editor: Editor, index: number): Promise<void> {
  const page = editor.getPages()[index];
  if (page && page.id !== editor.state.currentPageId) await editor.switchPage(page.id);
}

function isSameView(a: CanvasView, b: CanvasView): boolean {
  return a.panX === b.panX && a.panY === b.panY && a.zoom === b.zoom;
}

const changeEvents = [
  'node:updated',
  'node:created',
  'node:deleted',
  'node:reparented',
  'node:reordered',
  'history:changed',
] as const;
