import type { AnimationProject } from '#animation/document';
import { generateId } from '#basics';
import { guestScope } from '../../device/LocalProjectRecord';
import type { AccountContext } from '../AccountContext';
import type { ProjectPurpose } from '../account/signInPlace';
import { attempt } from '../attempt';
import type { Studio } from '../Studio';
import type { GuestWorkQuestion } from '../StudioState';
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

  async function moveProjects(context: AccountContext, from: string, isOwn: IsOwn): Promise<boolean> {
    const projects = (await device.listProjectSummaries(from)).filter(isOwn);
    const isCurrent = () => studio.account.isAccountCurrent(context);
    await inTurn(projects, isCurrent, async ({ id }) => {
      const isInherited = from !== guestScope && (await device.inheritProject(id, from, context.scope));
      if (!isInherited) await moveProject(context, id, from);
    });
    // They can come along the next time.
    if (from !== guestScope) checkReading(from);
    return projects.length > 0;
  }

  function checkReading(scope: string): void {
    if (device.damagedProjects(scope).some(({ isLost }) => !isLost)) throw new Error(someAreUnread);
  }

  async function moveDesigns(context: AccountContext, from: string, isOwn: IsOwn): Promise<boolean> {
    const { inheritDesign, listDesigns, moveDesign, maxCloudDesignBytes } = await studio.rooms.load('designLibrary');
    const isCurrent = () => studio.account.isAccountCurrent(context);
    const designs = (await listDesigns(from)).filter(isOwn);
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
   * Moves what lies in a scope and belongs to the user into the account, and tells whether there was anything. One that fails doesn't keep the others. What
   * comes from a lost account keeps its ids, so that each device of its owner brings the same works, and none of them twice.
   */
  async function takeWork(from: string, context: AccountContext, isOwn: IsOwn = () => true): Promise<boolean> {
    const results = await Promise.allSettled([moveProjects(context, from, isOwn), moveDesigns(context, from, isOwn)]);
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

  /** Many people may have worked here without an account, so nothing moves before the user says that it is theirs. */
  function ask(context: AccountContext, question: GuestWorkQuestion): void {
    if (!studio.account.isAccountCurrent(context)) return;
    if (question.projects.length + question.designs.length) studio.pages.openOverlay('guestWork', question);
    else checkReading(guestScope);
  }

  /** Moves one project of a guest into the account, and goes on with what its maker signed in for. */
  async function goOnWith(context: AccountContext, id: string, purpose: ProjectPurpose): Promise<void> {
    const project = await moveProject(context, id);
    if (!project) return;
    await studio.account.loadLocalProjects(context);
    if (!studio.account.isAccountCurrent(context)) return;
    studio.pages.closeOverlay('guestWork');
    if (purpose === 'publish') studio.projects.publishTemplate(project);
    else await studio.projects.makeProjectCollaborative(project);
  }

  return {
    takeWork,
    /** Asks the user which works of guests are theirs. Shows failures. */
    askForGuestWork: (): Promise<void> =>
      attempt(studio, async () => {
        const { account: context } = studio.state;
        const { listDesigns } = await studio.rooms.load('designLibrary');
        const [projects, designs] = await Promise.all([
          device.listProjectSummaries(guestScope),
          listDesigns(guestScope),
        ]);
        ask(context, { projects, designs });
      }),
    /** Asks whoever has signed in whether a guest's project is theirs: somebody else may have wanted something of it and left. */
    async askForGuestProject(id: string, purpose: ProjectPurpose): Promise<void> {
      const { account: context } = studio.state;
      const projects = (await device.listProjectSummaries(guestScope)).filter((project) => project.id === id);
      if (context.user && projects.length) ask(context, { projects, designs: [], purpose });
    },
    /** Moves the works with these ids into the account, as the answer to the question that is open. Shows failures. */
    async takeGuestWork(ids: ReadonlySet<string>): Promise<void> {
      const { account: context, overlays } = studio.state;
      const { purpose } = overlays.guestWork ?? {};
      await attempt(studio, async () => {
        if (!context.user) return;
        if (purpose) return Promise.all([...ids].map((id) => goOnWith(context, id, purpose)));
        await takeWork(guestScope, context, ({ id }) => ids.has(id));
        if (studio.account.isAccountCurrent(context)) studio.pages.notify('Ваши работы теперь в аккаунте');
      });
      if (studio.account.isAccountCurrent(context)) studio.pages.closeOverlay('guestWork');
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

type IsOwn = (work: { id: string }) => boolean;
