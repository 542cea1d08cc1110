import { useStudio } from '../../studio/useStudio';
import { RoomPart } from '../RoomPart';
import { PackageCatalogue } from './PackageCatalogue';

/** The plugins that others have published, then those on this device. */
export function PluginsSection() {
  const { pages, community } = useStudio();
  const tab = useStudio((state) => state.communityTab);
  const searchText = useStudio((state) => state.searchText);
  const asked = useStudio((state) => state.pluginRequest);
  const focusPluginId = asked?.id.startsWith(builtIn) && asked.id.slice(builtIn.length);
  return (
    <>
      <PackageCatalogue kind="extension" asked={focusPluginId ? null : asked} />
      <RoomPart room="packageScreens">
        {({ PluginLibraryScreen }) => (
          <PluginLibraryScreen
            // The same link may be followed again.
            key={focusPluginId ? asked?.request : undefined}
            tab={tab}
            searchQuery={searchText}
            {...(focusPluginId && { focusPluginId })}
            notify={pages.notify}
            onPublish={(plugin) => community.publishPackage('extension', plugin)}
          />
        )}
      </RoomPart>
    </>
  );
}

/** Begins the ids of the plugins that ship with the studio. */
const builtIn = 'builtin-';
