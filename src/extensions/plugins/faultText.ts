import { failureMessage, translate } from '#platform';

/** What is wrong, and where, as far as the error's cause tells: those who write plugins and packs look for it. */
export function faultText(failure: unknown): string {
  const message = translate(failureMessage(failure));
  const place = failure instanceof Error && typeof failure.cause === 'string' ? failure.cause : '';
  return place ? `${message.replace(/\.$/, '')} (${place}).` : message;
}
