/** Ends the reading of a file that is damaged or holds too much. */
export function failAep(reason: string): never {
  throw new Error(`After Effects: ${reason}`);
}
