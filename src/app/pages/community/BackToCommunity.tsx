import { ArrowLeftIcon } from '@phosphor-icons/react/dist/csr/ArrowLeft';
import { Button } from '../../pieces/Button';
import { useStudio } from '../../studio/useStudio';
import { translate } from '../../texts/translate';

/** Leads from a page of the community to the community itself. */
export function BackToCommunity({ className }: { className?: string | undefined }) {
  const { pages } = useStudio();
  return (
    <Button kind="quiet" className={className} icon={<ArrowLeftIcon />} onClick={() => pages.showPage('community')}>
      {translate('Комьюнити')}
    </Button>
  );
}
