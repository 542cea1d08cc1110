/*
 * Fetches the feed's screen on demand and connects it to the studio: state such as the account
 * flows in as properties, and what people do in the feed comes back through callbacks that open an
 * overlay, fork a work or ask for a login.
 */
import { hasNativeChrome, hostBridge } from '#platform';
import { identityOf } from '../../studio/AccountContext';
import { useIsCurrent, useStudio } from '../../studio/useStudio';
import { BackToCommunity } from '../community/BackToCommunity';
import { Loaded } from '../Loaded';
import { PageBody } from '../PageBody';
import { PageShortcuts } from '../PageShortcuts';

/** Templates that others published, one after another. */
export function FeedPage() {
  const { rooms, pages, account, community } = useStudio();
  const context = useStudio((state) => state.account);
  const isCurrent = useIsCurrent();
  // It is also the screen's key, so another identity mounts a fresh screen and drops the component
  // state of the one before.
  const identity = identityOf(context);
  const load = rooms.loaderOf('extensionScreens');
  return (
    <PageBody>
      {hasNativeChrome(hostBridge()) && (
        <PageShortcuts>
          <BackToCommunity />
        </PageShortcuts>
      )}
      <Loaded load={load}>
        {({ FeedScreen }) => (
          <FeedScreen
            key={identity}
            identity={identity}
            cache={community.feedCache}
            user={context.user}
            isCurrent={isCurrent}
            onCreate={() => pages.openOverlay('templatePicker')}
            onUse={(id) => community.forkWork({ id })}
            requireLogin={(work) => account.requireLoginFor(work && { work })}
            notify={pages.notify}
          />
        )}
      </Loaded>
    </PageBody>
  );
}
