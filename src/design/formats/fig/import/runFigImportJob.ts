import { designLimits, type SceneGraph } from '#design/scene';
import { GraphReceiver } from './graphParcels';
import type { ImportReply, ImportRequest } from './importWorker';

interface ImportJob {
  readonly validateOnly: boolean;
  readonly signal?: AbortSignal | undefined;
  readonly startWorker?: () => Worker;
}

/** Reads one .fig file beside the page. However that ends, the worker ends with it. Without its pages, the design is only checked. */
export async function runFigImportJob(
  bytes: Uint8Array,
  { validateOnly, signal, startWorker = startFigImportWorker }: ImportJob,
): Promise<{ readonly graph: SceneGraph; readonly warnings: readonly string[] }> {
  signal?.throwIfAborted();
  if (!bytes.length || bytes.length > designLimits.fileBytes) throw new Error('Выберите .fig размером до 16 МБ.');
  if (typeof Worker === 'undefined') throw new Error('Для импорта .fig нужен браузер с поддержкой Web Workers.');
  const end = new AbortController();
  let worker: Worker | undefined;
  try {
    worker = startWorker();
    return await finished(worker, { bytes: bytes.slice(), validateOnly }, signal, end.signal);
  } catch (failure) {
    throw failure instanceof ImportFailure ? failure.reason : new Error(notStarted, { cause: failure });
  } finally {
    end.abort();
    worker?.terminate();
  }
}

function startFigImportWorker(): Worker {
  return new Worker(new URL('./importWorker.ts', import.meta.url), { type: 'module', name: 'vux-fig-import' });
}

const notStarted = 'Не удалось запустить обработку .fig. Обновите приложение.';
const longest = 45_000;

/** What libraries say of a damaged file, always in English, tells its owner nothing. */
const isOwnText = /\p{Script=Cyrillic}/u;

/** Tells what the user will read from what went wrong with the worker itself. */
class ImportFailure {
  readonly reason: Error;

  constructor(reason: Error) {
    this.reason = reason;
  }
}

function finished(worker: Worker, request: ImportRequest, signal: AbortSignal | undefined, ended: AbortSignal) {
  return new Promise<{ graph: SceneGraph; warnings: readonly string[] }>((resolve, reject) => {
    const fail = (message: string) => reject(new ImportFailure(new Error(message)));
    const receiver = new GraphReceiver();
    const timer = setTimeout(
      () => fail('Разбор .fig занял слишком много времени. Попробуйте экспортировать отдельную страницу.'),
      longest,
    );
    ended.addEventListener('abort', () => clearTimeout(timer));
    signal?.addEventListener(
      'abort',
      () => reject(new ImportFailure(new DOMException('Импорт отменён.', 'AbortError'))),
      { signal: ended },
    );
    worker.onmessage = ({ data }: MessageEvent<ImportReply>) => {
      if ('parcel' in data) {
        receiver.receive(data.parcel);
        // Asked for one by one, they leave the page time for everything else.
        worker.postMessage('next');
      } else if ('error' in data) fail(isOwnText.test(data.error) ? data.error : 'Не удалось открыть .fig.');
      else resolve({ graph: receiver.graph, warnings: data.warnings });
    };
    worker.onerror = (event) => {
      // It is told here, and to nobody else.
      event.preventDefault();
      fail(notStarted);
    };
    worker.onmessageerror = () => fail('Не удалось получить документ из обработчика .fig.');
    worker.postMessage(request, [request.bytes.buffer as ArrayBuffer]); // made by slice()
  });
}
