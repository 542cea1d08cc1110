import { attempt } from '../failures';
import type { CommunityOperations, Studio } from '../Studio';
import { createDrafts } from './createDrafts';
import { forkWork } from './forkWork';
import { publishTemplate } from './publishTemplate';
import { toggleWorkSaved } from './toggleWorkSaved';
import { withdrawWork } from './withdrawWork';

export function createCommunity(studio: Studio): CommunityOperations {
  const { store, services } = studio;
  return {
    ...createDrafts(studio),
    showSection: (communitySection) => store.setState({ communitySection, communityTab: 'templates' }),
    showTab: (communityTab) => store.setState({ communityTab }),
    openWork(work) {
      studio.pages.openOverlay('workDetail', work);
      services.server.countView('work', work.id).catch(() => {});
    },
    toggleWorkSaved: (work) => attempt(studio, () => toggleWorkSaved(studio, work)),
    forkWork: (work) => attempt(studio, () => forkWork(studio, work.id)),
    withdrawWork: (work) => attempt(studio, () => withdrawWork(studio, work.id)),
    workReported() {
      studio.pages.closeOverlay('workDetail');
      return attempt(studio, () => studio.account.refreshAccount());
    },
    onPublish: (title, description) => publishTemplate(studio, title, description),
    editTemplate() {
      const project = studio.state.overlays.templatePublish;
      studio.pages.closeOverlay('templatePublish');
      return attempt(studio, () => project && studio.projects.openProject(project, { fromStore: true }));
    },
    publishPackage(kind, value) {
      if (studio.state.account.user) studio.pages.openOverlay('packagePublish', { kind, value });
      else studio.account.requireLogin();
    },
    packagePublished() {
      studio.pages.closeOverlay('packagePublish');
      store.setState(({ packageRevision }) => ({ packageRevision: packageRevision + 1 }));
      studio.pages.notify('Публикация отправлена на проверку');
    },
    pluginShown: () => store.setState({ pluginRequest: null }),
  };
}
