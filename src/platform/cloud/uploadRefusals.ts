import { statusOf } from '../host/errorWithStatus';

/** Whether the cloud can't take a work as it is, however often it is sent. */
export function isTooLargeForCloud(failure: unknown): boolean {
  return statusOf(failure) === 413;
}

/** Whether the account has no room left there. It is tried again, since the user may make some. */
export function isCloudFull(failure: unknown): boolean {
  return statusOf(failure) === 507;
}

/** What the state of saving says after an upload has failed: the work is safe on the device. */
export function statusWithoutCloud(failure: unknown): string {
  if (isTooLargeForCloud(failure)) return 'Слишком большой для облака';
  return isCloudFull(failure) ? 'На устройстве · в облаке нет места' : 'На устройстве · облако недоступно';
}
