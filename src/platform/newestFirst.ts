/** The order of lists of projects, designs and kits. */
export function newestFirst(a: { updatedAt: string }, b: { updatedAt: string }): number {
  return Number(a.updatedAt < b.updatedAt) - Number(a.updatedAt > b.updatedAt);
}
