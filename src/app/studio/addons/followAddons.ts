import { listen } from '#platform';
import { attempt } from '../failures';
import type { Studio } from '../Studio';
import { isFigmaBridgeSaved } from './figmaBridge';

/** Shows the add-on library as it is now, and again after each change here or in another window. The result ends that. */
export function followAddons(studio: Studio): () => void {
  const { rooms, services, store } = studio;
  const readLibrary = () =>
    attempt(studio, async () => {
      store.setState({ isFigmaBridgeSaved: isFigmaBridgeSaved(services.storage) });
      if (!rooms.has('extensions')) return;
      const { addonCatalog, builtInAddonPacks } = await rooms.load('extensions');
      store.setState({ addons: { ...addonCatalog(), builtIn: builtInAddonPacks.map(({ metadata }) => metadata.id) } });
    });
  readLibrary();
  return listen(studio.services.surroundings.events, {
    'brindlarc-plugins-changed': readLibrary,
    storage: readLibrary,
  });
}
