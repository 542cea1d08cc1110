import { WarningIcon } from '@phosphor-icons/react/dist/csr/Warning';
import { useMemo } from 'react';
import { compositionAsProject } from '#animation/document';
import { ProjectTile } from '#animation/document/ui';
import { translate, translateCount } from '#platform';
import { Button, useFocusReturn } from '#platform/ui';
import styles from './AiAssistantPanel.module.css';
import type { AiProposal } from './AssistantState';
import { useAssistant } from './useAssistant';

interface ProposalProps {
  isReadOnly: boolean;
  /** Whether the project is still as it was when the assistant was asked. */
  isCurrent(proposal: AiProposal): boolean;
}

/** What the assistant would do, as a living picture and line by line, until the user has decided. */
export function Proposal({ isReadOnly, isCurrent }: ProposalProps) {
  const proposal = useAssistant((state) => state.proposal);
  return proposal && <Offer {...proposal} canAccept={!isReadOnly} isStale={!isCurrent(proposal)} />;
}

function Offer({
  snapshot,
  describe,
  applied,
  canAccept,
  isStale,
}: AiProposal & { canAccept: boolean; isStale: boolean }) {
  const { acceptProposal, rejectProposal, askAgain } = useAssistant();
  const { project, warnings, replacedKeyCount, operationCount } = applied;
  const { compositionId } = snapshot.context;
  const outcome = useMemo(() => compositionAsProject(project, compositionId), [project, compositionId]);
  // Not to the first button: it closes the panel, and a key that is still held would press it.
  useFocusReturn('[role="dialog"] button[aria-expanded]');
  const title = translate('Предложение · {count}', { count: translateCount(operationCount, 'changes') });
  return (
    <section aria-label={title} className={styles.proposal}>
      <h3>{title}</h3>
      <ProjectTile animate project={outcome} className={styles.outcome} />
      <ol>
        {describe().map((line, place) => (
          // biome-ignore lint/suspicious/noArrayIndexKey: the lines of a proposal never change
          <li key={place}>{line}</li>
        ))}
      </ol>
      {warnings.map((warning) => (
        <p key={warning} className={styles.warning}>
          <WarningIcon size={16} weight="fill" />
          {translate(warning)}
        </p>
      ))}
      {replacedKeyCount > 0 && (
        <strong>
          {translate('Будут заменены или удалены существующие ключи ({count}).', { count: replacedKeyCount })}
        </strong>
      )}
      {isStale && (
        <p role="status" className={styles.warning}>
          <WarningIcon size={16} weight="fill" />
          {translate('Проект изменился. Отправьте запрос заново, чтобы не затереть правки.')}
        </p>
      )}
      <div className={styles.answers}>
        <Button onClick={rejectProposal}>{translate('Отклонить')}</Button>
        <Button kind={isStale ? 'plain' : 'main'} disabled={!canAccept || isStale} onClick={acceptProposal}>
          {translate('Применить к проекту')}
        </Button>
        {isStale && (
          <Button kind="main" onClick={askAgain}>
            {translate('Отправить заново')}
          </Button>
        )}
      </div>
    </section>
  );
}
