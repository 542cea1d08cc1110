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
  const pending = new Map<number, { settle(reply: AepReply): void; reject(failure: Error): void }>();
  let lastId = 0;
  let isClosed = false;

  function end(reason: string): void {
    if (isClosed) return;
    isClosed = true;
    worker.terminate();
    for (const { reject } of pending.values()) reject(new Error(reason));
    pending.clear();
  }

  worker.onmessage = ({ data }: MessageEvent<AepReply>) => pending.get(data.id)?.settle(data);
  worker.onmessageerror = () => end('Invalid AEP worker response.');
  worker.onerror = (event) => {
    event.preventDefault();
    end('AEP worker failed.');
  };

  async function request<Result>(message: RequestContent, transfer: Transferable[] = []): Promise<Result> {
    if (isClosed) throw new Error(cancelled);
    lastId += 1;
    const id = lastId;
    const timer = setTimeout(() => end('AEP import timed out.'), longestWaitMs);
    try {
      return await new Promise<Result>((resolve, reject) => {
        const settle = (reply: AepReply) => {
          // The worker answers each operation with its own kind of result.
          if (reply.ok) resolve(reply.result as Result);
          else reject(new Error(reply.error || 'AEP worker failed.'));
        };
        pending.set(id, { settle, reject });
        worker.postMessage({ id, ...message }, transfer);
      });
    } finally {
      clearTimeout(timer);
      pending.delete(id);
    }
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

const longestWaitMs = 30_000;
const cancelled = 'AEP import was cancelled.';
