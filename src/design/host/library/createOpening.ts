import { failureMessage, translate, withTexts } from '#platform';
import { loadDrawingLibrary } from '#platform/drawing';
import { type DesignDocument, designSummaryOf, sameDesignSummary } from '../designs/DesignDocument';
import { getDesign } from '../designs/designStore';
import type { DesignEditorShell } from '../shell/DesignEditorShell';
import { isLeftOpen } from '../shell/designsLeft';
import type { OpenLibrary } from './createOpenDesign';

interface Library extends OpenLibrary {
  refresh(): Promise<void>;
  fail(failure: unknown): void;
}

/** The way from the list of designs to the editor of one, and back. */
export function createOpening({ store, app, isCurrent, flush, refresh, fail }: Library) {
  /** Stands for the opening that counts; older ones come too late. */
  let latest: object = {};
  let isOpening = false;

  /** The design as it is now, here or on the server. While that is asked, `prepare` has time for what is here. */
  async function load(
    id: string,
    prepare = async (_: DesignDocument): Promise<unknown> => undefined,
  ): Promise<DesignDocument> {
    const stored = await getDesign(id, app().scope);
    await Promise.all([app().getNewest(id, stored), stored && prepare(stored.document)]);
    const newest = (await getDesign(id, app().scope))?.document;
    if (!newest) throw new Error(stored ? 'Дизайн удалён.' : 'Дизайн недоступен на устройстве. Подключитесь к облаку.');
    const isSame = stored && sameDesignSummary(designSummaryOf(stored.document), designSummaryOf(newest));
    return isSame ? stored.document : newest;
  }

  function showEditor(open: DesignDocument, Editor: typeof DesignEditorShell): void {
    store.setState(({ openings }) => ({ open, Editor, openings: openings + 1, closedId: null }));
  }

  async function showList(): Promise<void> {
    const { open } = store.getState();
    store.setState({ open: null, closedId: open?.id ?? null });
    await refresh();
  }

  return {
    load,
    showList,

    /** Shows a design that has just been made, unless the user has gone back to the list meanwhile. */
    async showNew(document: DesignDocument): Promise<void> {
      if (!isCurrent()) return;
      app().onPersist(document.id);
      refresh().catch(fail);
      const Editor = await loadEditor();
      if (!isCurrent() || store.getState().coming === null) return;
      showEditor(document, Editor);
      app().onActiveId(document.id);
    },

    /** Opens the design that the app names, or none. */
    async openActive(id: string | null): Promise<void> {
      const thisOpening = {};
      latest = thisOpening;
      const { open } = store.getState();
      if (id === (open?.id ?? null)) {
        // Whoever goes back while a design is on its way has the list again.
        if (isOpening) store.setState({ isBusy: false });
        isOpening = false;
        return;
      }
      if (id) store.setState({ isBusy: true, closedId: id });
      isOpening = id !== null;
      const answer = id ? await Promise.all([load(id, readAhead), loadEditor()]).catch(failureMessage) : null;
      // What was edited meanwhile is saved, too, and what can't be saved stays open.
      const unsaved = await flush().then(() => '', failureMessage);
      if (latest !== thisOpening || !isCurrent()) return;
      isOpening = false;
      store.setState({ isBusy: false });
      if (open && unsaved) {
        app().notify(translate(unsaved));
        return app().onActiveId(open.id);
      }
      if (!answer) return showList().catch(fail);
      store.setState({ error: typeof answer === 'string' ? answer : '' });
      if (typeof answer === 'string') app().onActiveId(null);
      else showEditor(...answer);
    },

    cancel(): void {
      latest = {};
    },
  };
}

/** What is wrong with it, its editor tells. */
async function readAhead({ id, bytes }: DesignDocument): Promise<void> {
  if (isLeftOpen(id, bytes)) return;
  const { readDesignAhead } = await withTexts(import('#design/formats'));
  await readDesignAhead(bytes).catch(() => {});
}

async function loadEditor(): Promise<typeof DesignEditorShell> {
  try {
    return (await import('../shell/DesignEditorShell')).DesignEditorShell;
  } catch (cause) {
    throw new Error('Редактор не загрузился. Проверьте подключение и откройте дизайн ещё раз.', { cause });
  }
}

/** Loads what every design needs while people look at the list, so that the one they choose opens at once. */
export async function warmUp(): Promise<void> {
  const [{ prepareTexts }] = await Promise.all([
    import('../shell/prepareTexts'),
    loadEditor(),
    withTexts(import('#design/formats')),
  ]);
  await Promise.all([loadDrawingLibrary(), prepareTexts()]);
}
