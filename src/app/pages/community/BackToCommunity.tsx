import { ArrowLeftIcon } from '@phosphor-icons/react/dist/csr/ArrowLeft';
import { translate } from '#platform';
import { Button } from '#platform/ui';
import { useStudio } from '../../studio/useStudio';

/** Leads from a page of the community to the community itself. */
export function BackToCommunity({ className }: { className?: string | undefined }) {
  const { pages } = useStudio();
  return (
    <Button kind="quiet" className={className} icon={<ArrowLeftIcon />} onClick={() => pages.showPage('community')}>
      {translate('Комьюнити')}
    </Button>
  );
}
