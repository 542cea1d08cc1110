import { clamp } from '#basics';

/** How long after a move of the view the next one may still come. Until then nothing is drawn sharp. */
export class PreviewWindow {
  /** Milliseconds on the page's clock. */
  until = 0;
  #movedAt = 0;
  /** Averages, in milliseconds: drawing a sharp picture, and the time between two moves. */
  #buildMs = 40;
  #intervalMs = 80;

  noteMove(now: number): void {
    if (this.#movedAt) this.#intervalMs = average(this.#intervalMs, clamp(now - this.#movedAt, 1, 500));
    this.#movedAt = now;
    const build = clamp(this.#buildMs, 2 * frameMs, longestMs);
    const interval = clamp(this.#intervalMs, 1, longestMs);
    // Moves that come seldom don't belong together.
    this.until = now + (interval > 4 * frameMs ? build : Math.max(build, interval));
  }

  noteBuild(ms: number): void {
    this.#buildMs = average(this.#buildMs, clamp(ms, 1, 1000));
  }
}

function average(old: number, next: number): number {
  return 0.8 * old + 0.2 * next;
}

const frameMs = 1000 / 60;
const longestMs = 18 * frameMs;
