import { conflictText, statusWithoutCloud } from '#platform';

export const notOnDevice = 'Не сохранено на устройстве';

/** What the header says after a save has failed. */
export function saveStatusAfter(failure: unknown): string {
  return isSavedOnDevice(failure) ? saveStatusAfterUpload(failure) : notOnDevice;
}

/** What it says when only the cloud lacks the project. */
export function saveStatusAfterUpload(failure: unknown): string {
  if (isConflict(failure)) return conflictText(Object(failure).isGone);
  return statusWithoutCloud(failure);
}

/** Whether the header asks for a copy. */
export function asksForCopy(status: string): boolean {
  return status === conflictText() || status === conflictText(true);
}

/** Whether the cloud has another version, which no later try can change. */
export function isConflict(failure: unknown): failure is Error {
  return failure instanceof Error && 'isConflict' in failure && failure.isConflict === true;
}

/** Whether only the cloud failed: the project is safe on the device. */
export function isSavedOnDevice(failure: unknown): boolean {
  return failure instanceof Error && 'localSaved' in failure && failure.localSaved === true;
}
