import type { Requests } from '#server';
import { type ApiRequest, fetchApi } from './fetchApi';

/**
 * Asks by a line of the server's table, which says what goes along and what is answered. The answer goes on unchanged and unchecked,
 * so whoever keeps or opens a part of it checks that part.
 */
export type AskServer = <Line extends keyof Requests>(
  line: Line,
  ...asked: AskedFor<Line>
) => Promise<Requests[Line]['answer']>;

/** What a request needs besides its line. Where that is nothing, it may be left out. */
export type AskedFor<Line extends keyof Requests, Known extends string = never> =
  Partial<Asked<Line, Known>> extends Asked<Line, Known> ? [asked?: Asked<Line, Known>] : [asked: Asked<Line, Known>];

type Asked<Line extends keyof Requests, Known extends string> = Options<Requests[Line]['query']> &
  Omit<Requests[Line]['parameters'], Known> &
  (unknown extends Requests[Line]['body']
    ? { body?: object | undefined }
    : { body: Requests[Line]['body'] | BodyText<Line> });

type BodyText<Line extends keyof Requests> = string & { readonly line: Line };

interface Options<Query> {
  /** A text goes into the address as it is, also an empty one. */
  query?: string | QueryFields<Query>;
  signal?: AbortSignal | null | undefined;
  giveUp?: AbortSignal | undefined;
  cache?: RequestCache;
  shellTimeMs?: number;
}

/** `userId` is the account that a request is meant for: a server whose session has changed refuses. */
type QueryFields<Query> = { [Name in keyof Query | 'userId']?: string | number | undefined };

export const askServer = askThrough(fetchApi);

/** Asks through another function than `fetchApi`, which makes the request in the same way. */
export function askThrough(request: (path: string, request: ApiRequest) => Promise<unknown>): AskServer {
  return async (line, ...[asked = {}]) => {
    const { query, body, signal, giveUp, cache, shellTimeMs, ...parameters }: Options<unknown> & { body?: unknown } =
      asked;
    const [method, pattern] = line.split(' ');
    const path = pattern.replace(/:(\w+)/g, (_, name) => encodeURIComponent(Reflect.get(parameters, name)));
    return request(addressOf(path, query), {
      method,
      ...(body !== undefined && { body: typeof body === 'string' ? body : JSON.stringify(body) }),
      ...(signal !== undefined && { signal }),
      ...(giveUp && { giveUp }),
      ...(cache && { cache }),
      ...(shellTimeMs && { shellTimeMs }),
    }) as Promise<never>; // by the line
  };
}

/** What the body of a request will be, for those who have to know first how large it is. */
export function bodyText<Line extends keyof Requests>(_: Line, body: Requests[Line]['body']): BodyText<Line> {
  return JSON.stringify(body) as BodyText<Line>;
}

/** The path with the fields that are given behind it. */
export function addressOf(path: string, query: string | Record<string, string | number | undefined> = {}): string {
  if (typeof query === 'string') return `${path}?${query}`;
  const given = Object.entries(query).flatMap(([name, value]) => (value === undefined ? [] : [[name, String(value)]]));
  return given.length ? `${path}?${new URLSearchParams(given)}` : path;
}
