import type { AnimationProject } from '#animation/document';
import type { CollaborationParticipant } from '#collaboration/session';
import type { Connection } from './Connection';

const betweenViewsMs = 250;

/** Everybody who has one shared project open. */
export class LiveRoom {
  readonly connections = new Set<Connection>();
  #timer: NodeJS.Timeout | undefined;
  #toldAt = Number.NEGATIVE_INFINITY;
  #written: { revision: number; text: WeakRef<Buffer> } | undefined;

  /**
   * The project's JSON text. Whoever opens a project while it is still on its way to others gets the same bytes: a class opens it within
   * seconds, and a large one takes a tenth of a second to write.
   */
  projectText(revision: number, project: AnimationProject): Buffer {
    const known = this.#written?.revision === revision ? this.#written.text.deref() : undefined;
    if (known) return known;
    const text = Buffer.from(JSON.stringify(project));
    this.#written = { revision, text: new WeakRef(text) };
    return text;
  }

  /** The participants who have told what they see. */
  get participants(): readonly CollaborationParticipant[] {
    return [...this.connections].flatMap(({ id, user, color, state }) =>
      state ? { connectionId: id, user, color, state } : [],
    );
  }

  tell(message: object): void {
    const text = JSON.stringify(message);
    for (const connection of this.connections) connection.send(text);
  }

  /** Tells everybody what the others see now, at most four times a second. */
  showViews(): void {
    if (this.#timer) return;
    const delayMs = Math.max(0, this.#toldAt + betweenViewsMs - performance.now());
    this.#timer = setTimeout(() => {
      this.#timer = undefined;
      this.#toldAt = performance.now();
      const text = JSON.stringify({ type: 'presence', participants: this.participants });
      for (const connection of this.connections) connection.sendView(text);
    }, delayMs);
  }

  end(): void {
    clearTimeout(this.#timer);
  }
}
