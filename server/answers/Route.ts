import type { HTTPMethods } from 'fastify';
import { z } from 'zod';
import { signedInUser, type Visitor } from '../accounts/sessions';
import type { User } from '../accounts/User';
import { unreadableRequest } from './answerErrors';
import { Refusal } from './Refusal';

/** One line of the server's table of requests. */
export interface Route {
  method: HTTPMethods;
  path: string;
  needsUser: boolean;
  /** What it returns is sent as JSON, if it isn't JSON text already; nothing is sent as 204. */
  answer(request: RawRequest): unknown;
}

/** What a request brings, once its schemas have read it. */
export interface Asked<Query, Body> {
  /** The `:id` of the path. */
  id: string;
  query: Query;
  body: Body;
  visitor: Visitor;
  /** The user's id; empty for a guest. */
  viewerId: string;
  /** The server's own address, as the asker reached it. */
  origin: string;
}

interface Schemas<Query, Body> {
  query?: z.ZodType<Query>;
  body?: z.ZodType<Body>;
}

type RequestLine = `${'GET' | 'PUT' | 'POST' | 'DELETE'} /api/${string}`;

type RawRequest = Asked<unknown, unknown>;

/** A request that signed-in users may make. */
export function forUsers<Query, Body>(
  request: RequestLine,
  schemas: Schemas<Query, Body>,
  answer: (asked: Asked<Query, Body> & { user: User }) => unknown,
): Route {
  const answerUser = (asked: Asked<Query, Body>) => answer({ ...asked, user: signedInUser(asked.visitor) });
  return { ...forEveryone(request, schemas, answerUser), needsUser: true };
}

/** A request that needs no account. */
export function forEveryone<Query, Body>(
  request: RequestLine,
  { query = z.any(), body = z.any() }: Schemas<Query, Body>,
  answer: (asked: Asked<Query, Body>) => unknown,
): Route {
  const [method, path] = request.split(' ') as [HTTPMethods, string]; // a request line has just these two
  return {
    method,
    path,
    needsUser: false,
    answer: (raw) => answer({ ...raw, query: read(query, raw.query), body: read(body, raw.body) }),
  };
}

/** Only messages that a schema states itself are meant for users. */
function read<Value>(schema: z.ZodType<Value>, value: unknown): Value {
  const result = schema.safeParse(value, { error: () => unreadableRequest });
  if (result.success) return result.data;
  throw new Refusal(400, result.error.issues[0]?.message ?? unreadableRequest);
}
