import { listen } from '#platform';
import { projectKey } from '../../device/LocalProjectRecord';
import { attempt } from '../attempt';
import type { Studio } from '../Studio';

/** Brings the open project in step with what other windows of this browser do to it, as soon as they have done it. The result ends that. */
export function followOtherWindows(studio: Studio): () => void {
  const { device, surroundings } = studio.services;
  const follow = (announced?: string) => void studio.projects.followDevice(announced).catch(studio.pages.notifyFailure);
  const endings = [
    device.watchLocalProjects(async ({ key, state }) => {
      const { openWork } = studio.state;
      if (!openWork || key !== projectKey(openWork.context.scope, openWork.project.id)) return;
      // Whoever opens it hears of that.
      if (!state && studio.state.comingProjectId === openWork.project.id) return;
      // A guest's project isn't deleted when somebody signed in there and took it along.
      if (!state && !openWork.context.user) {
        await attempt(studio, studio.account.refreshAccount);
        if (studio.state.account.user) studio.pages.notify('Вход выполнен. Проект теперь в вашем аккаунте.');
      }
      follow(state);
    }),
    // A page that was asleep may have heard nothing.
    listen(surroundings.events, { focus: () => follow(), visibilitychange: () => follow() }),
  ];
  return () => {
    for (const end of endings) end();
  };
}
