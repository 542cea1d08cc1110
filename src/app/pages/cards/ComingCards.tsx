import { ProjectTile } from '#animation/document/ui';
import { translate } from '#platform';
import { CardGrid } from '#platform/ui';

/** Keeps the places of cards whose list is on its way. */
export function ComingCards() {
  return (
    <div role="status" aria-label={translate('Загрузка')}>
      <CardGrid small>
        {Array.from({ length: 10 }, (_, k) => (
          // biome-ignore lint/suspicious/noArrayIndexKey: they are all the same
          <ProjectTile key={k} />
        ))}
      </CardGrid>
    </div>
  );
}
