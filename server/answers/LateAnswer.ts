import { setTimeout as wait } from 'node:timers/promises';
import type { RefusalCode } from './Refusal';

/**
 * The answer to a request on which somebody else works for minutes. What lies between the page and the server gives up a connection on which nothing
 * moves, often after one minute. So blanks go ahead of the answer, which JSON allows.
 */
export class LateAnswer<Value = unknown> {
  readonly work: Promise<Value>;
  readonly quietMs: number;

  constructor(work: Promise<Value>, quietMs: number) {
    this.work = work;
    this.quietMs = quietMs;
  }

  /** What goes out: blanks, and in the end the text of what the work has brought, or of what `explain` makes of its failure. */
  async *pieces(explain: (failure: unknown) => LateRefusal): AsyncGenerator<Buffer> {
    const text = this.work.catch(explain).then((value) => JSON.stringify(value));
    // It has been quiet before this began.
    for (let piece = blank; ; piece = await Promise.race([text, wait(this.quietMs, blank, { ref: false })])) {
      yield Buffer.from(piece);
      if (piece !== blank) return;
    }
  }
}

const blank = ' ';

/** What stands in place of an answer whose status has gone out already. */
export interface LateRefusal {
  refusal: { status: number; error: string; code?: RefusalCode };
}

/** Gives what the work brings, or fails as it does, unless that takes longer than `quietMs`. */
export async function orLate<Value>(work: Promise<Value>, quietMs = 15_000): Promise<Value | LateAnswer<Value>> {
  const late = new LateAnswer(work, quietMs);
  return Promise.race([work, wait(quietMs, late, { ref: false })]);
}
