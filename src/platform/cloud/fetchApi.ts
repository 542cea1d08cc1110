import { generateId } from '#basics';
import { callNativeBridge } from '../host/callNativeBridge';
import { configureBridgeBackend } from '../host/configureBridgeBackend';
import { errorWithStatus } from '../host/errorWithStatus';
import { hostBridge, isNativeShell } from '../host/HostShell';
import { type ServerConnection, serverConnection, serverOrigin } from './serverOrigin';
import { withTimeLimit } from './withTimeLimit';

/** A request to the server. `body` is a JSON text; a `signal` takes the place of the time limit, which runs while nothing arrives. */
export type ApiRequest = Pick<RequestInit, 'method' | 'body' | 'headers' | 'signal' | 'cache'>;

/**
 * Asks the server and gives its parsed answer, or nothing where it has none. Every request of the studio takes this way:
 * inside a host shell the shell makes it, else the page. `path` begins with "/api/".
 */
export async function fetchApi(path: string, request: ApiRequest = {}): Promise<unknown> {
  if (isNativeShell()) return bridgeApiRequest(path, request);
  if (request.signal) return fetchJson(path, request);
  const limitMs = isOneItem.test(path) && /^(?:get|put)$/i.test(request.method ?? 'GET') ? 120_000 : 30_000;
  return withTimeLimit(limitMs, 'Сервер не ответил вовремя. Повторите действие.', (signal, startAnew) =>
    fetchJson(path, { ...request, signal }, startAnew),
  );
}

/** Lets the host shell ask the server. The shell keeps the session itself, so the headers stay here. */
async function bridgeApiRequest(path: string, { method = 'GET', body, signal }: ApiRequest): Promise<unknown> {
  const origin = serverOrigin();
  if (!origin) throw new Error('Облачный сервер ещё не подключён. Редактор и экспорт работают на устройстве.');
  // No other wait may stand between this one and the call, or the shell could be told of another server meanwhile.
  await configureBridgeBackend(origin);
  const text = body ?? '';
  if (typeof text !== 'string') throw new Error('Ожидались JSON-данные для сервера.');
  const { status = 0, data } = await callNativeBridge(
    'apiRequest',
    () => hostBridge()?.apiRequest?.(generateId(), path, method.toUpperCase(), text),
    { timeoutMs: 130_000, ...(signal && { signal }) },
  );
  if (status < 200 || status > 299) throw serverError(data, status);
  return status === 204 ? undefined : data;
}

/** The failure that a server's answer tells of, in the server's own words where it has any. */
function serverError(body: unknown, status: number): Error {
  const { error, message, code } = fieldsOf(body);
  const words = [error, fieldsOf(error).message, message].find((text) => text && typeof text === 'string');
  const failure = errorWithStatus(words ? String(words) : serverUnavailable, status);
  return code && typeof code === 'string' ? Object.assign(failure, { code }) : failure;
}

const serverUnavailable = 'Сервер недоступен';

/** One project or design, which may hold megabytes. */
const isOneItem = /^\/api\/(?:designs|projects)\/[^/?]+(?:\?|$)/;

async function fetchJson(path: string, request: ApiRequest, onArrival = () => {}): Promise<unknown> {
  const connection = serverConnection();
  const { origin, csrfToken } = connection;
  const headers = new Headers(request.headers);
  if (request.body && !headers.has('Content-Type')) headers.set('Content-Type', 'application/json');
  if (csrfToken) headers.set('X-CSRF-Token', csrfToken);
  const response = await fetch(origin + path, { ...request, headers, credentials: 'include' });
  if (response.status === 403 && !csrfToken && (await findToken(connection)))
    return fetchJson(path, request, onArrival);
  if (!response.ok) throw serverError(await response.json().catch(() => undefined), response.status);
  return response.status === 204 ? undefined : readJson(response, onArrival).catch(refuseOtherThanJson);
}

/** A page that opened without its server has no token yet. It gets that of the user whom it takes for signed in, and of nobody else. */
async function findToken(connection: ServerConnection): Promise<boolean> {
  if (!connection.userId) return false;
  const answer = await fetch(`${connection.origin}/api/session`, { credentials: 'include', cache: 'no-store' });
  const { user, csrfToken } = fieldsOf(await answer.json().catch(() => undefined));
  if (fieldsOf(user).id !== connection.userId || typeof csrfToken !== 'string') return false;
  connection.csrfToken = csrfToken;
  return csrfToken !== '' && connection === serverConnection();
}

/** Reads an answer. One without a length is a list, made while it is sent: each part that arrives is told, as all of it may take minutes. */
async function readJson(response: Response, onArrival: () => void): Promise<unknown> {
  if (response.headers.has('Content-Length')) return response.json();
  const reader = response.body?.getReader();
  const decoder = new TextDecoder();
  let text = '';
  for (let part = await reader?.read(); part?.value; part = await reader?.read()) {
    onArrival();
    text += decoder.decode(part.value, { stream: true });
  }
  return JSON.parse(text + decoder.decode());
}

/** A page in place of an answer comes from something between the studio and its server, or from an older server. */
function refuseOtherThanJson(failure: unknown): never {
  throw failure instanceof SyntaxError ? new SyntaxError(serverUnavailable, { cause: failure }) : failure;
}

function fieldsOf(value: unknown): Record<string, unknown> {
  return (value ?? {}) as Record<string, unknown>;
}
