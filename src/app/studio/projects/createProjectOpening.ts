import type { AnimationProject } from '#animation/document';
import type { CollaborationRoom } from '#collaboration/session';
import { askThrough, statusOf } from '#platform';
import { copyProject, ownCopyOf } from '../../device/copyProject';
import type { LocalProjectRecord } from '../../device/LocalProjectRecord';
import type { AccountContext } from '../AccountContext';
import { listedSummary, listProject, without } from '../library/listProject';
import { endConflict } from '../library/showConflict';
import { leaveIfOutdated } from '../pages/followUpdates';
import { watchPlace } from '../pages/watchPlace';
import type { Studio } from '../Studio';

interface OpenOptions {
  /** Opens a copy with ids of its own. */
  asCopy?: boolean;
  /** Opens what the device holds under the project's id. */
  fromStore?: boolean;
  /** Runs once the device has the project, and before what is open gives way. */
  onKept?(): unknown;
  /** Whether the user still waits for it; otherwise it is only listed. */
  hasStayed?(): boolean;
  /** The account that the project is for; the current one when absent. */
  context?: AccountContext;
}

/** The ways into the editor. All that can fail happens before what is open now gives way. */
export const createProjectOpening = (studio: Studio) => ({
  /** Opens a project. One of which only the id is given comes from the device. */
  async openProject(
    project: AnimationProject | Pick<AnimationProject, 'id'>,
    options: OpenOptions = {},
  ): Promise<void> {
    const { context = studio.state.account } = options;
    const check = accountCheck(studio, context);
    check();
    await studio.projects.flushOpenWork();
    check();
    // What the editor holds is newer than any other copy. A shared project has the id of the one that it was made of.
    const openWorkWith = (id: string) => {
      const { openWork } = studio.state;
      return openWork?.project.id === id && openWork.roomId === undefined ? openWork : null;
    };
    if (!options.asCopy && openWorkWith(project.id)) return;
    studio.library.invalidateSync();
    const { opened, stored } = await prepareProject(studio, project, context, options);
    check();
    await options.onKept?.();
    check();
    if (options.hasStayed?.() === false) return listProject(studio, opened);
    // The answer can come while the editor is being built.
    const asking = stored && studio.library.mayAsk(context) && studio.library.getNewest(opened.id, context, stored);
    await studio.projects.replaceOpenWork(() => {
      check();
      const alreadyOpen = openWorkWith(opened.id);
      if (alreadyOpen) return alreadyOpen;
      const { projects: listed } = studio.state;
      const projects = [listedSummary(listed, opened), ...without(listed, opened.id)];
      studio.store.setState({ projects, openProjectMenu: null });
      return { project: opened, context, session: null };
    });
    if (asking) await awaitNewest(studio, opened.id, context, asking);
  },

  /** Opens a copy of a project as it is here. Where its versions had gone apart, the project itself is the cloud's from then on. */
  async openCopy(id: string): Promise<void> {
    const { account: context } = studio.state;
    const hasStayed = watchPlace(studio);
    await studio.projects.flushOpenWork();
    const record = await studio.library.readNewestProject(id, context);
    const onKept = () => record.conflict && studio.services.device.giveUpConflict(record);
    const copy = copyProject(record.project);
    await studio.projects.openProject(copy, { context, onKept, hasStayed });
    if (studio.state.openWork?.project.id !== copy.id) studio.pages.notify('Копия добавлена в ваши проекты');
    if (!record.conflict) return;
    endConflict(studio, context, id);
    const taking = studio.library.getNewest(id, context).then(() => studio.account.loadLocalProjects(context));
    taking.catch(() => {}); // without the cloud the next comparison does it
  },

  /** Opens a shared project, unless the user has turned to something else by the time that it is downloaded. */
  async openRoom(room: CollaborationRoom, hasStayed = watchPlace(studio)): Promise<void> {
    const { projects, pages, rooms, services } = studio;
    const context = studio.state.account;
    const { origin, user } = context;
    if (!user) return pages.openOverlay('welcome');
    const check = accountCheck(studio, context);
    // It may speak of the user's own copy, which looks the same.
    pages.hideNotice();
    await projects.flushOpenWork();
    const { CollaborationSession, downloadSharedMedia } = await rooms.load('collaboration');
    const downloaded = await downloadSharedMedia(room, {
      roomId: room.id,
      cacheScope: `${origin}:${user.id}`,
      request: services.server.fetchApi,
    });
    check();
    if (!hasStayed()) return;
    const showRoom = () => {
      check();
      const session = new CollaborationSession(downloaded, user.id, origin, {
        request: async (path, request) => {
          try {
            return await services.server.fetchApi(path, request);
          } catch (failure) {
            if (statusOf(failure) === 401) studio.account.checkAccountActivity();
            if (statusOf(failure) !== 403) throw failure;
            // A page that began without the server is refused until it has asked who is signed in. The regular check may be at it, and not done yet.
            const signedIn = await services.server.loadSessionUser();
            if (signedIn?.id !== user.id) await studio.account.checkAccountActivity();
            check();
            return services.server.fetchApi(path, request);
          }
        },
        leaveIfOutdated: () => leaveIfOutdated(services),
        currentUserId: () => studio.state.account.user?.id,
        currentOrigin: () => studio.state.account.origin,
      });
      return { project: downloaded.project, context, session, roomId: room.id };
    };
    try {
      await projects.replaceOpenWork(showRoom);
    } catch (failure) {
      // A newer page may have put something into it that this one can't read.
      if (await leaveIfOutdated(services)) return;
      throw failure;
    }
    pages.closeOverlay('roomLibrary');
    studio.store.setState({ openProjectMenu: null, isCloudListed: false });
  },

  /** Opens a shared project, without the server as this device has it. */
  async openSharedProject(roomId: string): Promise<void> {
    const { account } = studio.state;
    const check = accountCheck(studio, account);
    const hasStayed = watchPlace(studio);
    const ask = askThrough(studio.services.server.fetchApi);
    try {
      const { room } = await ask('GET /api/collaboration/projects/:roomId', { roomId });
      check();
      await studio.projects.openRoom(room, hasStayed);
    } catch (failure) {
      check();
      // Whoever may no longer open it can have got a copy of their own.
      if (statusOf(failure) === 403) studio.library.sync().catch(() => {}); // it comes with the next comparison, too
      const { isRetryableError, readCachedRoom } = await studio.rooms.load('collaboration');
      const kept =
        account.user && isRetryableError(failure) && (await readCachedRoom(account.origin, account.user.id, roomId));
      check();
      if (!kept) throw failure;
      await studio.projects.openRoom(kept, hasStayed);
    }
  },

  /** Makes a shared project of a project and opens it. */
  async makeProjectCollaborative(project: AnimationProject, hasStayed = watchPlace(studio)): Promise<void> {
    const context = studio.state.account;
    if (!context.user) return studio.account.requireLoginFor({ project: { id: project.id, purpose: 'share' } });
    await studio.projects.flushOpenWork();
    const { shareProject } = await studio.rooms.load('collaboration');
    const room = await shareProject(project, studio.services.server.fetchApi);
    accountCheck(studio, context)();
    await studio.projects.openRoom(room, hasStayed);
    if (studio.state.openWork?.roomId === room.id) return studio.pages.notify(isNowShared);
    studio.store.setState({ isCloudListed: false });
    studio.pages.notify('Совместный проект готов и ждёт на главной странице, прежний остался как был.');
  },
});

/** The project as the device now holds it, with its record where it was there before. */
async function prepareProject(
  { services: { device }, library, state }: Studio,
  project: AnimationProject | Pick<AnimationProject, 'id'>,
  context: AccountContext,
  { asCopy, fromStore }: OpenOptions,
): Promise<{ opened: AnimationProject; stored?: LocalProjectRecord }> {
  const { scope } = context;
  if (!('layers' in project) || (fromStore && !asCopy)) {
    const read = () => device.readLocalProject(project.id, scope);
    const stored = (await read()) ?? (await library.getNewest(project.id, context).then(read));
    if (!stored) throw new Error(deleted);
    return { opened: stored.project, stored };
  }
  const opened = asCopy
    ? ownCopyOf(
        project,
        state.projects.map(({ title }) => title),
      )
    : project;
  await device.saveLocalProject(opened, scope);
  return { opened };
}

/** Keeps the user from editing a project that just opened until the cloud has said whether it has something else, which then takes its place. */
async function awaitNewest(studio: Studio, id: string, context: AccountContext, asking: Promise<boolean>) {
  const { projects, services, store } = studio;
  store.setState({ comingProjectId: id });
  try {
    const hasOther = await asking;
    // Whoever has gone back meanwhile stays there.
    if (!hasOther || studio.state.openWork?.project.id !== id) return;
    const listed = await services.device.listProjectSummaries(context.scope);
    if (listed.some((project) => project.id === id)) return await projects.followDevice();
    projects.leaveSaved();
    await studio.account.loadLocalProjects(context);
    throw new Error(deleted);
  } finally {
    if (studio.state.comingProjectId === id) store.setState({ comingProjectId: null });
  }
}

const deleted = 'Проект удалён';

const isNowShared = 'Это новый совместный проект, прежний остался как был. Пригласите других кнопкой вверху.';

/** A check for after each wait: it fails once the account is another one. */
function accountCheck({ account }: Studio, context: AccountContext): () => void {
  return () => {
    if (!account.isAccountCurrent(context)) throw new Error('Аккаунт изменился. Откройте проект ещё раз.');
  };
}
