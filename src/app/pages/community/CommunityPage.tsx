/*
 * Finds the section that the shared state names and draws its Content below the tools that switch
 * it. The tools get the id of the entry found, so the marked tab and the content agree.
 */
import { hasDesignNavigation, hasNativeChrome, hostBridge, translate } from '#platform';
import { Button, GlyphIcon, PageHead } from '#platform/ui';
import { useStudio } from '../../studio/useStudio';
import { PageBody } from '../PageBody';
import { PageShortcuts } from '../PageShortcuts';
import { CommunityTools } from './CommunityTools';
import { communitySections } from './communitySections';

/** What others have published, and the user's own part in it. */
export function CommunityPage() {
  const { pages } = useStudio();
  const chosen = useStudio((state) => state.communitySection);
  // An id that isn't in the list falls back to the first entry, the works.
  const { id: section, Content } = communitySections.find(({ id }) => id === chosen) ?? communitySections[0];
  const bridge = hostBridge();
  // True just for a host that draws native chrome but has no design navigation, where the page
  // itself must lead to the designs.
  const needsDesignButton = hasNativeChrome(bridge) && !hasDesignNavigation(bridge);
  return (
    <PageBody>
      {needsDesignButton && (
        <PageShortcuts>
          <Button kind="quiet" icon={<GlyphIcon name="pen" size={18} />} onClick={() => pages.showPage('design')}>
            {translate('Дизайн')}
          </Button>
        </PageShortcuts>
      )}
      <PageHead isFirst={!hasNativeChrome(bridge)} title={translate('Frestovane - Community')} />
      <CommunityTools section={section} />
      <Content />
    </PageBody>
  );
}
