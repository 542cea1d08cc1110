import { afterAwakeTime } from './afterAwakeTime';

interface Question<Reply> {
  /** Ends the wait with its reason, not the worker's work. */
  signal?: AbortSignal | undefined;
  /** What moves to the worker instead of being copied. */
  transfer?: Transferable[];
  /** Milliseconds after which the worker counts as stuck. A sleep of the device hardly counts. */
  limitMs?: number;
  /** Tells the answer from those to others who ask the same worker. Without it, the next message is the answer. */
  isAnswer?(reply: Reply): boolean;
}

/** Sends a worker a message and waits for its answer. It fails as a `WorkerFailure` when there is none; whoever started the worker also ends it. */
export async function askWorker<Reply>(
  worker: Worker,
  request: unknown,
  { signal, transfer = [], limitMs = beyondHonestWork, isAnswer = () => true }: Question<Reply> = {},
): Promise<Reply> {
  signal?.throwIfAborted();
  const ended = new AbortController();
  const until = { signal: ended.signal };
  let stopWaiting = () => {};
  try {
    return await new Promise<Reply>((resolve, reject) => {
      const fail = (fault: WorkerFault) => reject(new WorkerFailure(fault));
      stopWaiting = afterAwakeTime(limitMs, () => fail('late'));
      signal?.addEventListener('abort', () => reject(signal.reason), until);
      worker.addEventListener('message', ({ data }) => isAnswer(data) && resolve(data), until);
      worker.addEventListener('messageerror', () => fail('unreadable'), until);
      worker.addEventListener(
        'error',
        (event) => {
          // It is told here, and to nobody else.
          event.preventDefault();
          fail('broken');
        },
        until,
      );
      worker.postMessage(request, transfer);
    });
  } finally {
    stopWaiting();
    ended.abort();
  }
}

/** The largest files take phones a minute or two. */
const beyondHonestWork = 10 * 60_000;

/** Why no answer comes: it takes too long, the worker broke down or didn't even start, or sent what nobody can read. */
type WorkerFault = 'late' | 'broken' | 'unreadable';

export class WorkerFailure extends Error {
  readonly fault: WorkerFault;

  constructor(fault: WorkerFault) {
    super(`The worker gives no answer: ${fault}.`);
    this.fault = fault;
  }
}
