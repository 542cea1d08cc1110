/** What a device has of a project or design, and the version of the cloud that it comes from. */
interface Copy {
  dirty: boolean;
  baseVersion?: number | undefined;
}

/**
 * Remembers what this page's last edits began from. Whoever comes back to an open project can begin before it has what they did at another device: then
 * the edits go on top of that, since they came later. It takes both to tell that from versions that have parted.
 */
export function createLastInStep<Stored extends Copy>() {
  let last: { key: string; inStep: Stored; editedAt: number } | undefined;
  return {
    /** Hears what an edit takes the place of. */
    noteEdit(key: string, replaced: Stored): void {
      if (!replaced.dirty) last = { key, inStep: replaced, editedAt: Date.now() };
    },
    /**
     * What the edits of a copy began from, if the cloud had its newer version by then: `askAge` asks for how many seconds it has had that, and nothing
     * comes where it doesn't know what they began from. No two clocks are compared.
     */
    async find(
      key: string,
      { dirty, baseVersion }: Copy,
      askAge: (inStep: Stored) => Promise<number | '' | undefined>,
    ): Promise<Stored | undefined> {
      if (!dirty || baseVersion === undefined || last?.key !== key || last.inStep.baseVersion !== baseVersion) return;
      const { inStep, editedAt } = last;
      const secondsOfEdits = (Date.now() - editedAt) / 1000;
      const seconds = await askAge(inStep);
      // It counts whole ones.
      return typeof seconds === 'number' && seconds + 1 > secondsOfEdits ? inStep : undefined;
    },
  };
}
