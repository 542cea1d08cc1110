import type { FastifyInstance, FastifyReply, FastifyRequest } from 'fastify';
import { largeBodySize } from './bodySizes';
import { logFailure } from './logFailure';
import { Refusal } from './Refusal';

/** Turns every failure into an answer that the user can read. */
export function answerErrors(server: FastifyInstance): void {
  server.setErrorHandler(answerFailure);

  server.setNotFoundHandler(({ method, url, headers }, reply) => {
    const isPage = method === 'GET' && headers.accept?.includes('text/html') && !url.startsWith('/api/');
    if (isPage && url !== '/') return reply.redirect(studioAddress(url));
    // The studio recognises a server that is too old for it by this very text.
    return reply.status(404).send({ error: 'API endpoint not found' });
  });
}

/** Where somebody wanted to go whose chat took a bracket or a comma behind the address for a part of it, or wrote %23 for its "#". */
function studioAddress(url: string): string {
  const [, fragment] = /%23(.*)/.exec(url) ?? [];
  return fragment ? `/#${fragment}` : '/';
}

/** Answers with a status and {error: text}, the text being what the user reads, with a `code` where the studio acts on it. */
export function answerFailure(error: unknown, request: FastifyRequest, reply: FastifyReply) {
  const { status, ...told } = tellFailure(error, request);
  return reply.status(status).send(told);
}

/** What an asker is told. What we didn't foresee goes to the console too, without any of the request's data, and so does a full disk: only the owner can mend that. */
export function tellFailure(error: unknown, { method, routeOptions }: FastifyRequest) {
  const { status, message, code } = refusalOf(error, routeOptions.bodyLimit);
  if (status >= 500 && !(error instanceof Refusal)) logFailure(`${method} ${routeOptions.url} failed`, error);
  return { status, error: message, ...(code && { code }) };
}

/** `bodyLimit` is that of the request which failed, if it was one. */
export function refusalOf(error: unknown, bodyLimit?: number): Refusal {
  if (error instanceof Refusal) return error;
  const { code, statusCode } = Object(error) as { code?: unknown; statusCode?: unknown };
  if (code === 'FST_ERR_CTP_BODY_TOO_LARGE' && bodyLimit !== largeBodySize)
    return new Refusal(413, 'Текст слишком длинный. Сократите его и повторите.');
  const known = knownFailures[String(code)];
  if (known) return known;
  if (typeof statusCode === 'number' && statusCode >= 400 && statusCode < 500)
    return new Refusal(statusCode, unreadableRequest);
  return new Refusal(500, 'На сервере произошла ошибка. Повторите действие позже.');
}

export const unreadableRequest = 'Сервер не смог прочитать запрос. Обновите страницу и повторите действие.';

const knownFailures: Record<string, Refusal> = {
  FST_ERR_CTP_BODY_TOO_LARGE: new Refusal(413, 'Сервер принимает до 12 МБ за раз. Уменьшите файл и повторите.'),
  SQLITE_FULL: new Refusal(507, 'На сервере закончилось место. Ваши изменения остались на устройстве.'),
};
