import { base64ToBytes } from '#basics';
import { isNativeShell } from '../host/HostShell';
import { type ApiRequest, fetchApi } from './fetchApi';
import { serverConnection } from './serverOrigin';

interface FileRequest {
  /** Begins with "/api/". */
  path: string;
  byteLength: number;
  /** What the user reads when the server refuses. A host shell has the server's own words. */
  refusal: string;
  signal?: AbortSignal | undefined;
}

/** Asks the server for a file. Gives its bytes, or nothing when something other than a file of this length arrives. */
export function fetchFile(request: FileRequest): Promise<Uint8Array | undefined> {
  return isNativeShell() ? readFromShell(request) : readFromServer(request);
}

/** The host shell makes text of what is no JSON. */
async function readFromShell({ path, byteLength, signal }: FileRequest): Promise<Uint8Array | undefined> {
  const options: ApiRequest = signal ? { signal } : {};
  const answer = (await fetchApi(path, options)) as Partial<Record<'base64' | 'mime', unknown>> | null;
  const bytes = isFileType(answer?.mime) ? base64ToBytes(answer?.base64, byteLength) : undefined;
  return bytes?.length === byteLength ? bytes : undefined;
}

async function readFromServer({
  path,
  byteLength,
  refusal,
  signal = AbortSignal.timeout(60_000),
}: FileRequest): Promise<Uint8Array | undefined> {
  const response = await fetch(serverConnection().origin + path, { credentials: 'include', redirect: 'error', signal });
  const length = response.headers.get('Content-Length');
  const isExpected =
    response.ok &&
    isFileType(response.headers.get('Content-Type')) &&
    (length === null || Number(length) === byteLength);
  if (!isExpected || !response.body) {
    await response.body?.cancel();
    if (!response.ok) throw new Error(refusal);
    return undefined;
  }
  const reader = response.body.getReader();
  try {
    return await readAll(reader, byteLength);
  } finally {
    // What was read to its end doesn't mind.
    await reader.cancel().catch(() => {});
  }
}

async function readAll(
  reader: ReadableStreamDefaultReader<Uint8Array>,
  byteLength: number,
): Promise<Uint8Array | undefined> {
  const bytes = new Uint8Array(byteLength);
  let filled = 0;
  for (let part = await reader.read(); part.value; part = await reader.read()) {
    if (filled + part.value.length > byteLength) return undefined;
    bytes.set(part.value, filled);
    filled += part.value.length;
  }
  return filled === byteLength ? bytes : undefined;
}

function isFileType(type: unknown): boolean {
  return typeof type === 'string' && type.split(';')[0].trim() === 'application/octet-stream';
}
