import type { FastifyInstance } from 'fastify';
import { Refusal } from './Refusal';

/** Turns every failure into a status and {error: text}, the text being what the user reads, with a `code` where the studio acts on it. What we didn't foresee goes to the console too, without any of the request's data. */
export function answerErrors(server: FastifyInstance): void {
  server.setErrorHandler((error, request, reply) => {
    const { status, message, code } = error instanceof Refusal ? error : refusalOf(error);
    if (status === 500) console.error(`${request.method} ${request.routeOptions.url} failed:`, error);
    return reply.status(status).send({ error: message, ...(code && { code }) });
  });

  // The studio recognises a server that is too old for it by this very text.
  server.setNotFoundHandler((_, reply) => reply.status(404).send({ error: 'API endpoint not found' }));
}

function refusalOf(error: unknown): Refusal {
  const { code, statusCode } = Object(error) as { code?: unknown; statusCode?: unknown };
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
