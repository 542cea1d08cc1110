import type { StoreApi } from 'zustand/vanilla';
import { type StoredChange, translate } from '#platform';
import type { DesignDocument } from '../designs/DesignDocument';
import { DamagedDesign } from '../designs/designDatabase';
import { keepDesignPicture } from '../designs/designPictures';
import { designRecordKey } from '../designs/designRecordKey';
import { getDesign, saveDesign, saveEditedDesign } from '../designs/designStore';
import { copyOfDesign } from '../designs/newDesign';
import { shareDesignPicture } from '../designs/sharedPictures';
import { timeOfDesignEdit } from '../designs/timeOfDesignEdit';
import { keepUnsavedDesign, keepUnsavedEdits } from '../designs/unsavedDesigns';
import { readPictureAhead } from '../designs/useDesignPicture';
import { withEditsOnTop } from '../designs/withEditsOnTop';
import type { FlushDesign, UnsavedWork } from '../shell/DesignShellState';
import type { DesignLibraryState, DesignSurroundings } from './DesignLibraryState';

export interface OpenLibrary {
  readonly store: StoreApi<DesignLibraryState>;
  app(): DesignSurroundings;
  isCurrent(): boolean;
  /** Has the editor save. */
  readonly flush: FlushDesign;
}

/** Keeps the open design on the device, where other windows may have the same one open. */
export function createOpenDesign({ store, app, isCurrent, flush }: OpenLibrary) {
  /** The states that this window has saved, by their dates. */
  const ownStates = new Set<string>();
  /** On its way to the device. */
  let writing: DesignDocument | undefined;
  let lastFollowing: Promise<unknown> = Promise.resolve();

  /** Puts edits on top of what another window or device has made of `open` since. False where they don't fit there, or nothing is left of it. */
  async function putOnTop(open: DesignDocument, edited: DesignDocument): Promise<boolean> {
    const { scope } = app();
    for (;;) {
      const stored = (await getDesign(edited.id, scope))?.document;
      const joined = stored && (await withEditsOnTop(open, edited, stored));
      if (!joined) return false;
      // The editor shows it as soon as the device tells of it.
      if (await saveEditedDesign(joined, scope, stored)) return true;
    }
  }

  /** Saves edits of `open`. False where they have to go elsewhere. */
  async function keepInPlace(open: DesignDocument, edited: DesignDocument): Promise<boolean> {
    writing = edited;
    try {
      const isSaved = await saveEditedDesign(edited, app().scope, open).finally(() => {
        writing = undefined;
      });
      return isSaved || (await putOnTop(open, edited));
    } catch (failure) {
      // This window may have all that is left of it.
      if (failure instanceof DamagedDesign) return false;
      throw failure;
    }
  }

  /** Keeps the edits where they fit no more, or the design was deleted. */
  async function moveToCopy(edited: DesignDocument): Promise<DesignDocument> {
    const { scope } = app();
    const copy = copyOfDesign(edited);
    const reason = await getDesign(edited.id, scope).then(
      (stored) => (stored ? changedElsewhere : deletedElsewhere),
      () => damagedHere,
    );
    await saveDesign(copy, scope);
    if (isCurrent()) app().notify(translate(reason));
    return copy;
  }

  /** Goes on with what the device holds by now. Edits of this window are saved before, on top of that or as a copy. */
  function follow(): Promise<void> {
    const following = lastFollowing.then(takeOver);
    lastFollowing = following.catch(() => {}); // whoever waits for it hears of its failure
    return following;
  }

  async function takeOver(): Promise<void> {
    for (;;) {
      await flush(true);
      const { open } = store.getState();
      if (!open) return;
      const stored = (await getDesign(open.id, app().scope))?.document;
      if (!isCurrent() || !stored || stored.updatedAt === open.updatedAt) return;
      // With what is edited meanwhile.
      await flush(true, stored);
      if (!isCurrent()) return;
      // A save may have left something else there.
      if (store.getState().open !== open) continue;
      store.setState({ open: stored });
      return;
    }
  }

  return {
    /** Hears of a change by another window, or from the server. */
    async followDevice({ key, state }: StoredChange): Promise<void> {
      const { open } = store.getState();
      if (!isCurrent() || !open || key !== designRecordKey(app().scope, open.id)) return;
      if (state && !ownStates.has(state)) await follow();
    },

    /** Gives the open design as it is now, here or on another device. */
    async renew(): Promise<DesignDocument | null> {
      const { open } = store.getState();
      if (open) await app().getNewest(open.id, await getDesign(open.id, app().scope));
      await follow();
      return store.getState().open;
    },

    async keepPicture(picture: Uint8Array | undefined): Promise<void> {
      const { open } = store.getState();
      if (!open) return;
      const { scope, userId, online } = app();
      await keepDesignPicture(open.id, scope, picture);
      if (userId && online) shareDesignPicture(open.id, scope, userId);
      // Whoever comes back from the animation of it sees this one at once.
      await readPictureAhead(open.id, scope);
    },

    /** Leaves the last edits of a page that ends to the next one; of a page that may yet stay, until `saving` has come about. */
    putAside({ title, editsSince, file }: UnsavedWork, saving?: Promise<unknown>): void {
      const { open } = store.getState();
      if (!open || !isCurrent()) return;
      const { scope } = app();
      const states = [open, ...(writing ? [writing] : [])];
      const steps = states.flatMap((from) => {
        const edits = editsSince(from.bytes);
        return edits ? { from, edits } : [];
      });
      const last = states.at(-1) ?? open;
      const edited = (bytes: Uint8Array) => editedDesign(last, bytes, title);
      // On any other state than theirs edits would lack some layers, or make some twice.
      const kept =
        steps.length === states.length
          ? keepUnsavedEdits(edited(open.bytes), scope, steps, saving)
          : keepUnsavedDesign(edited(file()), scope, states, saving);
      kept.catch((failure) => console.warn('The last edit was not kept:', failure));
    },

    /** Gives the title that it was saved under. */
    async save(bytes: Uint8Array, title: string): Promise<string> {
      const { open } = store.getState();
      if (!open) return title;
      const edited = editedDesign(open, bytes, title);
      ownStates.add(edited.updatedAt);
      const isSaved = await keepInPlace(open, edited);
      const saved = isSaved ? edited : await moveToCopy(edited);
      if (!isCurrent()) return saved.title;
      store.setState({ open: saved });
      if (!isSaved) app().onActiveId(saved.id);
      app().onPersist(saved.id);
      return saved.title;
    },
  };
}

function editedDesign(open: DesignDocument, bytes: Uint8Array, title: string): DesignDocument {
  return { ...open, bytes, title, updatedAt: timeOfDesignEdit(open) };
}

const damagedHere = 'Ваши правки открыты здесь как копия.';
const changedElsewhere = 'Дизайн изменён и в другом месте. Ваши правки открыты здесь как копия.';
const deletedElsewhere = 'Дизайн удалён в другом окне. Здесь открыта его копия.';
