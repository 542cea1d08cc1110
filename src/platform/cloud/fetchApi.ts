import { generateId } from '#basics';
import { callNativeBridge } from '../host/callNativeBridge';
import { configureBridgeBackend } from '../host/configureBridgeBackend';
import { errorWithStatus } from '../host/errorWithStatus';
import { hostBridge, isNativeShell } from '../host/HostShell';
import { packText } from '../packText';
import { type ServerConnection, serverConnection, serverOrigin } from './serverOrigin';
import { foreignAnswer } from './uploadRefusals';
import { withTimeLimit } from './withTimeLimit';

/** A request to the server. `body` is a JSON text; a `signal` takes the place of the time limit, which runs while nothing arrives. */
export type ApiRequest = Pick<RequestInit, 'method' | 'body' | 'headers' | 'signal' | 'cache'> & {
  /** Ends the request early, beside the time limit. */
  giveUp?: AbortSignal | undefined;
  /** How long a host shell may take for it, where that isn't the time for ordinary requests. */
  shellTimeMs?: number;
};

/**
 * Asks the server and gives its parsed answer, or nothing where it has none. Every request of the studio takes this way:
 * inside a host shell the shell makes it, else the page. `path` begins with "/api/".
 */
export async function fetchApi(path: string, request: ApiRequest = {}): Promise<unknown> {
  const connection = serverConnection();
  const address = withUser(path, request, connection);
  if (isNativeShell()) return bridgeApiRequest(address, request);
  const { body } = request;
  const isWorthPacking = connection.abilities?.takesLess && typeof body === 'string' && body.length >= smallestPacked;
  const packed = isWorthPacking ? await packBody(body, request) : request;
  sent += sizeOf(packed.body);
  if (request.signal) return fetchJson(connection, address, packed);
  const limitMs = isOneItem.test(path) && /^(?:get|put)$/i.test(request.method ?? 'GET') ? 120_000 : 30_000;
  return withTimeLimit(
    limitMs + sendingMs(packed.body),
    'Сервер не ответил вовремя. Повторите действие.',
    (signal, startAnew) => fetchJson(connection, address, { ...packed, signal }, startAnew),
    request.giveUp,
  );
}

/**
 * Each change names the user whom the page believes in: somebody else may have signed in meanwhile, in another window or before this one came back.
 * Only signing in itself changes who that is.
 */
function withUser(path: string, { method = 'GET' }: ApiRequest, { userId }: ServerConnection): string {
  if (!userId || /^get$/i.test(method) || /[?&]userId=/.test(path) || path.startsWith('/api/auth/')) return path;
  return `${path}${path.includes('?') ? '&' : '?'}userId=${encodeURIComponent(userId)}`;
}

/** Bytes that this page has sent to servers so far, answers not counted. */
export const sentBytes = () => sent;

let sent = 0;

const sizeOf = (body: ApiRequest['body']) => (typeof body === 'string' || body instanceof Uint8Array ? body.length : 0);

/** How long a body may take on its way: nobody hears how far it has come, but even a slow phone network brings 10 KB in a second. */
const sendingMs = (body: ApiRequest['body']) => sizeOf(body) / 10;

/** Makes a text much smaller, for a server that can unpack it. */
async function packBody(text: string, request: ApiRequest): Promise<ApiRequest> {
  const headers = new Headers(request.headers);
  headers.set('Content-Encoding', 'gzip');
  return { ...request, headers, body: await packText(text) };
}

/** Fits into one packet of the network anyway. */
const smallestPacked = 1000;

/** Lets the host shell ask the server. The shell keeps the session itself, so the headers stay here. */
async function bridgeApiRequest(path: string, request: ApiRequest): Promise<unknown> {
  const { method = 'GET', body, giveUp, signal = giveUp, shellTimeMs = 130_000 } = request;
  const origin = serverOrigin();
  if (!origin) throw new Error('Облачный сервер ещё не подключён. Редактор и экспорт работают на устройстве.');
  // No other wait may stand between this one and the call, or the shell could be told of another server meanwhile.
  await configureBridgeBackend(origin);
  const text = body ?? '';
  if (typeof text !== 'string') throw new Error('Ожидались JSON-данные для сервера.');
  sent += text.length;
  const { status = 0, data } = await callNativeBridge(
    'apiRequest',
    () => hostBridge()?.apiRequest?.(generateId(), path, method.toUpperCase(), text),
    { timeoutMs: shellTimeMs + sendingMs(text), ...(signal && { signal }) },
  );
  if (status < 200 || status > 299) throw serverError(data, status);
  return status === 204 ? undefined : data;
}

/** The failure that a server's answer tells of, in the server's own words where it has any. */
function serverError(body: unknown, status: number): Error {
  const { error, message, code } = fieldsOf(body);
  const words = [error, fieldsOf(error).message, message].find((text) => text && typeof text === 'string');
  if (!words) return Object.assign(errorWithStatus(wordsFor(status), status), { code: foreignAnswer });
  const failure = errorWithStatus(String(words), status);
  return code && typeof code === 'string' ? Object.assign(failure, { code }) : failure;
}

/** For what something on the way has answered in the server's place. */
function wordsFor(status: number): string {
  return status === 413
    ? 'Прокси или сеть перед сервером не пропускает такой большой запрос. Работа остаётся на этом устройстве.'
    : serverUnavailable;
}

const serverUnavailable = 'Сервер недоступен';

/** One project or design, which may hold megabytes. */
const isOneItem = /^\/api\/(?:designs|projects)\/[^/?]+(?:\?|$)/;

async function fetchJson(
  connection: ServerConnection,
  path: string,
  request: ApiRequest,
  onArrival = () => {},
): Promise<unknown> {
  const { origin, csrfToken } = connection;
  const headers = new Headers(request.headers);
  if (request.body && !headers.has('Content-Type')) headers.set('Content-Type', 'application/json');
  if (csrfToken) headers.set('X-CSRF-Token', csrfToken);
  const response = await fetch(origin + path, { ...request, headers, credentials: 'include' });
  if (response.status === 403 && !csrfToken && (await findToken(connection)))
    return fetchJson(connection, path, request, onArrival);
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

/** Reads an answer. Each part that arrives is told, as all of it may take minutes. */
async function readJson(response: Response, onArrival: () => void): Promise<unknown> {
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
  if (!(failure instanceof SyntaxError)) throw failure;
  throw Object.assign(new SyntaxError(serverUnavailable, { cause: failure }), { code: foreignAnswer });
}

function fieldsOf(value: unknown): Record<string, unknown> {
  return (value ?? {}) as Record<string, unknown>;
}
