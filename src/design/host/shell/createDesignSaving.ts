import type { StoreApi } from 'zustand/vanilla';
import type { Editor } from '#design/editor';
import type { DesignEdits } from '#design/formats';
import {
  createSaveTimer,
  failureMessage,
  handOverTyped,
  listen,
  lookForRoom,
  losesLateRequests,
  pageClock,
  translate,
  untilLetGo,
  watchHand,
} from '#platform';
import type { DesignDocument } from '../designs/DesignDocument';
import { designPicture, editsSinceFile, savedDesign, savedDesignAtOnce } from '../files/designFile';
import type { DesignShellHost, DesignShellState, UnsavedWork } from './DesignShellState';

interface SavedDesign {
  readonly host: DesignShellHost;
  readonly store: StoreApi<DesignShellState>;
  isCurrent(): boolean;
  /** Files that are on their way into the design. */
  importing(): Promise<void> | undefined;
  /** Readies what is shown next. */
  readAhead(coming: DesignDocument): Promise<void>;
}

/** Keeps the open design: a second after its last change, also while work goes on, whenever the host asks, and when the page ends. */
export function createDesignSaving({ host, store, isCurrent, importing, readAhead }: SavedDesign) {
  /** As it was last read or saved here. */
  let { bytes: knownBytes } = host.document;
  /** The host may come back with a save when the next one is already under way. */
  const ownBytes = new WeakSet([knownBytes]);
  /** Counts changes, and up to which one they are saved. */
  let changes = 0;
  let saved = 0;
  /** Its picture, and up to which change that shows it. */
  let picture: { readonly changes: number; readonly made: Promise<void> } | undefined;
  let saving: Promise<void> | undefined;
  /** The file of a page that was about to end, and its number of changes. */
  let hasty: { bytes: Uint8Array; changes: number } | undefined;
  /** The same of its edits since a file. */
  let told: { edits: DesignEdits | undefined; file: Uint8Array; changes: number } | undefined;
  /** Its text counts, also while everything else waits. */
  let isLeavingField = false;
  let rest: ReturnType<typeof setTimeout> | undefined;

  /** What happens while the design opens is no change of the user's. */
  function markChanged(): void {
    if (store.getState().isOpening || !isCurrent()) return;
    changes++;
    clearTimeout(rest);
    store.setState({ saveStatus: 'dirty' });
    lookForRoom();
    const canWait = !losesLateRequests() || knownBytes.length < mostPutAside;
    timer.noteChange(canWait ? 1000 : 50);
  }

  /** What somebody has in the hand isn't done, and isn't saved. */
  const isWaiting = () => saving !== undefined || store.getState().editor?.isInteractiveEditing() === true;
  const timer = createSaveTimer(pageClock, () => saveOnce().catch(() => {}), isWaiting); // the design shows that it isn’t saved

  /** There are changes that no save has in it. */
  const isBehind = () => isCurrent() && store.getState().editor !== null && changes > saved;

  /** Saves until nothing is left to save. */
  async function save(): Promise<void> {
    timer.cancel();
    do await saveOnce();
    while (isBehind());
  }

  /** Saves the design as it is now; who comes meanwhile waits for it. */
  function saveOnce(): Promise<void> {
    saving ??= saveChanges().finally(() => {
      saving = undefined;
    });
    return saving;
  }

  async function saveChanges(): Promise<void> {
    // All files of an import are saved, or none.
    await importing()?.catch(() => {});
    const { editor } = store.getState();
    if (!editor || changes === saved) return;
    store.setState({ saveStatus: 'saving' });
    try {
      const upTo = changes;
      const title = titleToSave();
      const bytes = hasty?.changes === changes ? hasty.bytes : await savedDesign(editor);
      if (!isCurrent()) return;
      knownBytes = bytes;
      ownBytes.add(bytes);
      const savedTitle = await host.onSave(bytes, title);
      if (!isCurrent()) return;
      saved = upTo;
      hasty = undefined;
      store.setState({ failure: '', reason: '' });
      if (isBehind()) return;
      store.setState({ saveStatus: 'saved', title: savedTitle === title ? store.getState().title : savedTitle });
      // A page that is loaded anew has no time for it.
      clearTimeout(rest);
      rest = setTimeout(renewPicture, 3000);
    } catch (failure) {
      const text = 'Не удалось сохранить дизайн. Повторите сохранение, не закрывая документ.';
      if (isCurrent()) store.setState({ saveStatus: 'error', failure: text, reason: failureMessage(failure) });
      throw failure;
    }
  }

  function titleToSave(): string {
    return store.getState().title.trim() || translate('Без названия');
  }

  /** Has a field of the editor write what is being typed. */
  function leaveField(): void {
    const { activeElement } = document;
    if (!(activeElement instanceof HTMLElement && activeElement.closest('[data-design-editor]'))) return;
    isLeavingField = true;
    handOverTyped(activeElement);
    isLeavingField = false;
  }

  /** Leaves the pen's path as a layer, which it would not be yet. */
  function leavePen(): void {
    const { editor } = store.getState();
    if (editor?.state.penState) editor.setTool('SELECT');
  }

  /** Ends what is typed or drawn on the canvas. */
  function leaveCanvas(): void {
    store.getState().editor?.textEditing.leaveText();
    leavePen();
  }

  /** Saves with all that is still being typed. */
  async function flush(): Promise<void> {
    leaveField();
    await save();
  }

  /** Saves for a host that turns to something else, and shows what the design looks like now. */
  async function leave(): Promise<void> {
    leavePen();
    await flush();
    await renewPicture();
  }

  async function renewPicture(): Promise<void> {
    const { editor, isOpening } = store.getState();
    if (!editor || isOpening) return;
    // Whoever leaves waits for one that is on its way: it would come too late.
    if (picture?.changes !== changes) picture = { changes, made: makePicture(editor) };
    await picture.made;
  }

  async function makePicture(editor: Editor): Promise<void> {
    try {
      const made = await designPicture(editor);
      // By now the host may have another design open.
      if (isCurrent()) await host.onPicture?.(made);
    } catch (failure) {
      console.warn('The design has no new picture:', failure);
    }
  }

  /** What is unsaved while the page ends. Of an import that isn't done, nothing is saved. */
  function unsavedWork(): UnsavedWork | undefined {
    const { editor } = store.getState();
    if (!editor || changes === saved || importing()) return;
    return {
      title: titleToSave(),
      editsSince(file) {
        if (file.length < mostAtOnce) return undefined;
        if (told?.changes !== changes || told.file !== file)
          told = { edits: editsSinceFile(editor, file), file, changes };
        return told.edits;
      },
      file() {
        if (hasty?.changes !== changes) hasty = { bytes: savedDesignAtOnce(editor), changes };
        return hasty.bytes;
      },
    };
  }

  function warnOfLoss(event: BeforeUnloadEvent): void {
    leavePen();
    leaveField();
    if (changes > saved) event.preventDefault();
    const work = unsavedWork();
    if (!work) return;
    const saving = save();
    saving.catch(() => {}); // the design shows that it isn’t saved
    // Here the page still has the time for that, which browsers cut short later on.
    host.onPageEnd?.(work, Promise.any([saving, untilSaved()]));
  }

  /** Where a save fails and the page stays, a later one has all of it. */
  function untilSaved(): Promise<void> {
    return new Promise((resolve) => {
      const stop = store.subscribe(({ saveStatus }) => {
        if (saveStatus !== 'saved') return;
        stop();
        resolve();
      });
    });
  }

  function leaveToNextPage(): void {
    leavePen();
    leaveField();
    const work = unsavedWork();
    if (work) host.onPageEnd?.(work);
  }

  /** A phone may end a hidden page without another word. */
  function saveWhenHidden(): void {
    if (document.hidden) leave().catch(() => {}); // the design shows that it isn’t saved
  }

  return {
    start(): () => void {
      const hand = watchHand(window);
      const isHeld = () => {
        const { editor, isRenaming } = store.getState();
        const isWriting = editor?.state.editingTextId != null && document.hasFocus();
        // New names are meant for the layers that are selected here, and written once the dialog closes.
        return isRenaming || isWriting || hand.isBusy() || editor?.isInteractiveEditing() === true;
      };
      host.registerFlush(async (afterDrag, coming) => {
        if (coming) await readAhead(coming);
        const isAtWork = () => isCurrent() && isHeld();
        do {
          if (afterDrag) await untilLetGo(isAtWork);
          await leave();
          // What the user has begun meanwhile would end with the design that gives way.
        } while (coming && (isAtWork() || isBehind()));
      });
      const endings = [
        listen(window, { beforeunload: warnOfLoss, pagehide: leaveToNextPage }),
        listen(document, { visibilitychange: saveWhenHidden }),
      ];
      return () => {
        timer.cancel();
        clearTimeout(rest);
        host.registerFlush(null);
        hand.end();
        for (const end of endings) end();
      };
    },

    /** The file to open. */
    bytes: () => knownBytes,
    /** Goes on from what another window has saved. False when it was this one. */
    takeOver(bytes: Uint8Array): boolean {
      if (ownBytes.has(bytes)) return false;
      ownBytes.add(bytes);
      knownBytes = bytes;
      picture = undefined;
      return true;
    },
    markChanged,
    flush,
    leaveCanvas,
    isLeavingField: () => isLeavingField,
    leaveField,
  };
}

/** Bytes of a design whose whole file is made in a moment. */
const mostAtOnce = 300_000;

/** Bytes of a design that a page can leave behind when it ends, where its databases don't listen any more. */
const mostPutAside = 1_500_000;
