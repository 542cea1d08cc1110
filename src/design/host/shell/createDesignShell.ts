import { createStore, type StoreApi } from 'zustand/vanilla';
import type { Editor } from '#design/editor';
import type { CanvasView } from '#design/scene';
import { failureMessage, fire, isAbort, listen, type PaletteMode, translate } from '#platform';
import type { DesignDocument } from '../designs/DesignDocument';
import type { FrameRequest } from '../inspector/FrameCreator';
import { createAnimating } from './createAnimating';
import { createDesignReader } from './createDesignReader';
import { createDesignSaving } from './createDesignSaving';
import { createDesignTransfers } from './createDesignTransfers';
import type { DesignShellHost, DesignShellState, LayerMenuPlace } from './DesignShellState';
import { leaveDesign, release, takeDesignLeft } from './designsLeft';
import { keepChoices } from './keepChoices';
import { keepPanels } from './keepPanels';
import { placeIn } from './placeIn';
import { forgetPlaceLeft, placesLeft, storePlaceLeft } from './placesLeft';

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
  const isAtWork = () => isCurrent() && (!isIdle() || store.getState().editor?.isInteractiveEditing() === true);
  const reader = createDesignReader();
  /** Ends what the shell hears of the open design. */
  let endFollowing = () => {};
  let patience: ReturnType<typeof setTimeout> | undefined;
  /** The view that shows all of a page above the panel in which it was chosen. */
  let fittedAbovePanel: CanvasView | undefined;

  /** Shows the file as it was last read or saved. */
  async function open(): Promise<void> {
    const { signal } = life;
    const { editor: shown, openings: earlier } = store.getState();
    const openings = earlier + 1;
    /** Older ones come too late. */
    const isLatest = () => !signal.aborted && store.getState().openings === openings;
    store.setState({ editor: null, isOpening: true, failure: '', openings });
    endFollowing();
    waitForPicture();
    try {
      const isWanted = () => isLatest() && host.isCurrent();
      const opened = await reader.open({
        file: saving.bytes(),
        shown,
        pageIndex: formerPlace?.pageIndex,
        signal,
        isWanted,
      });
      if (!opened) return;
      const { editor, warnings } = opened;
      // Everything lies on a frame in the end.
      if (!editor.getChildren(editor.state.currentPageId).length) editor.setTool('FRAME');
      chooseAgain?.(editor);
      endFollowing = listenTo(editor);
      store.setState({ editor, warnings: [...new Set([...store.getState().warnings, ...warnings])] });
    } catch (failure) {
      if (isLatest() && !isAbort(failure)) showFailure(failure);
    }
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
          if (reader.place().isCovered) fittedAbovePanel = editor.state;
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

  const shownDesign = () => ({ editor: store.getState().editor, file: saving.bytes() });

  function readAhead({ bytes }: DesignDocument): Promise<void> {
    return reader.readAhead(bytes, shownDesign(), life.signal);
  }

  /** A reload leads back to it, as does a phone that has ended the page, with or without a word. */
  function keepPlace(): void {
    const { editor, isOpening, warnings } = store.getState();
    if (editor && !isOpening) storePlaceLeft(host.document.id, placeIn(editor, warnings));
  }

  /** Goes on with what another window made of the design, where the user is. Nothing is unsaved here. */
  function follow({ bytes, title }: DesignDocument): void {
    const shown = shownDesign();
    if (!saving.takeOver(bytes)) return;
    const { editor, warnings } = store.getState();
    if (editor) {
      reader.goOnFrom(shown);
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
    try {
      // The design may have no room for it.
      leaveCanvas();
      store.setState({ isBusy: true });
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
    isAtWork,
    tell,
    flush,
    act,
    runExclusiveAction,
    editExclusively,
  });

  const goToBoard = () => reader.place().board?.focus({ preventScroll: true });

  return {
    store,

    start(): () => void {
      life = new AbortController();
      reader.start(takeDesignLeft(host.document.id));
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
        endSaving();
        clearTimeout(patience);
        endWatch();
        endListening();
        endKeeping();
        forgetPlaceLeft();
        endFollowing();
        const open = reader.end(shownDesign());
        const { saveStatus } = store.getState();
        store.setState({ editor: null });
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
      reader.place().board = canvas;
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
      reader.place().board = canvas;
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
      reader.place().isCovered = isCovered;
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
    goToBoard,

    /** For a right press, which selects another layer before the browser leaves the field of this one. */
    leaveField: saving.leaveField,

    /** Makes a frame, shows it whole and goes on by keyboard on the canvas. */
    createFrame: (frame: FrameRequest) =>
      act((editor) => {
        editor.createFrameFromPreset(frame);
        editor.zoomToSelection();
        goToBoard();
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
