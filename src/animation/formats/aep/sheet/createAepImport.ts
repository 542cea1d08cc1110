/*
 * Holds the state of one import sheet and runs its work: inspect the file, convert the selected
 * composition, then hand the project over or save a report. Opening a file resets the store,
 * starts a client and selects a composition as soon as the inspection arrives. Answers come late
 * and in any order, so each is checked against the file now open, and a conversion also against
 * the newest selection, before it touches the store. Failures end up in the state as text rather
 * than being thrown to the sheet.
 */
import { createStore, type StoreApi } from 'zustand/vanilla';
import type { AnimationProject } from '#animation/document';
import { failureMessage } from '#platform';
import type { AepInspection } from '../conversion/inspectAep';
import type { AepImportIssue } from '../issues/AepImportIssue';
import type { AepIssueList } from '../issues/createAepDiagnostics';
import type { AepImportClient } from '../worker/createAepImportClient';
import { aepReportFile } from './aepReportFile';

export interface AepImportState {
  /** Null until the file has been read. */
  inspection: AepInspection | null;
  selectedId: number | null;
  /** What the selected composition becomes; null while that isn't known, and when it can't come over. */
  project: AnimationProject | null;
  issues: AepImportIssue[];
  /** Issues that found no room in the list. */
  omitted: number;
  isReading: boolean;
  isImporting: boolean;
  /** Told in full only by the report. */
  failure: string;
}

/** What the sheet for After Effects files knows and does. */
export interface AepImport {
  store: StoreApi<AepImportState>;
  /** Begins to read the file. The function that comes back ends all work on it. */
  open(file: File): () => void;
  select(compositionId: number): Promise<void>;
  saveReport(): Promise<void>;
  /** Hands the converted project over, unless something forbids it. */
  importProject(onImport: (project: AnimationProject) => Promise<void>): Promise<void>;
}

export interface AepImportServices {
  startClient(): AepImportClient;
  saveBlob(file: Blob, fileName: string): Promise<unknown>;
}

const nothingRead: AepImportState = {
  inspection: null,
  selectedId: null,
  project: null,
  issues: [],
  omitted: 0,
  isReading: true,
  isImporting: false,
  failure: '',
};

/**
 * One opening of a file. Its identity serves as a token: work started for it compares it with
 * current to learn whether it still matters, so opening the same file twice gives two distinct
 * tokens.
 */
interface OpenFile {
  file: File;
  client?: AepImportClient;
  /** Counts the selections; only the newest may say how it went. */
  selections: number;
}

export function createAepImport({ startClient, saveBlob }: AepImportServices): AepImport {
  const store = createStore<AepImportState>(() => nothingRead);
  let current: OpenFile | undefined;

  async function inspect(opened: OpenFile): Promise<void> {
    try {
      opened.client = startClient();
      const inspection = await opened.client.inspect(opened.file);
      // The sheet may have been closed or given another file during the wait.
      if (current !== opened) return;
      store.setState({ inspection, ...shownList(inspection) });
      const { compositions } = inspection;
      // Prefers a composition that can be imported, but falls back to the first one so that its
      // issues explain why nothing can come over. An empty list selects nothing and just ends the
      // reading.
      const first = compositions.find(({ canImport }) => canImport) ?? compositions[0];
      if (first) await select(first.id);
      else store.setState({ isReading: false });
    } catch (failure) {
      if (current === opened) store.setState({ failure: failureMessage(failure), isReading: false });
    }
  }

  async function select(compositionId: number): Promise<void> {
    const opened = current;
    const summary = store.getState().inspection?.compositions.find(({ id }) => id === compositionId);
    // Without an open file, a client and an inspection that lists the id there is nothing to
    // convert, and the state stays as it is.
    if (!opened?.client || !summary) return;
    opened.selections += 1;
    const selection = opened.selections;
    // If 1 and then 2 are selected, the counter stands at 2 while the first call remembers 1, so
    // the answer for 1 is ignored whenever it comes.
    const isNewest = () => current === opened && opened.selections === selection;
    const { canImport } = summary;
    // The old project goes at once, so it can't be imported under the new selection. isReading
    // turns true only if a conversion follows; otherwise nothing would turn it off again.
    store.setState({
      selectedId: compositionId,
      project: null,
      failure: '',
      isReading: canImport,
      ...shownList(summary),
    });
    if (!canImport) return;
    try {
      const converted = await opened.client.convert(compositionId);
      if (isNewest()) store.setState({ project: converted.project, isReading: false, ...shownList(converted) });
    } catch (failure) {
      if (isNewest()) store.setState({ failure: failureMessage(failure), isReading: false });
    }
  }

  // Waits for the work and records its failure, unless another file has been opened or the sheet
  // closed meanwhile. It doesn't reject, so callers can carry on after it.
  async function showFailure(work: Promise<unknown>): Promise<void> {
    const opened = current;
    try {
      await work;
    } catch (failure) {
      if (current === opened) store.setState({ failure: failureMessage(failure) });
    }
  }

  return {
    store,
    open(file) {
      const opened: OpenFile = { file, selections: 0 };
      current = opened;
      store.setState(nothingRead);
      // Must follow the reset: inspect runs at once up to its first wait, and if startClient
      // throws, the failure is stored before open returns. A later reset would wipe it out.
      inspect(opened);
      return () => {
        // The client is missing only if it failed to start. An older closing function leaves
        // current alone when a newer file has taken its place.
        opened.client?.close();
        if (current === opened) current = undefined;
      };
    },
    select,
    async saveReport() {
      if (!current) return;
      const { blob, name } = aepReportFile(current.file, store.getState());
      await showFailure(saveBlob(blob, name));
    },
    async importProject(onImport) {
      const { project, isReading, isImporting, issues } = store.getState();
      // Repeats the conditions of the sheet's button and also refuses a second call while the
      // first is still running.
      if (!project || isReading || isImporting || issues.some(isError)) return;
      store.setState({ isImporting: true });
      await showFailure(onImport(project));
      store.setState({ isImporting: false });
    },
  };
}

/** Whether the issue forbids the import. */
export function isError({ severity }: AepImportIssue): boolean {
  return severity === 'error';
}

/**
 * Inspection, composition summary and conversion all carry their issues in this form. Each new
 * list replaces the last one, and an absent count means that none were omitted.
 */
function shownList({ issues, omittedIssueCount = 0 }: AepIssueList): Pick<AepImportState, 'issues' | 'omitted'> {
  return { issues, omitted: omittedIssueCount };
}
