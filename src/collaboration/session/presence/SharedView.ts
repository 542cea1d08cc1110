import type { Clock } from '#platform';
import type { CollaborationParticipant, PresenceState } from '../CollaborationRoom';
import type { FollowPolicy } from '../SessionState';

interface SharedViewServices {
  readonly clock: Clock;
  readonly userId: string;
  /** Tells the others where this user is. */
  send(state: PresenceState): void;
  /** Shows what the followed participant sees. */
  show(state: PresenceState): void;
}

const delayMs = 120;

/** Who is there, what they see, and whose view this window follows. */
export class SharedView {
  readonly #services: SharedViewServices;
  #participants: readonly CollaborationParticipant[] = [];
  #following: string | null = null;
  #isPaused = false;
  #own: PresenceState | undefined;
  #cancelSending: (() => void) | undefined;
  policy: FollowPolicy = 'stop';

  constructor(services: SharedViewServices) {
    this.#services = services;
  }

  get participants(): readonly CollaborationParticipant[] {
    return this.#participants;
  }
  get following(): string | null {
    return this.#following;
  }
  get isPaused(): boolean {
    return this.#isPaused;
  }

  /** Where this user is now. The others hear of it a moment later, of the last place only. */
  update(state: PresenceState): void {
    this.#own = { ...state, followingUserId: this.#following };
    this.#cancelSending ??= this.#services.clock.after(delayMs, () => {
      this.#cancelSending = undefined;
      this.send();
    });
  }

  send(): void {
    if (this.#own) this.#services.send(this.#own);
  }

  /** Who is there now, as the server says. */
  meet(participants: readonly CollaborationParticipant[]): void {
    this.#participants = participants;
    if (this.#following === null) return;
    const followed = this.#find(this.#following);
    if (!followed) this.#turnTo(null);
    else if (!this.#isPaused && !followed.state.followingUserId) this.#services.show(followed.state);
  }

  /** `target` is a user's or a connection's id. */
  follow(target: string | null): void {
    const followed = target === null ? null : this.#find(target);
    if (followed === undefined || followed?.user.id === this.#services.userId || followed?.state.followingUserId)
      throw new Error('Нельзя создать цикл следования.');
    this.#turnTo(followed?.user.id ?? null);
    if (followed) this.#services.show(followed.state);
  }

  /** The user does something here. Tells whether that changed anything. */
  interrupt(): boolean {
    if (this.#following === null) return false;
    if (this.policy === 'stop') this.#turnTo(null);
    else if (this.#isPaused) return false;
    else this.#isPaused = true;
    return true;
  }

  /** The connection is lost, so nobody is known to be there. */
  forget(): void {
    this.#participants = [];
  }

  end(): void {
    this.#cancelSending?.();
  }

  #turnTo(userId: string | null): void {
    this.#following = userId;
    this.#isPaused = false;
    if (this.#own) this.update(this.#own);
  }

  #find(id: string): CollaborationParticipant | undefined {
    return this.#participants.find(({ connectionId, user }) => connectionId === id || user.id === id);
  }
}
