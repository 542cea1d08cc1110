import { expect } from 'vitest';
import { listBlockedAuthors } from '#cloud';
import type { World } from './openWorlds';

/** Fails unless everybody sees all that others publish, but for the authors whom they blocked. Gives the number of works. */
export async function checkCommunity(worlds: readonly World[]): Promise<number> {
  const own = await Promise.all(
    worlds.map(async ({ cloud }) => (await cloud.server.listOwnWorks(cloud.userId, '')).works),
  );
  const published = own.flat();
  for (const { cloud } of worlds) {
    const { authors } = await cloud.ask(listBlockedAuthors);
    const expected = published.filter(({ author }) => authors.every(({ id }) => id !== author.id));
    const { works } = await cloud.server.searchCommunity('');
    expect(works.map(({ id }) => id).sort()).toEqual(expected.map(({ id }) => id).sort());
  }
  return published.length;
}
