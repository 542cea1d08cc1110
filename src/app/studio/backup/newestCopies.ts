/** What a device knows of its copy of a project or design. */
interface DeviceCopy {
  id: string;
  dirty: boolean;
  conflict?: boolean | undefined;
  baseVersion?: number | undefined;
}

/** The copies on a device and in its cloud that nothing newer replaces. What was edited on both sides has one on each. */
export function newestCopies<Here extends DeviceCopy, Listed extends { id: string; version: number }>(
  here: readonly Here[],
  cloud: readonly Listed[],
): { here: Here[]; cloud: Listed[] } {
  const copies = new Map(here.map((copy) => [copy.id, copy]));
  const newer = cloud.filter(({ id, version }) => {
    const copy = copies.get(id);
    return !copy || copy.conflict || version > (copy.baseVersion ?? 0);
  });
  const outdated = new Set(newer.map(({ id }) => id));
  return { here: here.filter(({ id, dirty }) => dirty || !outdated.has(id)), cloud: newer };
}
