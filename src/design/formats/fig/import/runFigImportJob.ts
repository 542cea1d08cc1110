import { askWorker, WorkerFailure } from '#basics';
import { designLimits, type EditsElsewhere, type SceneGraph } from '#design/scene';
import { GraphReceiver } from './graphParcels';
import type { ImportReply, ImportRequest, OpenDesign } from './importWorker';

export interface ReadDesign {
  readonly graph: SceneGraph;
  readonly warnings: readonly string[];
  /** What is otherwise than in the open design. */
  readonly edits: EditsElsewhere | undefined;
}

export interface ImportJob {
  readonly validateOnly: boolean;
  readonly isKept?: boolean;
  readonly open?: OpenDesign | undefined;
  readonly signal?: AbortSignal | undefined;
  readonly startWorker?: () => Worker;
}

/** Reads one .fig file beside the page. However that ends, the worker ends with it. Without its pages, the design is only checked. */
export async function runFigImportJob(
  bytes: Uint8Array,
  { validateOnly, isKept = false, open, signal, startWorker = startFigImportWorker }: ImportJob,
): Promise<ReadDesign> {
  signal?.throwIfAborted();
  if (!bytes.length || bytes.length > designLimits.fileBytes) throw new Error('Выберите .fig размером до 16 МБ.');
  if (typeof Worker === 'undefined') throw new Error('Для импорта .fig нужен браузер с поддержкой Web Workers.');
  let worker: Worker | undefined;
  try {
    worker = startWorker();
    return await takeDesign(worker, { bytes: bytes.slice(), validateOnly, isKept, open }, signal);
  } catch (failure) {
    if (signal?.aborted) throw new DOMException('Импорт отменён.', 'AbortError');
    if (failure instanceof ImportRefusal) throw new Error(failure.message);
    const text = failure instanceof WorkerFailure ? failures[failure.fault] : failures.broken;
    throw new Error(text, { cause: failure });
  } finally {
    worker?.terminate();
  }
}

/** Whoever starts it also ends it. */
export function startFigImportWorker(): Worker {
  return new Worker(new URL('./importWorker.ts', import.meta.url), { type: 'module', name: 'vux-fig-import' });
}

const failures = {
  late: 'Разбор .fig занял слишком много времени. Попробуйте экспортировать отдельную страницу.',
  broken: 'Не удалось запустить обработку .fig. Обновите приложение.',
  unreadable: 'Не удалось получить документ из обработчика .fig.',
};

/** What libraries say of a damaged file, always in English, tells its owner nothing. */
const isOwnText = /\p{Script=Cyrillic}/u;

/** The worker has read the file and says why it can't be opened. */
class ImportRefusal extends Error {}

async function takeDesign(worker: Worker, request: ImportRequest, signal: AbortSignal | undefined) {
  const ask = (question: ImportRequest | 'next', transfer: Transferable[] = []) =>
    askWorker<ImportReply>(worker, question, { signal, transfer, limitMs: 45_000 });
  const receiver = new GraphReceiver();
  let reply = await ask(request, [request.bytes.buffer as ArrayBuffer]); // made by slice()
  while ('parcel' in reply) {
    receiver.receive(reply.parcel);
    // Asked for one by one, they leave the page time for everything else.
    reply = await ask('next');
  }
  if ('joined' in reply) throw new WorkerFailure('unreadable');
  if ('error' in reply) throw new ImportRefusal(isOwnText.test(reply.error) ? reply.error : 'Не удалось открыть .fig.');
  return { graph: receiver.graph, warnings: reply.warnings, edits: reply.edits };
}
