/*
 * Gives UiKitsScreen the account's user, the page's filter and search, and callbacks made for that
 * account. Its key joins origin, user id and epoch, so a change in one of them mounts a fresh
 * screen without the old one's local state.
 */
import { useMemo } from 'react';
import { translate } from '#platform';
import { useStudio } from '../../studio/useStudio';
import { RoomPart } from '../RoomPart';

/** The UI kits, which open as designs. */
export function KitsSection() {
  const { pages, design, imports } = useStudio();
  const account = useStudio((state) => state.account);
  const tab = useStudio((state) => state.communityTab);
  const searchText = useStudio((state) => state.searchText);
  // Stays the same while the user types in the search; a new account object brings new callbacks.
  const callbacks = useMemo(() => design.kitCallbacks(account), [design, account]);
  return (
    <RoomPart room="kitScreens">
      {({ UiKitsScreen }) => (
        <UiKitsScreen
          key={`${account.origin}:${account.user?.id}:${account.epoch}`}
          user={account.user}
          tab={tab}
          searchQuery={searchText}
          notify={pages.notify}
          insertLabel={translate('Открыть в дизайне')}
          onOpenFile={imports.importProjectFile}
          {...callbacks}
        />
      )}
    </RoomPart>
  );
}
