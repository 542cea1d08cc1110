import { randomUUID } from 'node:crypto';
import type { PresenceState, PublicUser } from '#collaboration/session';
import type { VisitorSocket } from '../../answers/VisitorSocket';
import type { Admission } from './tickets';

/** Why the server ends a connection. With the first two the page doesn't come back by itself. */
export const closeCodes = {
  signedOut: 4001,
  accessEnded: 4003,
  unreadable: 1008,
  startAnew: 1012,
  full: 1013,
} as const;

/** Letters that may wait for a page that doesn't take them. */
const mostWaiting = 32 * 1024 * 1024;

/** Pages let 32 frames wait and end the connection beyond that; each message brings a ping along. */
const mostUnanswered = 15;

/** Where others are matters only while it is news. */
const mostUnansweredViews = 8;

/**
 * One open window of somebody in a shared project. A page handles its messages one by one and loads pictures in between,
 * so each goes out with a ping, and when too many pings have no answer yet, the rest waits here.
 */
export class Connection {
  readonly id = randomUUID();
  readonly admission: Admission;
  readonly user: PublicUser;
  readonly color: string;
  /** What the window shows, once it has told. */
  state: PresenceState | undefined;
  readonly #socket: VisitorSocket;
  #unanswered = 0;
  #waiting: string[] = [];
  #waitingLetters = 0;
  #missedView = false;
  #isAlive = true;

  constructor(socket: VisitorSocket, admission: Admission, user: PublicUser, color: string) {
    this.#socket = socket;
    this.admission = admission;
    this.user = user;
    this.color = color;
    socket.onPong(() => {
      this.#isAlive = true;
    });
  }

  /** Sends the very first message, which has the whole project. */
  begin(...parts: (string | Buffer)[]): void {
    this.#sendNow(...parts);
  }

  send(text: string): void {
    if (this.#unanswered < mostUnanswered) this.#sendNow(text);
    else if (this.#waiting.at(-1) !== text) {
      this.#waiting.push(text);
      this.#waitingLetters += text.length;
    }
    if (this.#socket.countUnsent(this.#waitingLetters) > mostWaiting) this.#socket.terminate();
  }

  /** Tells what the others see now, or later what they see then. */
  sendView(text: string): void {
    this.#missedView = this.#unanswered >= mostUnansweredViews;
    if (!this.#missedView) this.#sendNow(text);
  }

  /** The page has handled one more message. Tells whether it needs to know anew what the others see. */
  hasAnswered(): boolean {
    this.#unanswered = Math.max(0, this.#unanswered - 1);
    const next = this.#waiting.shift();
    if (next !== undefined) {
      this.#waitingLetters -= next.length;
      this.#sendNow(next);
    }
    return this.#missedView && this.#unanswered < mostUnansweredViews;
  }

  close(code: keyof typeof closeCodes, reason?: string): void {
    this.#socket.close(closeCodes[code], reason);
  }

  /** Ends a connection whose other side has gone without a word, and lets the page know that this side is there. */
  checkPulse(): void {
    if (!this.#isAlive) this.#socket.terminate();
    this.#isAlive = false;
    this.#socket.ping();
    if (this.#unanswered < mostUnanswered) this.#sendPing();
  }

  #sendNow(...parts: (string | Buffer)[]): void {
    this.#socket.send(...parts);
    this.#sendPing();
  }

  #sendPing(): void {
    this.#unanswered++;
    this.#socket.send('{"type":"ping"}');
  }
}
