import type { HTTPMethods } from 'fastify';
import { z } from 'zod';
import { signedInUser, type Visitor } from '../accounts/sessions';
import type { User } from '../accounts/User';
import { unreadableRequest } from './answerErrors';
import { largeBodySize, plainBodySize } from './bodySizes';
import type { JsonPieces } from './JsonPieces';
import type { LateAnswer, LateRefusal } from './LateAnswer';
import { Refusal } from './Refusal';
import type { VisitorSocket } from './VisitorSocket';

/** One line of the server's table of requests. `Terms` stand in the types alone, where the page reads them. */
export interface Route<Terms extends RequestTerms = RequestTerms> {
  readonly terms?: Terms;
  method: HTTPMethods;
  path: string;
  needsUser: boolean;
  /** Bytes that a request may bring. */
  bodySize: number;
  /** What it returns is sent as JSON (`sendAnswer`), a buffer as a file; nothing is sent as 204. */
  answer(request: RawRequest): unknown;
}

/** What the page and the server have to agree on. */
export interface RequestTerms {
  line: string;
  /** What stands in the path under a name. */
  parameters: object;
  /** What may stand behind the "?" of the address. */
  query: unknown;
  /** What is sent, before the schema has read it. */
  body: unknown;
  answer: unknown;
}

/** The terms of a line whose `answer` returns this. */
export interface TermsOf<Line extends string, Query, Body, Answer> {
  line: Line;
  parameters: Parameters<Line>;
  query: Query;
  body: Body;
  answer: Awaited<Answer> extends JsonPieces<infer Value> | undefined ? Value : Read<Awaited<Answer>>;
}

/** What the page reads of an answer that may come late. */
type Read<Answer> = Answer extends LateAnswer ? LateRefusal : Answer;

/** A line for browsers that stay connected. */
export interface SocketRoute {
  path: string;
  connect(socket: VisitorSocket): void;
}

/** What a request brings, once its schemas have read it. The parameters of its path stand beside it under their names. */
export interface Asked<Query, Body> {
  query: Query;
  body: Body;
  visitor: Visitor;
  /** The user's id; empty for a guest. */
  viewerId: string;
  /** The asker's network address (`addressOf`). */
  address: string;
  /** The server's own address, as the asker reached it. */
  origin: string;
  /** Aborts when the asker no longer waits. */
  signal: AbortSignal;
}

export interface Schemas<Query, Body, SentQuery = unknown, SentBody = unknown> {
  query?: z.ZodType<Query, SentQuery>;
  body?: z.ZodType<Body, SentBody>;
  /** The body holds a whole project, design or package. */
  isLarge?: boolean;
  /** Bytes of a body that is neither that nor a few fields. */
  bodySize?: number;
}

export type RequestLine = `${'GET' | 'PUT' | 'POST' | 'DELETE'} /api/${string}`;

/** "/api/projects/:id/members/:userId" has `id` and `userId`. */
export type Parameters<Path extends string> = Record<ParameterName<Path>, string>;

type ParameterName<Path extends string> = Path extends `${string}/:${infer Name}/${infer Rest}`
  ? Name | ParameterName<`/${Rest}`>
  : Path extends `${string}/:${infer Name}`
    ? Name
    : never;

type RawRequest = Asked<unknown, unknown> & { parameters: Record<string, string> };

/** A request that signed-in users may make. */
export function forUsers<Line extends RequestLine, Query, Body, SentQuery, SentBody, Answer>(
  request: Line,
  schemas: Schemas<Query, Body, SentQuery, SentBody>,
  answer: (asked: Asked<Query, Body> & Parameters<Line> & { user: User }) => Answer,
): Route<TermsOf<Line, SentQuery, SentBody, Answer>> {
  const answerUser = (asked: Asked<Query, Body> & Parameters<Line>) =>
    answer({ ...asked, user: signedInUser(asked.visitor) });
  return { ...forEveryone(request, schemas, answerUser), needsUser: true };
}

/** A request that needs no account. */
export function forEveryone<Line extends RequestLine, Query, Body, SentQuery, SentBody, Answer>(
  request: Line,
  { query = z.any(), body = z.any(), isLarge = false, bodySize }: Schemas<Query, Body, SentQuery, SentBody>,
  answer: (asked: Asked<Query, Body> & Parameters<Line>) => Answer,
): Route<TermsOf<Line, SentQuery, SentBody, Answer>> {
  const [method, path] = request.split(' ') as [HTTPMethods, string]; // a request line has just these two
  return {
    method,
    path,
    needsUser: false,
    bodySize: bodySize ?? (isLarge ? largeBodySize : plainBodySize),
    answer({ parameters, ...raw }) {
      const named = parameters as Parameters<Line>; // by the path that the server matched
      return answer({ ...raw, ...named, query: read(query, raw.query), body: read(body, raw.body) });
    },
  };
}

/**
 * A connection that stays open. It brings no cookies that count: whoever connects proves with the first message who they are,
 * by a ticket that a request gave them.
 */
export function forSockets(path: `/api/${string}`, connect: SocketRoute['connect']): SocketRoute {
  return { path, connect };
}

/** Only messages that a schema states itself are meant for users. */
function read<Value>(schema: z.ZodType<Value>, value: unknown): Value {
  const result = schema.safeParse(value, { error: () => unreadableRequest });
  if (result.success) return result.data;
  throw new Refusal(400, result.error.issues[0]?.message ?? unreadableRequest);
}
