/*
 * Replays ever shorter lists of calls, each in a newly opened walk, and keeps a shorter list
 * whenever it fails with the same kind of message. What is left goes into the text of a new error,
 * which has the first failure as its cause.
 */
import { type Acts, type Call, DesignWalk } from './DesignWalk';

/** Leaves out calls without which a walk fails the same way, for a minute at most, and tells the others. */
export async function shortestFailure(
  acts: Acts,
  file: Uint8Array | undefined,
  calls: readonly Call[],
  failure: unknown,
  reason: string,
): Promise<Error> {
  const kind = kindOf(failure);
  async function failsAlike(fewer: readonly Call[]): Promise<boolean> {
    const walk = await DesignWalk.open(acts, file);
    try {
      for (const call of fewer) await walk.play(call);
      return false;
    } catch (other) {
      return kindOf(other) === kind;
    } finally {
      walk.editor.dispose();
    }
  }

  const end = performance.now() + 60_000;
  let needed = calls;
  for (let size = calls.length; size >= 1; size = Math.floor(size / 2)) {
    // Of 8 calls, runs of 8, 4, 2 and 1 are tried, from the end backwards. A cut leaves everything
    // before it in place, so `last` still fits the shorter list.
    for (let last = needed.length; last > 0 && performance.now() < end; last -= size) {
      const fewer = needed.toSpliced(Math.max(0, last - size), Math.min(size, last));
      if (await failsAlike(fewer)) needed = fewer;
    }
  }
  const steps = needed.map(({ name, args }) => `${name}(${args.map((arg) => JSON.stringify(arg)).join(', ')})`);
  return new Error(`${textOf(failure)}\n${reason}, with these steps:\n${steps.join('\n')}`, { cause: failure });
}

/** What it says, whichever layers and values it names. */
function kindOf(failure: unknown): string {
  // `width was 5 and is 7` becomes `width`.
  return textOf(failure)
    .replace(/ was .*/s, '')
    .replace(/\([^)]*\)|\d+/g, '');
}

function textOf(failure: unknown): string {
  return failure instanceof Error ? failure.message : String(failure);
}
