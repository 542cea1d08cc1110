import { isDeepEqual } from '#basics';
import type * as Fig from '../../schema/FigRecords';
import { isGroup, parentOf } from './inSamePlaces';

/** Whether the size and the place of a layer have followed, in any of these files, from what lies beside it or from a new size of what holds it. */
export function isLaidOut(files: readonly ReadonlyMap<string, Fig.NodeChange>[], guid: string): boolean {
  const homes = new Set(files.flatMap((file) => parentOf(file.get(guid)) ?? []));
  return Array.from(homes).some((home) => {
    const holders = files.flatMap((file) => file.get(home) ?? []);
    return (
      holders.some(({ stackMode = 'NONE' }) => stackMode !== 'NONE') ||
      (!holders.some(isGroup) && holders.some(({ size }) => !isDeepEqual(size, holders[0].size))) ||
      isLaidOut(files, home)
    );
  });
}
