import type { Writable } from 'node:stream';
import type { WebSocket } from '@fastify/websocket';
import { largeBodySize, plainBodySize } from './bodySizes';
import type { Visit } from './createVisits';
import { workFor } from './currentVisit';
import { logFailure } from './logFailure';

/**
 * A browser that stays connected. What it says waits for its turn, in the network: before it is unpacked, and once more before it is heard.
 * Until the visitor is admitted, anybody may be there, so they may say little.
 */
export class VisitorSocket {
  readonly #socket: WebSocket;
  readonly #visit: Visit;
  /** Messages that nobody has heard yet. One packet can bring hundreds. */
  readonly #arrived: Buffer[] = [];
  #hear: (text: string) => void = () => {};
  #isAdmitted = false;
  /** Bytes of the message that hasn't come whole, of those that wait to be heard, and of texts that wait to be sent. */
  #incoming = 0;
  #unheard = 0;
  #unsent = 0;

  constructor(socket: WebSocket, beginVisit: (breakOff: () => void) => Visit) {
    this.#socket = socket;
    this.#visit = beginVisit(() => socket.terminate());
    socket.once('close', this.#visit.end);
    socket.on('message', (message: Buffer) => {
      this.#arrived.push(message);
      this.#unheard += message.length;
      this.#incoming = 0;
    });

    // Nothing that `ws` offers comes before it unpacks a message. It reads on from the network once `done` has been called.
    const receiver = receiverOf(socket);
    const unpack = receiver._write.bind(receiver);
    receiver._write = (chunk: Buffer, encoding, done) => {
      this.#incoming += chunk.length;
      const unpacked = this.#visit.inThreads(
        () => new Promise<Parameters<typeof done>[0]>((end) => unpack(chunk, encoding, end)),
      );
      unpacked.then((failure) => this.#hearAll().then(() => done(failure)));
    };
    this.#limitMessages(plainBodySize);
  }

  /** From now on longer messages are heard, too, and all is done for this account. */
  admit(userId: string, largestMessage: number): void {
    this.#isAdmitted = true;
    this.#visit.signIn(userId);
    this.#limitMessages(largestMessage);
  }

  /** `hear` gets each message from now on. */
  listen(hear: (text: string) => void): void {
    this.#hear = hear;
  }

  onPong(listener: () => void): void {
    this.#socket.on('pong', listener);
  }

  onceClosed(listener: () => void): void {
    this.#socket.once('close', listener);
  }

  /** Sends one text, in parts if some of it is bytes that others get, too. */
  send(...parts: (string | Buffer)[]): void {
    for (const [k, part] of parts.entries()) {
      // Most projects have a letter beyond Latin, and with one their text takes twice the room that its bytes do.
      const bytes = typeof part === 'string' ? Buffer.from(part) : part;
      this.#socket.send(bytes, { binary: false, fin: k === parts.length - 1 }, () => this.#countMemory());
    }
    this.#countMemory();
  }

  /** Letters that the network hasn't taken, with those that wait elsewhere to be sent. */
  countUnsent(waiting: number): number {
    this.#unsent = waiting;
    this.#countMemory();
    return waiting + this.#socket.bufferedAmount;
  }

  ping(): void {
    this.#socket.ping();
  }

  close(code: number, reason?: string): void {
    this.#socket.close(code, reason);
  }

  terminate(): void {
    this.#socket.terminate();
  }

  async #hearAll(): Promise<void> {
    this.#countMemory();
    for (let message = this.#arrived.shift(); message; message = this.#arrived.shift()) {
      // Whoever is admitted gets a whole project.
      await this.#visit.take(this.#isAdmitted ? 0 : largeBodySize);
      // What members have sent counts also when they have gone meanwhile.
      if (!this.#isAdmitted && this.#socket.readyState !== this.#socket.OPEN) return;
      try {
        workFor(this.#visit, () => this.#hear(String(message)));
      } catch (failure) {
        logFailure('A message failed', failure);
        this.#socket.terminate();
      }
      this.#unheard -= message.length;
      this.#countMemory();
    }
  }

  #countMemory(): void {
    this.#visit.brought.hold(this.#incoming + this.#unheard);
    this.#visit.sent.hold(this.#unsent + this.#socket.bufferedAmount);
  }

  /** `ws` has one limit for all sockets. */
  #limitMessages(bytes: number): void {
    const receiver = receiverOf(this.#socket);
    for (const reader of [receiver, receiver._extensions['permessage-deflate']]) if (reader) reader._maxPayload = bytes;
  }
}

/** What `ws` reads messages with. */
interface Receiver extends Writable {
  _maxPayload: number;
  _extensions: Partial<Record<string, { _maxPayload: number }>>;
}

const receiverOf = (socket: WebSocket): Receiver => Reflect.get(socket, '_receiver');
