/** Refuses a file that is too big before any of it is read. */
export function checkFileSize(file: File, largestBytes: number, refusal: string): void {
  if (file.size > largestBytes) throw new Error(refusal);
}
