import { listen } from '#platform';
import { attempt } from '../attempt';
import type { Studio } from '../Studio';
import { watchState } from '../watchState';
import { isFigmaBridgeSaved } from './figmaBridge';

/** Shows the add-on library as it is, from the moment in which somebody looks at it, and again after each change. The result ends that. */
export function followAddons(studio: Studio): () => void {
  const { rooms, services, store } = studio;
  const isShown = () => studio.state.page === 'community' && studio.state.communitySection === 'addons';
  const readLibrary = () =>
    attempt(studio, async () => {
      const { addonCatalog, builtInAddonPacks } = await rooms.load('addons');
      store.setState({ addons: { ...addonCatalog(), builtIn: builtInAddonPacks.map(({ metadata }) => metadata.id) } });
    });
  const endings = [
    watchState(
      studio,
      () => [isShown()],
      () => {
        if (isShown()) readLibrary();
        return undefined;
      },
    ),
    listen(services.surroundings.events, {
      'brindlarc-plugins-changed': readLibrary,
      storage() {
        store.setState({ isFigmaBridgeSaved: isFigmaBridgeSaved(services.storage) });
        if (isShown()) readLibrary();
      },
    }),
  ];
  return () => {
    for (const end of endings) end();
  };
}
