/** Whether only the cloud failed: the project is safe on the device. */
export function isSavedOnDevice(failure: unknown): boolean {
  return failure instanceof Error && 'localSaved' in failure && failure.localSaved === true;
}
