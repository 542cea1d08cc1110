export type Words = ReturnType<typeof createWords>;

/** The words that one user leaves in own projects and designs. Each is written once, so whoever finds it knows that this work is still there. */
export function createWords(mark: string) {
  let count = 0;
  const saved = new Set<string>();
  return {
    next: () => `${mark}${++count}`,
    /** The words of which the user believes that they are safe. */
    saved: (): ReadonlySet<string> => saved,
    save(words: readonly string[]): void {
      for (const word of words) saved.add(word);
    },
    /** The user took them back, or deleted what they stood in. */
    forget(words: readonly string[]): void {
      for (const word of words) saved.delete(word);
    },
  };
}
