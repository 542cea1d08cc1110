import type { AnimationProject } from '#animation/document';
import type { CommunityWork } from '#cloud';
import type { PackageKind } from '#extensions/packages';
import { attempt } from '../attempt';
import { without } from '../library/listProject';
import type { Studio } from '../Studio';
import type { CommunitySection, CommunityTab, Overlays } from '../StudioState';
import { createDrafts } from './createDrafts';
import { createWorks } from './createWorks';
import { waitForSharedEdits } from './waitForSharedEdits';

export type Community = ReturnType<typeof createCommunity>;

/** All operations but `onPublish` show failures. */
export function createCommunity(studio: Studio) {
  const { store } = studio;
  /** Brings the project to the server as it is now, and gives the id that it has there. The form may have stood open while it was edited, here or in another window. */
  async function sendNewestState(shown: AnimationProject, check: () => void): Promise<string> {
    const { projects, library, services } = studio;
    await projects.flushOpenWork();
    check();
    const { account, openWork } = studio.state;
    const { current } = projects.snapshotRef;
    const open = current?.id === shown.id ? current : null;
    if (open && openWork?.session) {
      await waitForSharedEdits(openWork.session);
      // The project's own id names what it was before it was shared.
      return openWork.session.getSnapshot().room.id;
    }
    const newest = open ?? (await services.device.readLocalProject(shown.id, account.scope))?.project;
    check();
    await library.saveProject(newest ?? shown);
    return shown.id;
  }

  return {
    ...createWorks(studio),
    ...createDrafts(studio),
    showSection: (communitySection: CommunitySection) =>
      store.setState({ communitySection, communityTab: 'templates', pluginRequest: null }),
    showTab: (communityTab: CommunityTab) => store.setState({ communityTab }),
    /**
     * Publishes the project of the template publish form, after its newest state reached the cloud. The form shows the failures.
     * Tells whether others see it only after somebody has approved it.
     */
    async onPublish(title: string, description: string): Promise<boolean> {
      const { account, services } = studio;
      const context = studio.state.account;
      const shown = studio.state.overlays.templatePublish;
      const check = () => {
        if (!context.user || !account.isAccountCurrent(context))
          throw new Error('Аккаунт изменился. Повторите действие.');
      };
      check();
      if (!shown) return false;
      await account.findCloud();
      check();
      const projectId = await sendNewestState(shown, check);
      check();
      await services.server.acceptCommunityTerms();
      check();
      const { work } = await services.server.publishCommunityWork(projectId, title, description);
      check();
      const isWaiting = hasToWait(work);
      store.setState(({ works, ownWorks }) => ({
        works: work.status === 'pending' ? works : [work, ...without(works, work.id)],
        ownWorks: [work, ...without(ownWorks, work.id)],
      }));
      studio.community.forgetDraft(shown);
      studio.pages.notify(
        isWaiting
          ? 'Шаблон отправлен на проверку. После одобрения он появится в ленте.'
          : 'Шаблон опубликован. Теперь его видят все.',
      );
      return isWaiting;
    },
    /** From the template publish form to the editor. */
    editTemplate(): Promise<void> {
      const project = studio.state.overlays.templatePublish;
      studio.pages.closeOverlay('templatePublish');
      return attempt(studio, () => project && studio.projects.openProject(project, { fromStore: true }));
    },
    /** Asks for the package publish form, or first for the sign-in. */
    publishPackage(kind: PackageKind, value: Overlays['packagePublish']['value']): void {
      if (!studio.state.account.user) {
        studio.account.requireLoginFor({ packagePublish: { kind, value } });
        return;
      }
      studio.pages.openOverlay('packagePublish', { kind, value });
      void studio.account.refreshServerConfig();
    },
    packagePublished(isWaiting: boolean): void {
      studio.pages.closeOverlay('packagePublish');
      store.setState(({ packageRevision }) => ({ packageRevision: packageRevision + 1 }));
      studio.pages.notify(isWaiting ? 'Публикация отправлена на проверку' : 'Публикацию теперь видят все');
    },
    pluginShown: () => store.setState({ pluginRequest: null }),
  };
}

function hasToWait({ status, correction }: CommunityWork): boolean {
  return status === 'pending' || correction === 'pending';
}
