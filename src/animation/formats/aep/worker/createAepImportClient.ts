import { askWorker, WorkerFailure } from '#basics';
import type { AepConversion } from '../conversion/convertAepComposition';
import type { AepInspection } from '../conversion/inspectAep';
import { type AepReply, type AepRequest, largestAepFile } from './AepMessages';

/** Reads one After Effects file beside the page, which stays fluid meanwhile. */
export interface AepImportClient {
  inspect(file: Blob): Promise<AepInspection>;
  /** Only after the file was inspected. */
  convert(compositionId: number): Promise<AepConversion>;
  /** Ends the work for good, also for whoever still waits for an answer. */
  close(): void;
}

export function createAepImportClient(): AepImportClient {
  const worker = new Worker(new URL('./aepWorker.ts', import.meta.url), { type: 'module', name: 'vux-aep-import' });
  const closed = new AbortController();
  let lastId = 0;

  function end(reason: string): void {
    worker.terminate();
    closed.abort(new Error(reason));
  }

  // Also while nobody waits for an answer.
  worker.onmessageerror = () => end(failures.unreadable);
  worker.onerror = () => end(failures.broken);

  async function request<Result>(message: RequestContent, transfer: Transferable[] = []): Promise<Result> {
    if (closed.signal.aborted) throw new Error(cancelled);
    lastId += 1;
    const id = lastId;
    const isAnswer = (reply: AepReply) => reply.id === id;
    const question = { signal: closed.signal, transfer, limitMs: 30_000, isAnswer };
    const reply = await askWorker<AepReply>(worker, { id, ...message }, question).catch((failure) => {
      if (!(failure instanceof WorkerFailure)) throw failure;
      end(failures[failure.fault]);
      throw closed.signal.reason;
    });
    if (!reply.ok) throw new Error(reply.error || failures.broken);
    // The worker answers each operation with its own kind of result.
    return reply.result as Result;
  }

  return {
    async inspect(file) {
      if (file.size === 0 || file.size > largestAepFile) throw new Error('AEP file size must be 1–8,000,000 bytes.');
      const bytes = await file.arrayBuffer();
      return request({ operation: 'inspect', bytes }, [bytes]);
    },
    convert: (compositionId) => request({ operation: 'convert', compositionId }),
    close: () => end(cancelled),
  };
}

type RequestContent = AepRequest extends infer Request
  ? Request extends AepRequest
    ? Omit<Request, 'id'>
    : never
  : never;

const failures = {
  late: 'AEP import timed out.',
  broken: 'AEP worker failed.',
  unreadable: 'Invalid AEP worker response.',
};
const cancelled = 'AEP import was cancelled.';
