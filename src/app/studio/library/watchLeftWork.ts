import type { StudioServices } from '../StudioServices';

/**
 * Notices when a window of this device has changed a project or design, and may be gone without having sent it.
 * Whoever is still there sends it at once, so it only counts once nothing has changed from one question to the next.
 */
export function watchLeftWork({ watchLocalProjects }: Pick<StudioServices['device'], 'watchLocalProjects'>) {
  let changes = 0;
  let changesBefore = 0;
  let changesTold = 0;
  return {
    /** The result ends it. */
    start: () =>
      watchLocalProjects(() => {
        changes++;
      }),
    /** To be asked from time to time. Each change is told once. */
    isThere(): boolean {
      const isQuiet = changes === changesBefore;
      changesBefore = changes;
      if (!isQuiet || changes === changesTold) return false;
      changesTold = changes;
      return true;
    },
  };
}
