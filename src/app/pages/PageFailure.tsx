import { WifiSlashIcon } from '@phosphor-icons/react/dist/csr/WifiSlash';
import { translate } from '#platform';
import { Button, EmptyState } from '#platform/ui';
import { PageBody } from './PageBody';

/** Stands in place of a page that could not be loaded or shown. */
export function PageFailure({ onRetry }: { onRetry(): void }) {
  return (
    <PageBody>
      <EmptyState
        icon={<WifiSlashIcon />}
        title={translate('Не удалось открыть страницу')}
        text={translate('Проверьте подключение и повторите попытку.')}
      >
        <Button onClick={onRetry}>{translate('Повторить')}</Button>
      </EmptyState>
    </PageBody>
  );
}
