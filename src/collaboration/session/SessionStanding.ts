import type { AnimationProject } from '#animation/document';
import { CollaborationConflict } from '#collaboration/document';
import { failureMessage } from '#platform';
import { doEditsFit, firstStage, type SessionEvent, type SessionStage, stageAfter, statusAt } from './SessionStage';
import type { CollaborationCacheEntry, CollaborationSnapshot } from './SessionState';

/** Where a session stands, why, and what the user can take along as a copy while their edits can't go on. */
export class SessionStanding {
  #stage = firstStage;
  /** The last failure, or "". In a conflict its reason is what the user has to know. */
  #reason = '';
  #isOverlap = false;
  #recovery: AnimationProject | undefined;
  /** The device's record of edits that another window left and that don't fit. */
  #leftKey: string | undefined;

  get life(): SessionStage['life'] {
    return this.#stage.life;
  }
  get line(): SessionStage['line'] {
    return this.#stage.line;
  }
  get isEnding(): boolean {
    return this.life === 'closing' || this.life === 'closed';
  }
  /** Whether nothing keeps the user's edits from the server but the way there and the room. */
  get fits(): boolean {
    return doEditsFit(this.#stage);
  }
  /** The conflict is about what another window left. This window's own edits go on after it. */
  get isAboutLeft(): boolean {
    return this.#stage.edits === 'leftMisfit';
  }

  step(event: SessionEvent): void {
    this.#stage = stageAfter(this.#stage, event);
  }

  /** The reason of what holds the edits up stays until that ends, whatever else fails meanwhile. */
  fail(failure: unknown, event: SessionEvent): void {
    if (this.#stage.edits === 'fit') this.#reason = failureMessage(failure);
    this.step(event);
  }

  /** All that was done fits what the server has now, or has got there. */
  succeed(isAllThere: boolean): void {
    if (isAllThere) this.step('gotRoom');
    if (this.#stage.edits === 'fit') this.#reason = '';
  }

  /** `recovery` is the project with what can't go to the server. Nothing of it is lost until the user accepts the server's version. */
  hold(event: SessionEvent, failure: unknown, recovery: AnimationProject, leftKey?: string): void {
    const wasAboutLeft = this.isAboutLeft;
    this.step(event);
    // Accepting the server's version drops the own edits now. What another window left stays on the device, and is the next conflict.
    if (wasAboutLeft && !this.isAboutLeft) this.#recovery = this.#leftKey = undefined;
    this.#recovery ??= recovery;
    this.#leftKey ??= leftKey;
    this.#reason = failureMessage(failure);
    this.#isOverlap = failure instanceof CollaborationConflict && failure.isOverlap;
  }

  /** Ends what held the edits up. The result is the device's record of those that the user gave up with it, if another window left them. */
  release(event: 'gotRights' | 'serverAccepted'): string | undefined {
    const [wasHeld, leftKey] = [!this.fits, this.#leftKey];
    this.step(event);
    if (!wasHeld || !this.fits) return undefined;
    this.#reason = '';
    this.#recovery = this.#leftKey = undefined;
    return leftKey;
  }

  /** `isUnderWay` tells that the server lacks some of the edits, or the page some of what the server has told. */
  snapshot(
    isUnderWay: boolean,
  ): Pick<CollaborationSnapshot, 'status' | 'error' | 'isWithoutRoom' | 'isOverlap' | 'recovery'> {
    const status = statusAt(this.#stage, isUnderWay);
    return {
      status,
      error: this.#reason,
      isWithoutRoom: this.#stage.edits === 'withoutRoom' && this.line === 'ready',
      isOverlap: status === 'conflict' && this.#isOverlap,
      ...(this.#recovery && { recovery: this.#recovery }),
    };
  }

  /** What the device keeps of a conflict. Others show themselves again, unless what they came from has ended by then. */
  entry(): Partial<Pick<CollaborationCacheEntry, 'conflict' | 'isOverlap' | 'project'>> {
    if (this.#stage.edits !== 'misfit') return {};
    return {
      conflict: this.#reason,
      isOverlap: this.#isOverlap,
      ...(this.#recovery && { project: this.#recovery }),
    };
  }
}
