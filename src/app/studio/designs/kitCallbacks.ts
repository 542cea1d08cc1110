/*
 * Turns picked design files and UI kit components into stored designs and shows them on the design
 * page. Both callbacks load the room they need on demand, build a document and pass it to
 * `showDesign`, which saves it before making it the active design. The user may leave during any
 * wait, so a test made at the start is asked again between the steps. When it fails, `check`
 * throws and the rest is skipped.
 */
import type { DesignDocument, UiKit } from '#design/host';
import { translate } from '#platform';
import type { AccountContext } from '../AccountContext';
import type { Studio } from '../Studio';

export interface KitCallbacks {
  onOpenDesign(bytes: Uint8Array, fileName: string, signal: AbortSignal): Promise<void>;
  onInsert(kit: UiKit, componentIds: string[], signal: AbortSignal): Promise<void>;
}

/** Turns UI kits into designs of this account and shows them, unless the user moves on meanwhile. */
export function kitCallbacks(studio: Studio, context: AccountContext): KitCallbacks {
  const { pages, rooms, store } = studio;

  /** A test for the time of one hand-over: the user is still where it began. */
  function watchUser(signal: AbortSignal): () => boolean {
    // Copied now because `studio.state` is read anew at each test: with 4 here and 5 later, the
    // hand-over is over.
    const { pageSwitchCounter } = studio.state;
    return () =>
      !signal.aborted &&
      studio.state.pageSwitchCounter === pageSwitchCounter &&
      studio.account.isAccountCurrent(context);
  }

  async function showDesign(document: DesignDocument, isLive: () => boolean): Promise<void> {
    const { saveImportedDesign } = await rooms.load('designLibrary');
    check(isLive);
    await saveImportedDesign(document, context.scope);
    check(isLive);
    studio.library.persistDesign(document.id, context);
    // The open design gives way to this one, and is saved before.
    await studio.state.designFlush?.();
    // The new design is already stored here, so giving up now only keeps it from being shown.
    check(isLive);
    store.setState({ activeDesignId: document.id });
    await pages.showPage('design');
  }

  return {
    async onOpenDesign(bytes, fileName, signal) {
      const isLive = watchUser(signal);
      const { validateDesignBytes } = await rooms.load('designFormats');
      check(isLive);
      // Awaited before anything is saved, so a rejection leaves no design behind.
      await validateDesignBytes(bytes, signal);
      check(isLive);
      const { designFromFile } = await rooms.load('designLibrary');
      await showDesign(designFromFile(fileName, bytes), isLive);
    },
    async onInsert(kit, componentIds, signal) {
      const isLive = watchUser(signal);
      const { vectorKitToDesign } = await rooms.load('kitDesigns');
      // The test goes along so that the conversion can ask it too.
      const { document, warnings } = await vectorKitToDesign(kit, componentIds, isLive);
      check(isLive);
      await showDesign(document, isLive);
      if (warnings.length) pages.notify(warnings.map((warning) => translate(warning)).join(' '));
    },
  };
}

function check(isLive: () => boolean): void {
  if (!isLive()) throw new Error('Открытие набора отменено.');
}
