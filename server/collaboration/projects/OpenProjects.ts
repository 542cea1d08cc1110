import type { AnimationProject } from '#animation/document';
import { withinHeap } from '../../answers/withinHeap';

/** A shared project as it is now, with its pictures inside. */
export interface SharedProject {
  readonly revision: number;
  readonly project: AnimationProject;
  /** Letters of its JSON text, roughly. */
  readonly size: number;
}

/** The projects on which people work, so that not every operation reads one from the disk. The longest unused ones make room. */
export class OpenProjects {
  readonly #projects = new Map<string, SharedProject>();
  #size = 0;

  get(roomId: string): SharedProject | undefined {
    const found = this.#projects.get(roomId);
    if (found) {
      this.#projects.delete(roomId);
      this.#projects.set(roomId, found); // last in line
    }
    return found;
  }

  set(roomId: string, project: SharedProject): void {
    this.forget(roomId);
    this.#projects.set(roomId, project);
    this.#size += project.size;
    for (const oldest of this.#projects.keys()) {
      if (this.#size <= mostLetters || oldest === roomId) return;
      this.forget(oldest);
    }
  }

  forget(roomId: string): void {
    this.#size -= this.#projects.get(roomId)?.size ?? 0;
    this.#projects.delete(roomId);
  }
}

/** How many letters all open projects may have together; in memory they take some five times as many bytes. */
const mostLetters = withinHeap(100_000_000);
