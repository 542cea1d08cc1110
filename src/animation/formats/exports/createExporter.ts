import { createStore, type StoreApi } from 'zustand/vanilla';
import { failureMessage, fileBaseName } from '#platform';
import { exportCancelledError, throwIfExportAborted } from '../exportCancelledError';
import type { checkFormat } from './checks/checkFormat';
import type { FormatCheck, FormatFact } from './checks/FormatCheck';
import type { ExportJob, ExportSource } from './ExportJob';
import { type ExportFormat, exportFormats } from './exportFormats';
import { startFormat } from './startFormat';

export interface ExporterState {
  format: ExportFormat;
  /** Vector files leave out what nobody sees. */
  optimize: boolean;
  /** Null while the format is being looked at. */
  check: FormatCheck | null;
  /** The share of the format's outlines that is prepared, in whole hundredths. */
  checkProgress: number;
  /** The share of the running export that is done; null when none runs. */
  progress: number | null;
  /** What will probably stand in its way in the end. */
  warning: FormatFact | undefined;
  error: string;
  isDone: boolean;
}

/** What the export dialog knows and does. */
export interface Exporter {
  store: StoreApi<ExporterState>;
  /** Has the exporter follow the editor. */
  show(source: ExportSource): void;
  choose(format: ExportFormat): void;
  setOptimize(optimize: boolean): void;
  run(): Promise<void>;
  cancel(): void;
  /** Ends all work. */
  close(): void;
}

export interface ExporterServices {
  checkFormat: typeof checkFormat;
  makeExportFile(format: ExportFormat, job: ExportJob): BlobPart | Promise<BlobPart | undefined>;
  saveBlob(file: Blob, fileName: string, signal: AbortSignal): Promise<'saved' | 'download'>;
  notify(text: string): void;
}

export function createExporter(services: ExporterServices): Exporter {
  const store = createStore<ExporterState>(() => ({
    format: 'tgs',
    optimize: true,
    check: null,
    checkProgress: 0,
    progress: null,
    warning: undefined,
    error: '',
    isDone: false,
  }));
  let source: ExportSource | undefined;
  let checking = new AbortController();
  let exporting = new AbortController();

  async function look(): Promise<void> {
    checking.abort();
    checking = new AbortController();
    const { signal } = checking;
    store.setState({ check: null, checkProgress: 0 });
    if (!source) return;
    // A look may tell of thousands of frames, far more often than the dialog should be drawn.
    const onProgress = (share: number) => {
      const checkProgress = Math.floor(share * 100) / 100;
      if (!signal.aborted && checkProgress !== store.getState().checkProgress) store.setState({ checkProgress });
    };
    const check = await services.checkFormat(source.project, store.getState().format, { signal, onProgress });
    if (!signal.aborted) store.setState({ check });
  }

  async function save(from: ExportSource, prepared: FormatCheck['prepared'], signal: AbortSignal): Promise<void> {
    const { format, optimize } = store.getState();
    const { extension, mimeType } = exportFormats[format];
    const { title } = format === 'project' ? from.sourceProject : from.project;
    const fileName = `${fileBaseName(title)}.${extension}`;
    const onProgress: ExportJob['onProgress'] = (progress, warning) => {
      if (!signal.aborted) store.setState({ progress, warning });
    };
    const job = { ...from, fileName, optimize, onProgress, signal, ...(prepared && { prepared }) };
    const content = await services.makeExportFile(format, job);
    throwIfExportAborted(signal);
    store.setState({ progress: 1 });
    const outcome =
      content === undefined
        ? 'saved'
        : await services.saveBlob(new Blob([content], { type: mimeType }), fileName, signal);
    services.notify(outcome === 'saved' ? 'Файл сохранён' : 'Загрузка файла началась');
  }

  return {
    store,
    show(next) {
      const isNew = next.project !== source?.project;
      if (!source) store.setState({ format: startFormat(next.project) });
      source = next;
      if (isNew) look();
    },
    choose(format) {
      store.setState({ format, error: '', isDone: false });
      look();
    },
    setOptimize: (optimize) => store.setState({ optimize }),
    async run() {
      const { check, progress } = store.getState();
      if (!source || !check?.canExport || progress !== null) return;
      exporting = new AbortController();
      const { signal } = exporting;
      store.setState({ progress: 0, error: '', isDone: false });
      try {
        await save(source, check.prepared, signal);
        store.setState({ isDone: true });
      } catch (failure) {
        store.setState({ error: failureMessage(signal.aborted ? exportCancelledError() : failure) });
      } finally {
        store.setState({ progress: null, warning: undefined });
      }
    },
    /** Also ends the wait for a device that doesn't say whether it has saved the file. */
    cancel: () => exporting.abort(),
    close() {
      source = undefined;
      checking.abort();
      exporting.abort();
    },
  };
}
