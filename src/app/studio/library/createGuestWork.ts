import type { AnimationProject } from '#animation/document';
import { generateId } from '#basics';
import { guestScope } from '../../device/LocalProjectRecord';
import type { AccountContext } from '../AccountContext';
import { attempt } from '../attempt';
import type { Studio } from '../Studio';
import { watchState } from '../watchState';
import { someAreUnread } from './damagedProjects';
import { inTurn } from './inTurn';

/** What somebody made on this device before they signed in, or in an account that is lost. It stays apart until it is known to be theirs. */
export function createGuestWork(studio: Studio) {
  const { device } = studio.services;
  let lastMove: Promise<unknown> = Promise.resolve();

  /** Gives nothing for a project that isn't there. One waits for the other: whoever asks twice has it once. */
  function moveProject(context: AccountContext, id: string, from = guestScope): Promise<AnimationProject | undefined> {
    const move = lastMove.then(async () => {
      const record = await device.readLocalProject(id, from);
      if (!record || !studio.account.isAccountCurrent(context)) return;
      // The account may have had this project before and deleted it.
      const project = { ...record.project, id: generateId() };
      await device.saveLocalProject(project, context.scope);
      upload(context, project.id);
      await device.deleteLocalProject(id, from, record);
      return project;
    });
    lastMove = move.catch(() => {}); // whoever waits for it hears of its failure
    return move;
  }

  async function moveProjects(context: AccountContext, from: string): Promise<boolean> {
    const projects = await device.listProjectSummaries(from);
    const isCurrent = () => studio.account.isAccountCurrent(context);
    await inTurn(projects, isCurrent, async ({ id }) => {
      const isInherited = from !== guestScope && (await device.inheritProject(id, from, context.scope));
      if (!isInherited) await moveProject(context, id, from);
    });
    // They can come along the next time.
    if (device.damagedProjects(from).some(({ isLost }) => !isLost)) throw new Error(someAreUnread);
    return projects.length > 0;
  }

  async function moveDesigns(context: AccountContext, from: string): Promise<boolean> {
    const { inheritDesign, listDesigns, moveDesign, maxCloudDesignBytes } = await studio.rooms.load('designLibrary');
    const isCurrent = () => studio.account.isAccountCurrent(context);
    const designs = await listDesigns(from);
    await inTurn(designs, isCurrent, async ({ id, byteLength }) => {
      if (from !== guestScope && (await inheritDesign(id, from, context.scope))) return;
      const movedId = await moveDesign(id, from, context.scope);
      // Larger ones stay on the device.
      if (movedId && byteLength <= maxCloudDesignBytes) upload(context, movedId, true);
    });
    await lookForDesigns();
    return designs.length > 0;
  }

  /**
   * Moves all that lies in a scope into the account, and tells whether there was anything. One that fails doesn't keep the others. What comes from a lost
   * account keeps its ids, so that each device of its owner brings the same works, and none of them twice.
   */
  async function takeWork(from: string, context: AccountContext): Promise<boolean> {
    const results = await Promise.allSettled([moveProjects(context, from), moveDesigns(context, from)]);
    if (studio.account.isAccountCurrent(context)) {
      await studio.account.loadLocalProjects(context);
      if (from !== guestScope) studio.library.compareAnew(context).catch(() => {}); // the next comparison does it
    }
    for (const result of results) if (result.status === 'rejected') throw result.reason;
    return results.some((result) => result.status === 'fulfilled' && result.value);
  }

  /** What can't be sent now goes with the next comparison, for which the cloud needs no news of its own. */
  function upload(context: AccountContext, id: string, isDesign = false): void {
    studio.library.queueCloudUpload(id, context, isDesign).catch(() => {
      if (studio.account.isAccountCurrent(context)) studio.library.invalidateSync();
    });
  }

  async function lookForDesigns(): Promise<void> {
    const { account: context } = studio.state;
    const { listDesigns } = await studio.rooms.load('designLibrary');
    const designs = await listDesigns(guestScope);
    if (studio.account.isAccountCurrent(context)) studio.store.setState({ hasGuestDesigns: designs.length > 0 });
  }

  return {
    takeWork,
    /** Moves all projects and designs of a guest into the account. Shows failures. */
    takeGuestWork: (): Promise<void> =>
      attempt(studio, async () => {
        const { account: context } = studio.state;
        if (!context.user) return;
        await takeWork(guestScope, context);
        if (studio.account.isAccountCurrent(context))
          studio.pages.notify('Всё созданное до входа теперь в вашем аккаунте');
      }),

    /** Moves one project of a guest into the account. Gives nothing for a project that isn't there, or without an account. */
    async takeGuestProject(id: string): Promise<AnimationProject | undefined> {
      const { account: context } = studio.state;
      const project = context.user && (await moveProject(context, id));
      if (!project) return;
      await studio.account.loadLocalProjects(context);
      return studio.account.isAccountCurrent(context) ? project : undefined;
    },

    /** Looks for designs of a guest whenever a user comes to the design page. The result ends that. */
    followGuestDesigns: (): (() => void) =>
      watchState(
        studio,
        ({ page, account }) => [page === 'design' && account.user !== null, account.scope],
        ({ page, account }) => {
          // If they can't be read, neither can the user's own, and the page says so.
          if (page === 'design' && account.user) lookForDesigns().catch(() => {});
          return undefined;
        },
      ),
  };
}
