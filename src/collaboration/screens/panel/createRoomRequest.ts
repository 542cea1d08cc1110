import { downloadSharedMedia, type SharedMediaOptions, uploadSharedMedia } from '#collaboration/session';
import { askThrough, withTimeLimit } from '#platform';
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
  async function ask(line: string, { body, ...parameters }: { body?: object } = {}): Promise<unknown> {
    const media: SharedMediaOptions = {
      roomId,
      cacheScope: `${origin}:${userId}`,
      request: checked,
      signal: signal(),
    };
    const sent = body && (await uploadSharedMedia(body, media));
    const whole = line.replace(
      ' ',
      ' /api/collaboration/projects/:roomId',
    ) as 'GET /api/collaboration/projects/:roomId';
    const answer = await withTimeLimit(
      limitMs,
      'Сервер не ответил вовремя. Повторите действие.',
      (limited) => askThrough(checked)(whole, { ...parameters, roomId, body: sent, signal: limited }),
      signal(),
    );
    return downloadSharedMedia(answer, media);
  }
  return ask as RoomRequest; // which says for each line what goes along and what comes back
}

/** A saved project may be large and the connection slow. */
const limitMs = 60_000;
