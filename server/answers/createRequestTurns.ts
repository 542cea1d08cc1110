import { finished } from 'node:stream/promises';
import type { FastifyReply, FastifyRequest } from 'fastify';
import { createTurns, type TakeTurn } from '../accounts/createTurns';
import { largeBodySize, plainBodySize } from './bodySizes';

/** Keeps a visitor who asks for very much at once from holding up all others. */
export interface RequestTurns {
  /** Says whose request it is, and waits until they may bring something of this size. */
  enter(request: FastifyRequest, reply: FastifyReply, userId: string | undefined, bodySize: number): Promise<void>;
  /** Waits until the server may work on the request, which goes on from there to its answer. */
  take(request: FastifyRequest): Promise<void>;
}

/** The server works on one request after another and looks in between at who else has come. */
export function createRequestTurns(): RequestTurns {
  const takeTurn = createTurns(1);
  const visitors = new WeakMap<FastifyRequest, string>();
  const turns = new WeakMap<FastifyRequest, Promise<void>>();
  const uploads = new Map<string, { takeTurn: TakeTurn; count: number }>();

  /** What waits here lies in the network, not in memory. */
  async function awaitUpload(visitor: string, bodySize: number, reply: FastifyReply): Promise<void> {
    // An AI provider may think for minutes, which mustn't hold up a project that is saved.
    const place = `${bodySize} ${visitor}`;
    const line = uploads.get(place) ?? { takeTurn: createTurns(Math.floor(mostAtOnce / bodySize)), count: 0 };
    uploads.set(place, line);
    line.count++;
    const end = finished(reply.raw)
      .catch(() => {}) // the asker has gone
      .then(() => {
        if (--line.count === 0) uploads.delete(place);
      });
    await begin(line.takeTurn, visitor, () => end);
  }

  return {
    async enter(request, reply, userId, bodySize) {
      const visitor = userId ?? request.ip;
      visitors.set(request, visitor);
      if (bodySize > plainBodySize) await awaitUpload(visitor, bodySize, reply);
    },
    take(request) {
      const turn = turns.get(request) ?? begin(takeTurn, visitors.get(request) ?? request.ip, nextRound);
      turns.set(request, turn);
      return turn;
    },
  };
}

/** Bytes that one visitor can bring at once by requests of one size: four projects. They take up to ten times that in memory. */
const mostAtOnce = 4 * largeBodySize;

/** Waits for the beginning of a turn that lasts until `end` is done. */
function begin(takeTurn: TakeTurn, place: string, end: () => Promise<void>): Promise<void> {
  return new Promise((start) => {
    takeTurn(place, () => {
      start();
      return end();
    });
  });
}

/** By then the server has read what came in the meantime. */
const nextRound = () => new Promise<void>((resolve) => setImmediate(resolve));
