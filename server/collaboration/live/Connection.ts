import { randomUUID } from 'node:crypto';
import type { WebSocket } from '@fastify/websocket';
import type { PresenceState, PublicUser } from '#collaboration/session';
import type { Admission } from './tickets';

/** Why the server ends a connection. With the first two the page doesn't come back by itself. */
export const closeCodes = {
  signedOut: 4001,
  accessEnded: 4003,
  unreadable: 1008,
  startAnew: 1012,
  full: 1013,
} as const;

/** Bytes that may wait for a page that doesn't take them. */
const mostUnsent = 32 * 1024 * 1024;

const mostUnseen = 6;

/** One open window of somebody in a shared project. */
export class Connection {
  readonly id = randomUUID();
  readonly admission: Admission;
  readonly user: PublicUser;
  readonly color: string;
  /** What the window shows, once it has told. */
  state: PresenceState | undefined;
  readonly #socket: WebSocket;
  /** Messages about the others' views that the page has yet to look at. */
  #unseen = 0;
  #missedView = false;
  #isAlive = true;

  constructor(socket: WebSocket, admission: Admission, user: PublicUser, color: string) {
    this.#socket = socket;
    this.admission = admission;
    this.user = user;
    this.color = color;
    socket.on('pong', () => {
      this.#isAlive = true;
    });
  }

  send(text: string): void {
    if (this.#socket.bufferedAmount > mostUnsent) this.#socket.terminate();
    else this.#socket.send(text);
  }

  /**
   * Shows what the others see now. A page handles its messages one by one and loads pictures in between,
   * so it gets no more of these until it has answered the last ones: they would pile up there.
   */
  sendView(text: string): void {
    this.#missedView = this.#unseen >= mostUnseen;
    if (this.#missedView) return;
    this.#unseen++;
    this.send(text);
    this.send('{"type":"ping"}');
  }

  /** The page has looked at one more. Tells whether it missed something meanwhile. */
  hasSeenView(): boolean {
    this.#unseen = Math.max(0, this.#unseen - 1);
    return this.#missedView;
  }

  close(code: keyof typeof closeCodes): void {
    this.#socket.close(closeCodes[code]);
  }

  /** Ends a connection whose other side has gone without a word. */
  checkPulse(): void {
    if (!this.#isAlive) this.#socket.terminate();
    this.#isAlive = false;
    this.#socket.ping();
  }
}
