import { WifiSlashIcon } from '@phosphor-icons/react/dist/csr/WifiSlash';
import { Button } from '../pieces/Button';
import { EmptyState } from '../pieces/EmptyState';
import { translate } from '../texts/translate';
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
