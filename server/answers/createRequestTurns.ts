import { finished } from 'node:stream/promises';
import type { FastifyReply, FastifyRequest } from 'fastify';
import { createTurns, type TakeTurn } from '../accounts/createTurns';

/** Keeps a visitor who asks for very much at once from holding up all others. */
export interface RequestTurns {
  /** Says whose request it is, and waits until they may bring something large. */
  enter(request: FastifyRequest, reply: FastifyReply, userId: string | undefined, isLarge: boolean): Promise<void>;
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
  async function awaitUpload(visitor: string, reply: FastifyReply): Promise<void> {
    const line = uploads.get(visitor) ?? { takeTurn: createTurns(mostUploads), count: 0 };
    uploads.set(visitor, line);
    line.count++;
    const end = finished(reply.raw)
      .catch(() => {}) // the asker has gone
      .then(() => {
        if (--line.count === 0) uploads.delete(visitor);
      });
    await begin(line.takeTurn, visitor, () => end);
  }

  return {
    async enter(request, reply, userId, isLarge) {
      const visitor = userId ?? request.ip;
      visitors.set(request, visitor);
      if (isLarge) await awaitUpload(visitor, reply);
    },
    take(request) {
      const turn = turns.get(request) ?? begin(takeTurn, visitors.get(request) ?? request.ip, nextRound);
      turns.set(request, turn);
      return turn;
    },
  };
}

/** How many large things one visitor can bring at once. Each takes up to ten times its size in memory. */
const mostUploads = 4;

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
