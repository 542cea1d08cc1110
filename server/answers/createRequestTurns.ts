import { finished } from 'node:stream/promises';
import type { WebSocket } from '@fastify/websocket';
import type { FastifyInstance, FastifyRequest } from 'fastify';
import type { Sessions } from '../accounts/sessions';
import { addressOf } from './addressOf';
import { unreadableRequest } from './answerErrors';
import { largestGrowth, plainBodySize } from './bodySizes';
import { countArrival, refuseCrumbs } from './countArrival';
import type { DiskShares } from './createDiskShares';
import type { Parties } from './createParties';
import { createVisits, type Visit } from './createVisits';
import { Refusal } from './Refusal';
import { unpackBody } from './unpackBody';
import { VisitorSocket } from './VisitorSocket';

/** Has every request and every message wait for its turn, whoever answers it. */
export interface RequestTurns {
  /** Waits until the server may work on the request, which goes on from there to its answer. */
  begin(request: FastifyRequest): Promise<void>;
  visitOf(request: FastifyRequest): Visit;
  /** The connection that a request has become. */
  stay(request: FastifyRequest, socket: WebSocket): VisitorSocket;
}

export function createRequestTurns(
  server: FastifyInstance,
  sessions: Pick<Sessions, 'visitor'>,
  parties: Pick<Parties, 'partyOf'>,
  disk: DiskShares,
): RequestTurns {
  const beginVisit = createVisits(parties, disk);
  const visits = new WeakMap<FastifyRequest, Visit>();
  const beginnings = new WeakMap<FastifyRequest, Promise<void>>();

  function visitOf(request: FastifyRequest): Visit {
    const visit = visits.get(request) ?? beginVisit(addressOf(request), () => request.raw.socket.destroy());
    visits.set(request, visit);
    return visit;
  }

  function begin(request: FastifyRequest): Promise<void> {
    const beginning = beginnings.get(request) ?? takeFirstTurn(request);
    beginnings.set(request, beginning);
    return beginning;
  }

  async function takeFirstTurn(request: FastifyRequest): Promise<void> {
    // Of those who have gone before all was read nothing counts any more, so it must not wait here either.
    if (request.raw.socket?.destroyed) throw new Refusal(400, unreadableRequest);
    await visitOf(request).take(largestGrowth);
  }

  server.addHook('preParsing', async (request, _, body) => unpackBody(request, body));

  // Before the body is read: what waits here lies in the network, not in memory.
  server.addHook('preParsing', async (request, reply, body) => {
    const { signIn, brought, end } = visitOf(request);
    signIn(sessions.visitor(request, reply).user?.id ?? '');
    finished(reply.raw)
      .catch(() => {}) // the asker has gone
      .then(end);
    const size = bodySizeOf(request);
    if (!size) return body;
    const breakOff = () => request.raw.socket.destroy();
    const counted = countArrival(body, size, brought, breakOff);
    refuseCrumbs(request.raw, breakOff); // it has somebody who reads it by now
    return counted;
  });
  server.addHook('preHandler', begin);

  return {
    begin,
    visitOf,
    stay: (request, socket) => new VisitorSocket(socket, (breakOff) => beginVisit(addressOf(request), breakOff)),
  };
}

/** Bytes that the request brings, or may bring where it doesn't say. */
function bodySizeOf({ headers, routeOptions }: FastifyRequest): number {
  if (headers['transfer-encoding']) return routeOptions.bodyLimit ?? plainBodySize;
  return Number(headers['content-length'] ?? 0);
}
