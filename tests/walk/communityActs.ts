/*
 * Acts on published works as a user would, mostly through the studio of the given window. The acts
 * on existing works get one from findWork, which picks among the user's own or those of others,
 * and do nothing if there is none.
 */
import { blockAuthor, type CommunityWork, listBlockedAuthors, unblockAuthor } from '#cloud';
import type { StudioWindow } from './openWindow';
import type { World } from './openWorlds';

/** What users do to each other. */
export const communityActs: Record<string, (window: StudioWindow, world: World) => unknown> = {
  async 'publish a work'({ page: { studio } }, { chance }) {
    const { projects, account } = studio.state;
    if (!projects.length || !account.user) return;
    await studio.cards.publish(chance.pick(projects));
    await studio.community.onPublish('Работа', '').catch(studio.pages.notifyFailure);
    // Also reached when publishing failed, since the failure was turned into a notice, so the
    // overlay doesn't stay open for the next act.
    studio.pages.closeOverlay('templatePublish');
  },
  async 'withdraw a work'(window, world) {
    const work = await findWork(window, world, true);
    if (work) await window.page.studio.community.withdrawWork(work);
  },
  async 'save a work'(window, world) {
    const work = await findWork(window, world, false);
    if (work) await window.page.studio.community.toggleWorkSaved(work);
  },
  async 'copy a work'(window, world) {
    const work = await findWork(window, world, false);
    if (work) await window.page.studio.community.forkWork(work);
  },
  async 'block an author, or no longer'(window, world) {
    const { cloud, server } = world;
    if (!server.isRunning || !window.network.isOnline) return;
    const { authors } = await cloud.ask(listBlockedAuthors);
    // Someone already blocked comes first and is unblocked below. Only with an empty list is the
    // author of a visible work blocked.
    const author = authors[0] ?? (await findWork(window, world, false))?.author;
    if (author) await cloud.ask(() => (authors.length ? unblockAuthor : blockAuthor)(author.id));
  },
};

/** One of the works that the user sees, if there is any: an own one, or somebody else's. */
async function findWork(
  { page: { studio } }: StudioWindow,
  { cloud, chance }: World,
  isOwn: boolean,
): Promise<CommunityWork | undefined> {
  // A search that fails counts as one without results.
  const { works } = await studio.services.server.searchCommunity('').catch(() => ({ works: [] }));
  const found = works.filter(({ author }) => (author.id === cloud.userId) === isOwn);
  return found.length ? chance.pick(found) : undefined;
}
