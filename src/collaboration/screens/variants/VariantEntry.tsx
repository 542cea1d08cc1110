/*
 * Shows one saved variant with the buttons that the member's role allows. A viewer can only
 * preview; an editor may also apply a previewed variant, yet edit or delete only their own; the
 * owner may do all of it. Preview and edit go straight to `run`, while apply and delete go through
 * `confirm`.
 */
import { propertyLabel } from '#animation/timeline';
import { translate } from '#platform';
import { Button } from '#platform/ui';
import type { CollaborationVariant } from '../panel/CollaborationRecords';
import { usePanel } from '../panel/usePanel';
import { usePanelControls } from '../panel/usePanelControls';
import { SavedEntry } from '../saved/SavedEntry';

interface VariantEntryProps {
  variant: CollaborationVariant;
  /** It was looked at last, so that it may be applied. */
  isPreviewed: boolean;
  /**
   * Goes to `run` along with the preview action rather than being called on click, so the click
   * alone doesn't unlock applying.
   */
  onPreview(): void;
}

export function VariantEntry({ variant, isPreviewed, onPreview }: VariantEntryProps) {
  const { userId } = usePanel().session;
  const role = usePanel(({ snapshot }) => snapshot.room.role);
  const { run, isDisabled, confirm } = usePanelControls();
  const { id, scope, author } = variant;
  // An editor with id `u1` may change a variant whose author is `u1`, but not one by `u2`.
  const mayChange = role === 'owner' || (role === 'editor' && author.id === userId);
  const note = scope.property ? `${translate('Свойство')} ${propertyLabel(scope.property)}` : translate('Слой');
  // Undefined once the variant may be applied, and for viewers, who have no apply button to
  // explain.
  const hint = isPreviewed || role === 'viewer' ? undefined : translate('Сначала откройте предпросмотр варианта');
  return (
    <SavedEntry saved={variant} note={note} hint={hint}>
      <Button disabled={isDisabled} onClick={() => run({ type: 'variant.preview', id }, onPreview)}>
        {translate('Предпросмотр')}
      </Button>
      {role !== 'viewer' && (
        <Button
          disabled={isDisabled || !isPreviewed}
          title={hint}
          onClick={() => confirm({ type: 'variant.apply', id })}
        >
          {translate('Применить вариант')}
        </Button>
      )}
      {mayChange && (
        <>
          <Button disabled={isDisabled} onClick={() => run({ type: 'variant.edit', id })}>
            {translate('Редактировать вариант')}
          </Button>
          <Button kind="danger" disabled={isDisabled} onClick={() => confirm({ type: 'variant.delete', id })}>
            {translate('Удалить вариант')}
          </Button>
        </>
      )}
    </SavedEntry>
  );
}
