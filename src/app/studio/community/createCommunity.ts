import { attempt } from '../failures';
import type { PackageKind } from '../rooms/ExtensionsRoom';
import type { Studio } from '../Studio';
import type { CommunitySection, CommunityTab } from '../StudioState';
import { createDrafts } from './createDrafts';
import { createWorks } from './createWorks';
import { publishTemplate } from './publishTemplate';

export type Community = ReturnType<typeof createCommunity>;

/** All operations but `onPublish` show failures. */
export function createCommunity(studio: Studio) {
  const { store } = studio;
  return {
    ...createWorks(studio),
    ...createDrafts(studio),
    showSection: (communitySection: CommunitySection) =>
      store.setState({ communitySection, communityTab: 'templates' }),
    showTab: (communityTab: CommunityTab) => store.setState({ communityTab }),
    onPublish: (title: string, description: string) => publishTemplate(studio, title, description),
    /** From the template publish form to the editor. */
    editTemplate(): Promise<void> {
      const project = studio.state.overlays.templatePublish;
      studio.pages.closeOverlay('templatePublish');
      return attempt(studio, () => project && studio.projects.openProject(project, { fromStore: true }));
    },
    /** Asks for the package publish form, or first for the sign-in. */
    publishPackage(kind: PackageKind, value: unknown): void {
      if (studio.state.account.user) studio.pages.openOverlay('packagePublish', { kind, value });
      else studio.account.requireLogin();
    },
    packagePublished(): void {
      studio.pages.closeOverlay('packagePublish');
      store.setState(({ packageRevision }) => ({ packageRevision: packageRevision + 1 }));
      studio.pages.notify(
        studio.state.serverConfig.reviewsPublications
          ? 'Публикация отправлена на проверку'
          : 'Публикацию теперь видят все',
      );
    },
    pluginShown: () => store.setState({ pluginRequest: null }),
  };
}
