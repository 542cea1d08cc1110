/** Reads a part of a file that people write by hand. Where it fails, the error's cause names the place in the whole file, and not only in the part. */
export function readAt<Part>(place: string, read: () => Part): Part {
  try {
    return read();
  } catch (failure) {
    const { message, cause } = failure as Error;
    throw new Error(message, { cause: typeof cause === 'string' && cause ? `${place}.${cause}` : place });
  }
}
