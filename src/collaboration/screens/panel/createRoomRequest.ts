import { downloadSharedMedia, type SharedMediaOptions, uploadSharedMedia } from '#collaboration/session';
import { withTimeLimit } from '#platform';
import type { PanelServices, PanelSession, RoomRequest } from './PanelServices';

/** Requests about one shared project, which fail once the server is another one or the panel is gone. */
export function createRoomRequest(
  { userId, origin, getSnapshot }: PanelSession,
  { request, currentOrigin }: Pick<PanelServices, 'request' | 'currentOrigin'>,
  signal: () => AbortSignal,
): RoomRequest {
  const roomId = getSnapshot().room.id;
  function check(): void {
    signal().throwIfAborted();
    if (currentOrigin() !== origin) throw new Error('Аккаунт или сервер изменился. Откройте проект заново.');
  }
  const checked: SharedMediaOptions['request'] = async (path, options) => {
    check();
    const answer = await request(path, options);
    check();
    return answer;
  };
  return async <Answer>(path: string, method = 'GET', body?: object) => {
    const media: SharedMediaOptions = {
      roomId,
      cacheScope: `${origin}:${userId}`,
      request: checked,
      signal: signal(),
    };
    const sent = body && JSON.stringify(await uploadSharedMedia(body, media));
    const address = `/api/collaboration/projects/${encodeURIComponent(roomId)}${path}`;
    const answer = await withTimeLimit(
      limitMs,
      'Сервер не ответил вовремя. Повторите действие.',
      (limited) => checked(address, { method, ...(sent && { body: sent }), signal: limited }),
      signal(),
    );
    return (await downloadSharedMedia(answer, media)) as Answer;
  };
}

/** A saved project may be large and the connection slow. */
const limitMs = 60_000;
