import { sharedLimits } from '#collaboration/document';
import type { Clock } from '#platform';

/** A socket of the browser, or one that a test holds in its hand. */
export type RoomSocket = Pick<
  WebSocket,
  'send' | 'close' | 'readyState' | 'bufferedAmount' | 'onopen' | 'onmessage' | 'onclose'
>;

interface RoomConnectionServices {
  readonly clock: Clock;
  readonly origin: string;
  /** Whether the session goes on, for the account and server that it began with. */
  isCurrent(): boolean;
  /** Asks the server for a ticket and where to open the socket. Throws what the user shall read. */
  admit(): Promise<{ ticket: string; socketPath: string }>;
  openSocket(address: string): RoomSocket;
  /** The first message, with which the server learns what is missing here and there. */
  greeting(ticket: string): object;
  /** Handles one message; the next comes when it is done. `isCurrent` tells whether the connection that brought it still stands. */
  receive(message: unknown, isCurrent: () => boolean): Promise<void>;
  onAttempt(isRepeated: boolean): void;
  /** `isBehind` has changed. */
  onPace(): void;
  onFailure(failure: unknown): void;
  /** The wait after `sendLater` has ended. */
  onSendingAgain(): void;
  /** A message that can't be handled. */
  onBadMessage(failure: unknown): void;
  onClose(code: number, reason?: string): void;
}

const mostFrames = 32;
/** Two bytes for each letter of two of the largest messages. */
const mostWaitingBytes = 4 * sharedLimits.message;
const answerMs = 15_000;
/** Messages that wait for no longer are as good as handled. */
const paceMs = 500;
/** A server that pings says something at least every half minute. */
const longestSilenceMs = 75_000;
const openState = 1;
/** So many in a row don't fail by chance where the server itself answers. */
const mostUnopened = 3;
const noWebSockets =
  'Прокси или сеть перед сервером не пропускает WebSocket, без которого нельзя работать вместе. Изменения остаются на этом устройстве.';

/** How long to wait after so many failures in a row. */
const waitMs = (failures: number) => Math.min(30_000, 750 * 2 ** Math.min(failures, 5)) + Math.random() * 300;

/** The socket to one shared project. It opens again by itself until it is blocked or ended. */
export class RoomConnection {
  readonly #services: RoomConnectionServices;
  #socket: RoomSocket | undefined;
  #connecting: Promise<void> | undefined;
  /** Reconnections since the server was last ready. */
  #retries = 0;
  /** Sockets since one has last opened. */
  #unopened = 0;
  /** Tries to send since the server last took an operation. */
  #failedSendings = 0;
  /** Waits of the operation for which the server has no room. */
  #waits = 0;
  #cancelRetry = () => {};
  #cancelWatchdog = () => {};
  #cancelSilence = () => {};
  #handling = Promise.resolve();
  #waitingFrames = 0;
  #handledFrames = 0;
  #waitingBytes = 0;
  #isBehind = false;
  #cancelPace = () => {};
  #isReady = false;
  /** Not every server pings, and others may be silent for as long as nobody does anything. */
  #isPinged = false;
  #sending: string | undefined;
  #isBlocked = false;
  #isEnded = false;

  constructor(services: RoomConnectionServices) {
    this.#services = services;
  }

  get isBlocked(): boolean {
    return this.#isBlocked;
  }

  /** The server has told more than the page shows. */
  get isBehind(): boolean {
    return this.#isBehind;
  }

  /** The operation that is being packed, that waits, or that the server has yet to answer. It ends with the connection. */
  get sending(): string | undefined {
    return this.#sending;
  }

  /** Tries no more until `retryNow`. */
  block(): void {
    this.#isBlocked = true;
  }

  retryNow(): Promise<void> {
    this.#isBlocked = false;
    this.#drop();
    return this.connect();
  }

  end(): void {
    this.#isEnded = true;
    this.#cancelRetry();
    this.#drop();
  }

  connect(): Promise<void> {
    if (this.#isEnded || this.#isBlocked || this.#socket) return Promise.resolve();
    this.#connecting ??= this.#connectOnce().finally(() => {
      this.#connecting = undefined;
    });
    return this.#connecting;
  }

  async #connectOnce(): Promise<void> {
    const { onAttempt, onFailure, admit, isCurrent, openSocket } = this.#services;
    this.#cancelRetry();
    onAttempt(this.#retries > 0);
    try {
      const { ticket, socketPath } = await admit();
      if (this.#isEnded || !isCurrent()) return;
      this.#listen(openSocket(this.#addressOf(socketPath)), ticket);
    } catch (failure) {
      if (this.#isEnded) return;
      onFailure(failure);
      this.#scheduleRetry();
    }
  }

  #addressOf(socketPath: string): string {
    const address = new URL(socketPath, this.#services.origin);
    const { origin, pathname, search, hash } = address;
    if (origin !== new URL(this.#services.origin).origin || pathname !== '/api/collaboration/socket' || search || hash)
      throw new Error('Invalid collaboration endpoint');
    address.protocol = address.protocol === 'https:' ? 'wss:' : 'ws:';
    return address.href;
  }

  #listen(socket: RoomSocket, ticket: string): void {
    this.#socket = socket;
    this.#unopened++;
    const isCurrent = () => !this.#isEnded && this.#socket === socket && this.#services.isCurrent();
    socket.onopen = () => {
      this.#unopened = 0;
      if (isCurrent()) socket.send(JSON.stringify(this.#services.greeting(ticket)));
      else socket.close();
    };
    socket.onmessage = ({ data }) => {
      if (isCurrent() && this.#isPinged) this.#expectMore();
      if (isCurrent() && typeof data === 'string' && data.length <= sharedLimits.message)
        this.#queueFrame(data, isCurrent);
    };
    socket.onclose = ({ code, reason }) => {
      if (this.#isEnded || this.#socket !== socket) return;
      this.#forgetSocket();
      this.#goOnWithout(code, reason);
    };
    this.#watch(answerMs);
  }

  /** A line can die without a word, and whoever only watches sends nothing that would miss its answer. */
  #expectMore(): void {
    this.#cancelSilence();
    this.#cancelSilence = this.#services.clock.after(longestSilenceMs, () => this.lineLost());
  }

  /** Frames are handled one after another, in the order in which they came. */
  #queueFrame(text: string, isCurrent: () => boolean): void {
    const bytes = text.length * 2;
    if (this.#waitingFrames >= mostFrames || this.#waitingBytes + bytes > mostWaitingBytes) {
      this.#socket?.close(1013, 'Incoming queue exceeds limit');
      return;
    }
    // The server has answered: what it said may take longer to load than the time it has.
    if (!this.#isReady) this.#cancelWatchdog();
    if (!this.#waitingFrames) this.#cancelPace = this.#services.clock.after(paceMs, () => this.#setBehind(true));
    this.#waitingFrames++;
    this.#waitingBytes += bytes;
    this.#handling = this.#handling.then(async () => {
      try {
        if (isCurrent()) await this.#services.receive(JSON.parse(text), isCurrent);
      } catch (failure) {
        if (isCurrent()) this.#services.onBadMessage(failure);
      } finally {
        this.#waitingFrames--;
        this.#waitingBytes -= bytes;
        this.#handledFrames++;
        if (!this.#waitingFrames) this.#setBehind(false);
      }
    });
  }

  #setBehind(isBehind: boolean): void {
    this.#cancelPace();
    if (this.#isBehind === isBehind) return;
    this.#isBehind = isBehind;
    this.#services.onPace();
  }

  /** The server has said all that it knows, so edits can go out. */
  becomeReady(): void {
    this.#retries = this.#failedSendings;
    this.#isReady = true;
    this.#cancelWatchdog();
  }

  /** Whether `message` went out. With more than `mostUnsent` bytes still waiting it doesn't. */
  send(message: object, mostUnsent = Number.POSITIVE_INFINITY): boolean {
    const socket = this.#socket;
    if (!socket || socket.readyState !== openState || socket.bufferedAmount > mostUnsent) return false;
    socket.send(JSON.stringify(message));
    return true;
  }

  beginSending(operationId: string): void {
    this.#sending = operationId;
  }

  /** Gives the line up unless the server answers in time. The time begins when all has left this device. */
  expectAnswer(): void {
    this.#watch(answerMs);
  }

  /** The answer has come, or nobody waits for it any more. */
  endSending(): void {
    this.#failedSendings = this.#waits = 0;
    if (this.#isReady) this.#retries = 0;
    this.#stopWaiting();
  }

  /** The server has no room for the operation. The line stays for all else, and nothing more is sent until a wait has ended: each further one is longer. */
  sendLater(): void {
    this.#cancelWatchdog();
    this.#cancelWatchdog = this.#services.clock.after(waitMs(this.#waits++), () => {
      this.#sending = undefined;
      this.#services.onSendingAgain();
    });
  }

  /** The operation can't leave, such as when a filter refuses one of its pictures, or the server has failed. Each further try waits longer. */
  failSending(): void {
    this.#failedSendings++;
    this.#stopWaiting();
  }

  #stopWaiting(): void {
    this.#sending = undefined;
    // Before that it waits for the server's first word.
    if (this.#isReady) this.#cancelWatchdog();
  }

  answerPing(): void {
    this.#isPinged = true;
    this.#expectMore();
    this.send({ type: 'pong' });
  }

  /** Starts over: the next connection sends again what has no receipt. */
  reconnect(): void {
    this.#socket?.close();
  }

  /** Gives the line up at once: the device has lost its network, or the server is silent. A dead line would keep a closing socket for a minute more. */
  lineLost(): void {
    if (!this.#socket) return;
    this.#drop();
    this.#goOnWithout(1006);
  }

  #goOnWithout(code: number, reason?: string): void {
    this.#services.onClose(code, reason);
    if (this.#unopened >= mostUnopened) this.#services.onFailure(new Error(noWebSockets));
    this.#scheduleRetry();
  }

  #watch(ms: number): void {
    this.#cancelWatchdog();
    const socket = this.#socket;
    const unsent = socket?.bufferedAmount ?? 0;
    const handled = this.#handledFrames;
    this.#cancelWatchdog = this.#services.clock.after(ms, () => {
      if (!socket || this.#socket !== socket) return;
      // The answer may have come and wait behind a message that loads a picture. Behind many messages it would wait for ever longer.
      const isLoading = this.#waitingFrames > 0 && this.#handledFrames === handled;
      if ((unsent && socket.bufferedAmount < unsent) || isLoading) this.#watch(ms);
      else this.lineLost();
    });
  }

  #scheduleRetry(): void {
    if (this.#isEnded || this.#isBlocked) return;
    this.#cancelRetry();
    this.#cancelRetry = this.#services.clock.after(waitMs(this.#retries++), () => this.connect());
  }

  #drop(): void {
    const socket = this.#socket;
    this.#forgetSocket();
    socket?.close();
  }

  #forgetSocket(): void {
    this.#socket = undefined;
    this.#isReady = this.#isPinged = false;
    this.#sending = undefined;
    this.#cancelWatchdog();
    this.#cancelSilence();
  }
}
