import { refusalCode, statusOf } from '../host/errorWithStatus';

/** The code of an answer that says nothing as the studio's server would: a proxy or gateway has answered in its place. */
export const foreignAnswer = 'foreign-answer';

/** Whether something on the way has answered in the server's place. */
export function isForeignAnswer(failure: unknown): boolean {
  return refusalCode(failure) === foreignAnswer;
}

/** Whether a work is too large for the cloud, or for something on the way there. */
export function isTooLarge(failure: unknown): boolean {
  return statusOf(failure) === 413;
}

/** Whether the cloud can't take a work as it is, however often it is sent. */
export function isTooLargeForCloud(failure: unknown): boolean {
  return isTooLarge(failure) && !isTooLargeForProxy(failure);
}

/** Whether something on the way lets nothing so large pass. The cloud itself may take it. */
export function isTooLargeForProxy(failure: unknown): boolean {
  return isTooLarge(failure) && isForeignAnswer(failure);
}

/** Whether the account has no room left there. It is tried again, since the user may make some. */
export function isCloudFull(failure: unknown): boolean {
  return statusOf(failure) === 507;
}

/** What the state of saving says after an upload has failed: the work is safe on the device. */
export function statusWithoutCloud(failure: unknown): string {
  if (isTooLargeForCloud(failure)) return 'Слишком большой для облака';
  if (isTooLargeForProxy(failure)) return 'На устройстве · прокси сервера не пропускает';
  return isCloudFull(failure) ? 'На устройстве · в облаке нет места' : 'На устройстве · облако недоступно';
}
