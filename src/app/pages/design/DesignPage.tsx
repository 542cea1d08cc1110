/*
 * Feeds the design library, loaded from the designScreens room, with the cloud designs, the id of
 * the open one and callbacks bound to the account. Notices about an ended session, the browser's
 * storage and guest designs are passed as its children, so the library decides where they stand.
 */
import { useMemo } from 'react';
import { translate } from '#platform';
import { identityOf } from '../../studio/AccountContext';
import { shownCloudDesigns } from '../../studio/designs/shownCloudDesigns';
import { useStudio } from '../../studio/useStudio';
import { EndedSession } from '../EndedSession';
import { ForgetfulBrowser } from '../ForgetfulBrowser';
import { GuestWork } from '../GuestWork';
import { Loaded } from '../Loaded';
import { PageBody } from '../PageBody';
import { PageHeading } from '../PageHeading';

/** The user's designs, and the one that is open. */
export function DesignPage() {
  const { rooms, design } = useStudio();
  // The account is needed whole, for its scope, its identity and the callbacks. A guest's library
  // gets no userId prop at all.
  const { account, isOnline, activeDesignId } = useStudio(({ account, isOnline, activeDesignId }) => ({
    account,
    isOnline,
    activeDesignId,
  }));
  const hasGuestDesigns = useStudio((state) => state.hasGuestDesigns);
  // Each comparison gives a list of its own, and the device may have changed with it where both are empty.
  const { cloud } = useStudio((state) => ({ cloud: shownCloudDesigns(state) }));
  // Made anew when the account object changes, so the library doesn't go on acting for the former
  // account.
  const callbacks = useMemo(() => design.libraryCallbacks(account), [design, account]);
  // Serves as the library's key: another identity mounts a new library, and local state of the old
  // one is dropped.
  const identity = identityOf(account);
  return (
    <PageBody>
      <PageHeading>{translate('Дизайн')}</PageHeading>
      <Loaded load={rooms.loaderOf('designScreens')}>
        {({ DesignLibraryScreen }) => (
          <DesignLibraryScreen
            key={identity}
            scope={account.scope}
            {...(account.user && { userId: account.user.id })}
            online={isOnline}
            cloud={cloud}
            activeId={activeDesignId}
            {...callbacks}
          >
            <EndedSession />
            <ForgetfulBrowser />
            {hasGuestDesigns && <GuestWork text="На этом устройстве есть дизайны, созданные без входа в аккаунт." />}
          </DesignLibraryScreen>
        )}
      </Loaded>
    </PageBody>
  );
}
