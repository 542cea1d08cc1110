import { createStore, type StoreApi } from 'zustand/vanilla';
import { createEditor, type Editor } from '#design/editor';
import type { Point } from '#design/scene';
import {
  failureMessage,
  fileBaseName,
  isAbort,
  isFigFile,
  listen,
  type PaletteMode,
  saveBlob,
  translate,
  untilLetGo,
  withTexts,
} from '#platform';
import { designToAnimationProject } from '../animate/designToAnimationProject';
import type { DesignDocument } from '../designs/DesignDocument';
import { type CopyFormat, copySelectionAs } from '../files/copySelectionAs';
import {
  copyDesignSelection,
  type DesignPasteOptions,
  dropOldCopy,
  pasteIntoDesign,
  readClipboard,
  type ShellClipboard,
} from '../files/designClipboard';
import { designFile, picturedBounds } from '../files/designFile';
import { exportDesignSelection } from '../files/exportDesign';
import { importDesignFiles } from '../files/importDesignFiles';
import type { FrameRequest } from '../inspector/FrameCreator';
import { boardViewport } from './boardViewport';
import { createDesignSaving } from './createDesignSaving';
import type { DesignShellHost, DesignShellState, LayerMenuPlace } from './DesignShellState';
import { noIcons } from './noIcons';
import { type DesignPlace, placesLeft, storePlaceLeft } from './placesLeft';
import { prepareTexts } from './prepareTexts';
import { shownTheme } from './shownTheme';

export type DesignShell = ReturnType<typeof createDesignShell>;

/** One open design: it is read, edited and saved, a second after the last change and whenever the host asks. */
export function createDesignShell(host: DesignShellHost) {
  const store: StoreApi<DesignShellState> = createStore(() => ({
    editor: null,
    isOpening: true,
    title: host.document.title,
    saveStatus: 'saved',
    isBusy: false,
    failure: '',
    reason: '',
    warnings: [],
    palette: null,
    isRenaming: false,
    menu: null,
  }));
  let life = new AbortController();
  /** Where the user was before another window's edits came, or before they went on with an animation. */
  let formerPlace = placesLeft.get(host.document.id);
  const isCurrent = () => !life.signal.aborted && host.isCurrent();
  let importing: Promise<void> | undefined;
  const saving = createDesignSaving({ host, store, isCurrent, importing: () => importing });
  const { flush, markChanged } = saving;
  const isDragging = () => isCurrent() && store.getState().editor?.isInteractiveEditing() === true;
  /** Stands for the opening that counts; older ones come too late. */
  let latestOpening: object = {};
  let patience: ReturnType<typeof setTimeout> | undefined;
  const clipboard: ShellClipboard = {};
  /** Copying, and each pasting after it: hands can be faster. */
  let clipboardWork: Promise<unknown> = Promise.resolve();
  let board: HTMLCanvasElement | undefined;
  let isBoardCovered = false;
  const getViewportSize = () => (board ? boardViewport(board, isBoardCovered) : { width: 0, height: 0 });

  async function open(): Promise<void> {
    const { signal } = life;
    const thisOpening = {};
    latestOpening = thisOpening;
    const isLatest = () => !signal.aborted && latestOpening === thisOpening;
    const { editor: former } = store.getState();
    store.setState({ editor: null, isOpening: true, failure: '' });
    if (former) release(former);
    waitForPicture();
    try {
      const { getDesignImportWarnings, parseDesignBytes } = await withTexts(import('#design/formats'));
      const [graph] = await Promise.all([parseDesignBytes(saving.bytes(), signal), prepareTexts()]);
      if (!isLatest() || !host.isCurrent()) return;
      const editor = createEditor({ graph, state: { theme: shownTheme() }, icons: noIcons, getViewportSize });
      // A page is laid out when it shows, which is no change of the user's either.
      const noteChange = () => editor.graph.isApplyingDerivedLayout || markChanged();
      for (const event of changeEvents) editor.onEditorEvent(event, noteChange);
      editor.onEditorEvent('clipboard:images-missing', () =>
        host.notify(translate('Вставлено без части картинок: другая программа их не передала.')),
      );
      editor.onEditorEvent('svg:simplified', (omitted) => {
        const parts = Array.from(omitted, (part) => translate(svgParts[part])).join(', ');
        host.notify(translate('Не перенесено из SVG: {parts}.', { parts }));
      });
      const page = formerPlace && graph.getPages()[formerPlace.pageIndex];
      if (page) await editor.switchPage(page.id);
      if (!isLatest()) return release(editor);
      // Everything lies on a frame in the end.
      if (!editor.getChildren(editor.state.currentPageId).length) editor.setTool('FRAME');
      const seenPages = new Set([editor.state.currentPageId]);
      editor.onEditorEvent('page:changed', (id) => {
        if (!seenPages.has(id)) editor.zoomToFit();
        seenPages.add(id);
      });
      store.setState({ editor, warnings: getDesignImportWarnings(graph) });
    } catch (failure) {
      if (isLatest() && !isAbort(failure)) showFailure(failure);
    }
  }

  /** A reload leads back to it. */
  function keepPlace(): void {
    const { editor, isOpening } = store.getState();
    if (editor && !isOpening) storePlaceLeft(host.document.id, placeIn(editor));
  }

  /** Goes on with what another window made of the design, where the user is. Nothing is unsaved here. */
  function follow({ bytes, title }: DesignDocument): void {
    if (!saving.takeOver(bytes)) return;
    const { editor } = store.getState();
    if (editor) formerPlace = placeIn(editor);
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

  /** Saves, and then does what everything else waits for. */
  async function runExclusiveAction(act: () => Promise<void> | void, savesFirst = flush): Promise<void> {
    if (store.getState().isBusy || !isCurrent()) return;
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

  /** Hands the design to another place. On a full device that may be the only way to keep it, so it needn't be saved before. */
  const handOver = (act: (editor: Editor) => Promise<void>) => editExclusively(act, () => flush().catch(() => {}));

  const importFiles = (files: readonly File[], place?: Point) =>
    editExclusively((editor) => {
      importing = importDesignFiles(editor, files, isCurrent, place)
        .then(() => takeUpArrow(editor))
        .finally(() => {
          importing = undefined;
        });
      return importing;
    });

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

  /** False when another device had a newer version of the design, which then shows. */
  async function animateShown(): Promise<boolean> {
    let isNewest = true;
    await editExclusively(async (editor) => {
      const making = designToAnimationProject(editor, store.getState().title);
      const [made, renewal] = await Promise.allSettled([making, host.onRenew?.()]);
      if (!isCurrent()) return;
      if (renewal.status === 'fulfilled' && renewal.value) follow(renewal.value);
      isNewest = store.getState().editor === editor;
      if (!isNewest) return;
      if (made.status === 'rejected') throw made.reason;
      const { project, warnings } = made.value;
      if (warnings.length)
        host.notify(
          warnings
            .slice(0, 3)
            .map((warning) => translate(warning))
            .join(' '),
        );
      placesLeft.set(host.document.id, placeIn(editor));
      await host.onAnimate(project);
    });
    return isNewest;
  }

  /** Waits until the design shows, or can't be shown. */
  async function untilOpen(): Promise<void> {
    const isOnItsWay = ({ isOpening, failure }: DesignShellState) => isOpening && !failure;
    if (!isOnItsWay(store.getState())) return;
    await new Promise<void>((resolve) => {
      const endWatch = store.subscribe((state) => {
        if (isOnItsWay(state)) return;
        endWatch();
        resolve();
      });
    });
  }

  return {
    store,

    start(): () => void {
      life = new AbortController();
      const endSaving = saving.start();
      const expectNewerCopy = () => {
        clipboard.mayBeOld = true;
      };
      const endWatch = listen(document, { visibilitychange: waitForPicture });
      const endListening = listen(window, {
        blur: expectNewerCopy,
        copy: expectNewerCopy,
        cut: expectNewerCopy,
        pagehide: keepPlace,
      });
      open();
      return () => {
        life.abort();
        endSaving();
        clearTimeout(patience);
        endWatch();
        endListening();
        const { editor } = store.getState();
        store.setState({ editor: null });
        if (editor) release(editor);
      };
    },

    retryOpening: open,
    /** Where the canvas will show the design, unless that is all of it. */
    formerPlace: () => formerPlace,
    follow,
    /** The canvas shows its first picture. */
    ready(canvas: HTMLCanvasElement): void {
      board = canvas;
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
    showFailure,
    /** Half of it, by a panel. */
    coverBoard(isCovered: boolean): void {
      isBoardCovered = isCovered;
    },

    setTitle(title: string): void {
      store.setState({ title });
      markChanged();
    },

    /** Neither this nor pasting waits until the design is saved: hands that do both in one go would lose the second. */
    copy: (isCut: boolean) =>
      act((editor) => {
        const copying = copyDesignSelection(editor, clipboard, isCut, isCurrent);
        clipboardWork = Promise.allSettled([clipboardWork, copying]);
        return copying;
      }),
    copyAs: (format: CopyFormat) =>
      act(async (editor) => {
        await copySelectionAs(editor, format);
        clipboard.mayBeOld = true;
        host.notify(translate('Скопировано'));
      }),
    paste({ read = readClipboard, ...options }: DesignPasteOptions = {}): void {
      let reading: ReturnType<typeof read> | undefined;
      const readOnce = () => {
        reading ??= read();
        return reading;
      };
      const paste = async (editor: Editor) => {
        await pasteIntoDesign(editor, clipboard, isCurrent, { ...options, read: readOnce });
        takeUpArrow(editor);
      };
      clipboardWork = clipboardWork
        // The browser may ask the user first, who can go on working meanwhile.
        .then(() => dropOldCopy(clipboard, readOnce))
        .then(() => untilLetGo(isDragging))
        .then(() => editExclusively(paste, async () => {}));
    },
    importFiles,
    /** Brings pictures onto the canvas. A .fig is a design of its own, and opens as one. */
    async dropFiles(files: readonly File[], place?: Point): Promise<void> {
      const { onOpenFiles } = host;
      const designs = onOpenFiles ? files.filter(isFigFile) : [];
      const pictures = files.filter((file) => !designs.includes(file));
      if (pictures.length) await importFiles(pictures, place);
      if (designs.length) await runExclusiveAction(() => onOpenFiles?.(...designs));
    },
    refuseFiles: () => host.notify(translate('Редактор ещё занят. Перетащите файлы снова, когда он закончит.')),
    exportAs: (format: 'SVG' | 'PNG') =>
      handOver((editor) => exportDesignSelection(editor, store.getState().title.trim(), format, isCurrent)),
    exportFile: () =>
      handOver(async (editor) => {
        const { file, fault } = await designFile(editor);
        if (!isCurrent()) return;
        await saveBlob(file, `${fileBaseName(store.getState().title || 'Design')}.fig`);
        if (fault)
          host.notify(translate('Файл записан целиком, но студия его не откроет. {v0}', { v0: translate(fault) }));
      }),

    /** While the user goes on working. The design shows when it fails. */
    save: () => flush().catch(() => {}),
    close: () => runExclusiveAction(host.onClose),
    /** Goes on with a copy, for whoever edited another version than the server has. */
    goOnAsCopy: () =>
      runExclusiveAction(async () => {
        const title = await host.onCopy?.();
        if (title && isCurrent()) store.setState({ title });
      }),
    /** Goes on in an animation with what is selected, or with the whole page, as it is now here or on another device. */
    async animate(): Promise<void> {
      const hadSelection = Boolean(store.getState().editor?.state.selectedIds.size);
      if (await animateShown()) return;
      // Nobody knows which layers of the newer version they would mean.
      if (hadSelection) return host.notify(translate(changedElsewhere));
      await untilOpen();
      await animateShown();
    },

    /** Opens the palette so, or closes it when it is open so. */
    togglePalette(mode: PaletteMode): void {
      store.setState(({ palette }) => ({ palette: palette === mode ? null : mode }));
    },
    closePalette: () => store.setState({ palette: null }),
    showRenaming: (isRenaming: boolean) => store.setState({ isRenaming }),
    showMenu: (menu: LayerMenuPlace | null) => store.setState({ menu }),

    isIdle,
    act,

    /** Makes a frame, shows it whole and goes on by keyboard on the canvas. */
    createFrame: (frame: FrameRequest) =>
      act((editor) => {
        editor.createFrameFromPreset(frame);
        editor.zoomToSelection();
        board?.focus({ preventScroll: true });
      }),
  };
}

const svgParts = { masks: 'плавные маски', patterns: 'паттерны', filters: 'фильтры' } as const;

/** What has just come in is moved next, and not drawn upon. */
function takeUpArrow(editor: Editor): void {
  if (editor.state.selectedIds.size) editor.setTool('SELECT');
}

function placeIn(editor: Editor): DesignPlace {
  const { currentPageId, panX, panY, zoom } = editor.state;
  const pageIndex = editor.graph.getPages().findIndex(({ id }) => id === currentPageId);
  return { pageIndex, view: { panX, panY, zoom }, pictured: picturedBounds(editor) };
}

function release(editor: Editor): void {
  editor.releaseGraphResources();
  editor.dispose();
}

const changedElsewhere = 'Дизайн изменён на другом устройстве. Выберите снова, что анимировать.';

const changeEvents = [
  'node:updated',
  'node:created',
  'node:deleted',
  'node:reparented',
  'node:reordered',
  'history:changed',
] as const;
